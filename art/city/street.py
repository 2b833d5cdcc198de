"""Road tiles, and what stands along a road. ROADS and PROPS name the models of this file."""
import numpy as np

from city.blocks import Blocks
from city.palette import *

TILE, HALF_ROAD, HIGH = 25, 3.1, .16      # length of a tile, half the width of the roadway, height of the kerb


def mark(model, size, at, colour=PAINT, turn=0):
    """Adds a flat mark of paint: two triangles just above the road."""
    return model.plate(size, colour, (at[0], .012, at[1]), thick=0, tilt=-90, turn=turn)


def paving(model, wide, deep, x, z, kerbs):
    """Adds a raised pavement. `kerbs` names the sides that border on the road, such as "-x"."""
    model.box((wide, HIGH, deep), PAVING, (x, 0, z), chamfer=0, hide="-y")
    for name in kerbs.split():
        along_x, sign = name[1] == "z", -1 if name[0] == "-" else 1
        size = (wide if along_x else .3, HIGH + .02, .3 if along_x else deep)
        edge = (x, 0, z + sign * (deep / 2 - .13)) if along_x else (x + sign * (wide / 2 - .13), 0, z)
        model.box(size, KERB, edge, chamfer=.05, hide="-y")
        # Add the joints between the flagstones.
        reach = wide if along_x else deep
        for step in np.arange(-reach / 2 + 1.25, reach / 2, 2.5):
            joint = (x + step, z + sign * (deep / 2 - .95)) if along_x else (x + sign * (wide / 2 - .95), z + step)
            model.plate((.05, 1.35) if along_x else (1.35, .05), "#A88C88", (joint[0], HIGH + .008, joint[1]), thick=0, tilt=-90)


def arrow(model, x, z, turn=0):
    """Adds an arrow on the road that points to +z, or is turned by `turn` degrees."""
    shape = Blocks()
    mark(shape, (.16, 1.1), (0, -.2))
    shape.panel([(-.36, .012, .3), (0, .012, 1.05), (.36, .012, .3)], PAINT)
    return model.add(shape, (x, 0, z), turn=turn)


def zebra(model, z):
    for x in np.arange(-2.6, 2.7, .87):
        mark(model, (.5, 1.2), (x, z))


def wear(model, seed, places):
    """Adds signs of age to a road: repaired places, cracks, tyre marks, drains, fallen leaves."""
    chance = np.random.default_rng(seed)
    for x, z, wide, deep in places:
        mark(model, (wide, deep), (x, z), "#64748A")
        for edge in (-1, 1):                                    # the edges of a repaired place, sealed with tar
            mark(model, (wide + .08, .05), (x, z + edge * deep / 2), "#4E4664")
            mark(model, (.05, deep), (x + edge * wide / 2, z), "#4E4664")
    for _ in range(5):
        at, way = chance.uniform((-2.4, -11), (2.4, 11)), chance.uniform(0, 360)
        for _ in range(4):
            way += chance.uniform(-50, 50)
            step = np.array([np.sin(np.radians(way)), np.cos(np.radians(way))]) * .5
            mark(model, (.045, .56), at + step / 2, "#554C70", turn=way)
            at = at + step
    for _ in range(3):                                          # tyre marks
        at, way, bend = chance.uniform((-1.8, -9), (1.8, 6)), chance.uniform(-12, 12), chance.uniform(-7, 7)
        for _ in range(7):
            way += bend
            along = np.array([np.sin(np.radians(way)), np.cos(np.radians(way))])
            for wheel in (-.34, .34):
                mark(model, (.13, .5), at + along * .24 + np.array([along[1], -along[0]]) * wheel, "#64748A", turn=way)
            at = at + along * .48
    for side in (-1, 1):
        for z in (-9.4, 9.6):
            mark(model, (.34, .8), (side * 2.62, z), "#4E4664")
            for bar in np.arange(-.28, .3, .14):
                mark(model, (.28, .05), (side * 2.62, z + bar), "#8F84A6")
    for _ in range(38):
        x = chance.choice((-1, 1)) * (HALF_ROAD - abs(chance.normal(0, .7)))
        leaf = (AUTUMN, SUNLEAF, "#D9694B", LEAF)[chance.integers(4)]
        mark(model, (.07, .12), (x, chance.uniform(-TILE / 2, TILE / 2)), leaf, turn=chance.uniform(0, 180))


def straight():
    """A tile with a straight road along z."""
    model, side = Blocks(), TILE / 2 - HALF_ROAD
    model.box((2 * HALF_ROAD, .02, TILE), ROAD, (0, -.02, 0), chamfer=0, hide="-y -x +x -z +z")
    for sign in (-1, 1):
        paving(model, side, TILE, sign * (HALF_ROAD + side / 2), 0, "-x" if sign > 0 else "+x")
        mark(model, (.1, TILE), (sign * 2.85, 0), "#8F84A6")
        # The line at which cars stop before the zebra crossing.
        mark(model, (2.6, .16), (sign * 1.5, sign * 1.2))
        arrow(model, sign * 1.5, sign * 3.6, turn=180 if sign > 0 else 0)
        arrow(model, sign * 1.5, sign * -9, turn=180 if sign > 0 else 0)
    zebra(model, 0)
    for z in (2.5, 5, 7.5, -2.5, -10, -12.5 + .65):
        mark(model, (.16, 1.3), (0, z))
    for z in (8.7, 12.2, -3.6, -9):                             # the two ends of each hatched area, on which nobody may drive
        mark(model, (.9, .1), (0, z))
    for first, last in ((8.7, 12.2), (-9, -3.6)):
        for x in (-.45, .45):
            mark(model, (.1, last - first), (x, (first + last) / 2))
        for z in np.arange(first + .5, last, .62):
            mark(model, (.14, 1.0), (0, z), turn=58)
    wear(model, 3, ((-1.5, -7, 1.1, 1.7), (1.4, 6.6, 1.5, .9), (-1.7, 9, .8, 1.2)))
    return manhole(model, 1.2, -3)


def crossing():
    model, side = Blocks(), TILE / 2 - HALF_ROAD
    model.box((TILE, .02, 2 * HALF_ROAD), ROAD, (0, -.02, 0), chamfer=0, hide="-y -x +x -z +z")
    for z in (-1, 1):
        model.box((2 * HALF_ROAD, .02, side), ROAD, (0, -.02, z * (HALF_ROAD + side / 2)), chamfer=0, hide="-y -x +x -z +z")
        for x in (-1, 1):
            kerbs = ("-x" if x > 0 else "+x") + (" -z" if z > 0 else " +z")
            paving(model, side, side, x * (HALF_ROAD + side / 2), z * (HALF_ROAD + side / 2), kerbs)
    for turn in range(4):
        arm = Blocks()
        zebra(arm, HALF_ROAD + 1.05)
        mark(arm, (2.8, .16), (-1.5, HALF_ROAD + 2.1))
        arrow(arm, -1.5, HALF_ROAD + 4.2, turn=180)
        for z in np.arange(HALF_ROAD + 3.3, TILE / 2, 2.5):
            mark(arm, (.16, 1.3), (0, z))
        model.add(arm, turn=turn * 90)
    wear(model, 8, ((1.3, .9, 1.4, .9), (-1.4, -9, 1.2, 1.6)))
    return manhole(model, -1.4, -.6)


def square():
    """A tile of paved ground, for behind the houses."""
    return Blocks().box((TILE, HIGH, TILE), PAVING, chamfer=0, hide="-y -x +x -z +z")


def manhole(model, x, z):
    model.turned([(.42, .0), (.42, .015)], "#8F84A6", (x, 0, z), sides=12)
    return model.turned([(.34, .0), (.34, .025)], "#4E4664", (x, 0, z), sides=12)


# ---- Things along the road

def tree(leaf=LEAF, tall=1.0):
    model = Blocks().turned([(.15, 0), (.1, .25), (.08, 1.1 * tall)], DARKWOOD, sides=7)
    return model.blob([(0, 1.55 * tall, 0, .62), (.42, 1.85 * tall, .1, .42), (-.4, 1.8 * tall, -.1, .45)], leaf, soft=.35)


def lamp():
    model = Blocks().turned([(.2, 0), (.17, .12), (.09, .3), (.055, .4), (.045, 2.05)], NIGHT, sides=8)
    model.turned([(.11, 2.05), (.17, 2.36)], LAMP, glow=.25, sides=6)
    return model.turned([(.27, 2.36), (.2, 2.5), (.05, 2.6), (0, 2.7)], NIGHT, sides=6)


def hydrant():
    model = Blocks().turned([(.2, 0), (.2, .08), (.13, .1), (.13, .42), (.17, .44), (.17, .5), (.12, .6), (0, .68)], RED, sides=8)
    model.turned([(.08, -.22), (.08, .22)], YELLOW, (0, .32, 0), sides=6, lean=90)
    return model.turned([(.08, 0), (.08, .2)], YELLOW, (0, .32, 0), sides=6, tilt=90)


def bench():
    model = Blocks()
    for y, z, tilt in ((.36, -.05, 0), (.36, .13, 0), (.5, -.2, 78), (.68, -.24, 78)):
        model.box((1.3, .05, .15), WOOD, (0, y, z), chamfer=.015, tilt=tilt)
    for x in (-.5, .5):
        model.box((.07, .37, .38), NIGHT, (x, 0, .02), chamfer=0, hide="-y")
        model.box((.07, .5, .06), NIGHT, (x, .3, -.26), chamfer=0, tilt=-12)
    return model


def cone():
    model = Blocks().box((.42, .05, .42), ORANGE, hide="-y", chamfer=.02)
    model.turned([(.16, .05), (.125, .2)], ORANGE, sides=10)
    model.turned([(.125, .2), (.08, .38)], CREAM, sides=10)
    return model.turned([(.08, .38), (.03, .58), (0, .6)], ORANGE, sides=10)


def dustbin():
    model = Blocks().turned([(.2, 0), (.24, .5)], TEAL, sides=8)
    model.turned([(.27, .5), (.27, .56), (.1, .68), (0, .68)], NIGHT, sides=8)
    return model.turned([(.23, .2), (.236, .28)], TRIM, sides=8)


def mailbox():
    model = Blocks().box((.34, .5, .3), "#4B6BD6", (0, .2, 0))
    model.turned([(.17, -.15), (.17, .15)], "#4B6BD6", (0, .68, 0), sides=10, tilt=90)
    model.plate((.22, .05), NIGHT, (0, .6, .15), thick=.02).plate((.2, .16), CREAM, (0, .4, .15), thick=.01)
    for x in (-.12, .12):
        model.box((.06, .22, .24), NIGHT, (x, 0, 0), chamfer=0, hide="-y")
    return model


def bollard():
    return Blocks().turned([(.12, 0), (.12, .42), (.14, .44), (.14, .5), (.08, .58), (0, .6)], CREAM,
                           sides=8).turned([(.125, .24), (.125, .34)], RED, sides=8)


def arena_wall():
    """A barrier from wall to wall that closes the street while a boss fights: beams as at a building site,
    lamps, and a wind-up key."""
    model = Blocks()
    for x in (-4.5, -1.5, 1.5, 4.5):
        model.turned([(.42, 0), (.42, .2), (.2, .34), (.17, 2.35), (.26, 2.4), (.26, 2.52)], NIGHT, (x, 0, 0), sides=8)
        model.blob([(x, 2.72, 0, .24)], RED, glow=0, detail=1)
    for y in (.62, 1.5):
        model.box((9, .62, .2), YELLOW, (0, y, 0), chamfer=.04)
        for side in (1, -1):
            for x in np.arange(-4.2, 4.3, 1.2):
                low, high = x - .3, x + .3
                corners = [(low - .25, y + .04), (high - .25, y + .04), (high + .25, y + .58), (low + .25, y + .58)]
                model.panel([(side * a, b, side * .108) for a, b in corners], NIGHT)
    for x in (-.5, .5):
        model.ring(.4, .13, KEY, (x, 2.95, 0))
    return model.turned([(.13, 2.1), (.13, 3)], KEY, sides=6)


ROADS = {"road": straight, "crossing": crossing, "square": square}
PROPS = {
    "tree": tree, "tree-autumn": lambda: tree(AUTUMN, .92), "tree-gold": lambda: tree(SUNLEAF, 1.08),
    "lamp": lamp, "hydrant": hydrant, "bench": bench, "cone": cone, "dustbin": dustbin, "mailbox": mailbox,
    "bollard": bollard, "arena-wall": arena_wall,
}
