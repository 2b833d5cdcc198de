"""Opens a finished house like a dolls' house, or leaves only ruins of it.

    broken = wreck(house, DAMAGED)      # a front corner is torn off, from the roof down
    ruin   = wreck(house, DESTROYED)    # one corner of two rooms still stands, behind a few large slabs

The bodies of a house are solid blocks. First the rooms are cut out of them, then crooked boxes that open the rooms. Between a
room and the outside, walls are WALL units thick; this is seen where they are broken.
"""
import numpy as np

from city.blocks import Blocks, dust_on
from city.shapes import box, paint
from city.solids import Piece, cut
from city.palette import *

DAMAGED, DESTROYED = "damaged", "destroyed"
WALL, SLAB = .14, .1
PAPERS = ("#7A62C9", "#3FA79B", "#F08A4B", "#E8709A", "#E9B93E", "#5C8FD6")
FLOORING = "#E3A468"


def wreck(house, harm, ground=PAVING):
    """`ground` is the colour of what the house stands on: the dust around ruins ends in it."""
    chance = np.random.default_rng(len(house.pieces))
    side = chance.choice([-1, 1])
    return ruin(house, side, ground, chance) if harm == DESTROYED else opened(house, side, chance)


def opened(house, side, chance):
    """Tears off the front corner on this side: -1 for -x, 1 for +x."""
    bodies = {number: (*house.pieces[number].box(), floors) for number, floors in house.bodies}
    openings = {number: torn_corner(*body, side, chance) for number, body in bodies.items()}
    holes = [hole for group in openings.values() for hole in group]
    broken = Blocks()
    for number, body in bodies.items():
        keep(broken, cut(house.pieces[number], rooms(*body, openings[number], chance) + holes))
        furnish(broken, *body, side, holes, chance)
    low, high = house.pieces[house.bodies[0][0]].box()
    for group in grouped([piece for number, piece in enumerate(house.pieces) if number not in bodies]):
        if stands_on_roof(group, bodies.values()):
            if not lost(group, holes):
                broken.pieces += group
            else:
                fall(broken, group, (side * high[0] * .3, 0, high[2] + .9), chance)
        else:
            for piece in group:
                survive(broken, piece, holes)
    return rubble(broken, 4, (side * high[0] * .8, 0, high[2] + .35), (.55, 0, .25), .22, chance, (house.wall_colour, TRIM))


def ruin(house, side, ground, chance):
    """Leaves the back corner away from this side, two storeys high, with its wallpaper. Slabs of the front and of
    the roof lie before it."""
    feet = [house.pieces[number].box() for number, _ in house.bodies if house.pieces[number].box()[0][1] < .5]
    low, high = np.min([foot[0] for foot in feet], 0), np.max([foot[1] for foot in feet], 0)
    (x, _, z), (wide, _, deep) = (low + high) / 2, high - low
    top = max(house.pieces[number].box()[1][1] for number, _ in house.bodies)
    storey = 1.05 if top > 1.9 else top * .58
    walls, paper = Blocks().box((wide, 2 * storey, deep), house.wall_colour, (x, 0, z), chamfer=0), chance.integers(len(PAPERS))
    holes = [hole((wide - 2 * WALL, storey - SLAB + floor, deep - 2 * WALL), (x, floor * storey + SLAB, z), PAPERS[(paper + floor * 2) % len(PAPERS)]) for floor in (0, 1)]
    # What has fallen, from large to small: the front, the open side, and parts of the upper storey.
    holes += [hole((wide + 3, 4, deep * 2), (x, 0, z + deep * 1.08), tilt=-17),
              hole((wide, 4, deep * 2), (x + side * wide * .92, SLAB, z), lean=side * 9),
              hole((wide, 3, deep * 2), (x + side * wide * .6, storey + SLAB, z), lean=side * 16),
              hole((.5, .5, 1), (x + side * wide * .1, storey * 1.7, z - deep / 2), lean=35)]
    walls.pieces = [cut(walls.pieces[0], holes)]
    window = Blocks().plate((.5, .6), TRIM, (0, 0, .02), thick=0).plate((.36, .46), PANE, (0, 0, .04), thick=0)
    for y in (.58, storey + .58):
        walls.add(window, (x - side * wide / 2, y, low[2] + .38), turn=-side * 90)
        walls.add(window, (x - side * wide * .26, y, low[2]), turn=180)
    debris = Blocks().box((wide, SLAB, deep), FLOORING, (x, 0, z), chamfer=0, hide="-y").dusty(ground, .6)
    debris.add(fallen_front(wide * .46, deep * .5, house.wall_colour), (x + side * wide * .26, .16, z + deep * .55), tilt=-82, turn=side * 14)
    debris.add(fallen_roof(wide * .4, deep * .55, roof_colour(house, top)), (x + side * wide * .22, .1, z - deep * .1), tilt=-48, turn=side * 32)
    debris.add(fallen_room(house.wall_colour, PAPERS[(paper + 2) % len(PAPERS)]), (x - side * wide * .24, .14, z + deep * .62), tilt=-76, turn=-side * 30)
    rubble(debris, 3, (x + side * wide * .1, .06, z + deep * .62), (wide * .4, 0, .25), .2, chance, (house.wall_colour, TRIM))
    model = stain(x, high[2], wide, ground).add(debris.dusty(ground, .5)).add(walls)
    for floor, place in ((0, .12), (1, .27)):
        model.add(chance.choice(FURNITURE)(), (x - side * wide * place, floor * storey + SLAB, low[2] + WALL + .36), turn=chance.uniform(-12, 12), scale=1.2)
    return model


# The slabs of a ruin stand upright here, and look along +z. Each shows what it was: a blank one would look unfinished.
def fallen_front(wide, high, colour):
    """Returns a part of the front with an empty window and a ledge."""
    return (Blocks().box((wide, high, .15), colour, chamfer=.03).plate((.5, .56), "#4A3A5E", (0, high * .5, .076), thick=0)
            .frame((.62, .68), TRIM, (0, high * .5, .075), rim=.1, thick=.09).box((wide + .06, .1, .2), TRIM, (0, high - .1, .03), chamfer=0))


def fallen_roof(wide, high, colour):
    """Returns a part of the roof with rows of tiles."""
    model, rows = Blocks().box((wide, high, .1), colour, chamfer=.03), max(round(high / .28), 2)
    for row in range(rows):
        model.box((wide + .04, high / rows * .6, .07), colour, (0, high * row / rows, .06), chamfer=0, tilt=-6)
    return model


def fallen_room(colour, paper):
    """Returns a part of a wall with wallpaper and a skirting board."""
    return Blocks().box((.62, .5, .15), colour, chamfer=.03).plate((.56, .38), paper, (0, .28, .075), thick=.02).box((.56, .08, .05), TRIM, (0, .02, .08), chamfer=0)


def roof_colour(house, top):
    """Returns the colour of the largest piece above the walls."""
    bodies = [number for number, _ in house.bodies]
    area = lambda piece: np.prod((piece.box()[1] - piece.box()[0])[[0, 2]]) * (piece.box()[1][1] > top)
    roof = max((piece for number, piece in enumerate(house.pieces) if number not in bodies), key=area)
    return max(roof.faces, key=lambda face: face[0, 4])[0, 6:]


def stain(x, z, wide, ground):
    """Returns dust on the ground in front of a ruin. At its edge it has the colour of the ground."""
    model, angles = Blocks(), np.radians(np.linspace(90, -90, 13))
    ring = lambda size: np.column_stack([x + np.sin(angles) * (wide / 2 + .1) * size, np.full(13, .02), z - .1 + np.cos(angles) * 1.05 * size])
    middle, edge = paint(ground + " board"), paint(ground + " board")
    middle[:3] = dust_on(ground)
    for inner, outer, first, last in ((0, .55, 1, .7), (.55, 1, .7, 0)):
        for a, b, c, d in zip(ring(inner), ring(inner)[1:], ring(outer)[1:], ring(outer)):
            model.panel([b, c, d, a] if inner else [c, d, a], ground)
            colours = [edge + (middle - edge) * share for share in ((first, last, last, first) if inner else (last, last, first))]
            model.pieces[-1].faces[0][:, 6:] = colours
    return model


def keep(model, piece):
    if piece.faces:
        model.pieces.append(piece)


def grouped(pieces):
    """Returns pieces in groups: those that were added together, like the parts of a water tank, and each
    other piece alone."""
    groups = {}
    for number, piece in enumerate(pieces):
        groups.setdefault(-number - 1 if piece.group is None else piece.group, []).append(piece)
    return groups.values()


def bounds(pieces):
    boxes = np.array([piece.box() for piece in pieces])
    return boxes[:, 0].min(0), boxes[:, 1].max(0)


def stands_on_roof(group, bodies):
    low, high = bounds(group)
    return len(group) > 1 and (high - low)[[0, 2]].max() < 1.6 and any(-.05 < low[1] - top[1] < .4 for _, top, _ in bodies)


def lost(group, holes):
    low, high = bounds(group)
    foot = np.array([(low[0] + high[0]) / 2, low[1] + .05, (low[2] + high[2]) / 2])
    return any(depth(foot, hole) < .1 for hole in holes)


def fall(model, group, at, chance):
    """Lays things that stood on the roof into the street."""
    low, high = bounds(group)
    foot = -np.array([(low[0] + high[0]) / 2, low[1], (low[2] + high[2]) / 2])
    lying = [piece.moved(foot).moved(tilt=chance.uniform(50, 70), turn=chance.uniform(-40, 40)) for piece in group]
    model.pieces += [piece.moved((at[0], -bounds(lying)[0][1] - .05, at[2])) for piece in lying]


def hole(size, at, colour=TRIM, **move):
    """Returns a box that stands on `at` and cuts a hole into a house. `colour` is for the walls of the hole;
    its floor and ceiling look like boards."""
    piece = box(size, paint(colour), chamfer=0)
    for face in piece.faces:
        if abs(face[0, 4]) > .9:        # the surfaces that point up or down
            face[:, 6:] = paint(FLOORING)
    return piece.moved(at, **move)


def rooms(low, high, floors, openings, chance):
    """Returns the rooms to cut out: one for each floor that has an opening, each with a wallpaper of its
    own."""
    result, first = [], chance.integers(len(PAPERS))
    for number, (foot, head) in enumerate(zip(floors, floors[1:])):
        size = (high[0] - low[0] - 2 * WALL, head - foot - SLAB, high[2] - low[2] - 2 * WALL)
        room = hole(size, ((low[0] + high[0]) / 2, foot + SLAB / 2, (low[2] + high[2]) / 2),
                    PAPERS[(number + first) % len(PAPERS)])
        if any(o.box()[0][1] < head - SLAB and o.box()[1][1] > foot + SLAB for o in openings):
            result.append(room)
    return result


def torn_corner(low, high, floors, side, chance):
    """Returns tilted boxes that cut off a front corner of the house. The hole is larger on higher floors.
    Smaller boxes make its edges irregular."""
    wide, deep, count, result = high[0] - low[0], high[2] - low[2], len(floors) - 1, []
    for number in range(min(1, count - 1), count):
        foot, head = floors[number] + SLAB / 2 + .02, floors[number + 1] - SLAB / 2
        if count == 1:
            foot += .5          # in a house with a single storey, the lowest part of the walls stays
        if number == count - 1:
            head += 1.2         # also cut the roof, otherwise the camera above would not see the hole
        share = .30 + .32 * (number + 1) / count + chance.uniform(-.07, .07)
        edge = (low[0] + high[0]) / 2 + side * wide * (.5 - share)
        back = high[2] - deep * share * .8
        size = (wide * share + 1, head - foot, deep * share * .8 + 1)
        result.append(hole(size, (edge + side * size[0] / 2, foot, back + size[2] / 2), lean=chance.uniform(-4, 4)))
        for _ in range(2):
            bite, y = chance.uniform(.3, .5), chance.uniform(foot + .1, floors[number + 1] - .5)
            result.append(hole((bite, bite, .5), (edge, y, high[2] - .1), lean=chance.uniform(25, 65)))
    return result


def survive(model, piece, holes):
    """Adds a piece of the house that is no wall, such as a ledge, without the parts that lie in the holes. Small
    pieces stay whole or disappear. Long ones are cut, and the cut looks like solid wood."""
    low, high = piece.box()
    if (high - low).max() > 1.1 and piece.solid is not None and len(piece.faces) > 5:
        keep(model, cut(piece, [Piece([np.hstack([f[:, :6], np.tile(paint(FLOORING), (len(f), 1))]) for f in hole.faces],
                                      hole.solid) for hole in holes]))
    elif not any(depth((low + high) / 2, hole) < .08 for hole in holes):
        model.pieces.append(piece)


def depth(point, hole):
    return (hole.solid[:, :3] @ point - hole.solid[:, 3]).max()


def furnish(model, low, high, floors, side, holes, chance):
    """Puts a few small pieces of furniture into the opened rooms, near the back wall."""
    for foot in floors[:-1]:
        for place in (.0, .33) if high[0] - low[0] > 1.6 else (.12,):
            x = (low[0] + high[0]) / 2 + side * (high[0] - low[0]) * place
            spot = np.array([x, foot + SLAB / 2, low[2] + WALL + .35])
            if any(depth(spot + (0, .4, .6), hole) < .2 for hole in holes):
                model.add(chance.choice(FURNITURE)(), spot, turn=chance.uniform(-12, 12))


def bed():
    return (Blocks().box((.75, .16, .4), "#5C8FD6", (0, .08, 0), chamfer=.03).box((.2, .1, .34), CREAM, (-.24, .22, 0),
                                                                                  chamfer=.03)
            .box((.06, .42, .42), WOOD, (-.38, 0, 0), chamfer=0, hide="-y"))


def wardrobe():
    return Blocks().box((.42, .62, .26), RED, hide="-y", chamfer=.03).box((.02, .5, .02), CREAM, (0, .06, .13), chamfer=0)


def table():
    return (Blocks().box((.5, .05, .34), WOOD, (0, .26, 0), chamfer=0).box((.08, .26, .08), WOOD, chamfer=0, hide="-y")
            .turned([(.03, .3), (.03, .44), (.1, .44), (.05, .58)], LAMP, glow=.25, sides=6))


def armchair():
    return Blocks().box((.42, .2, .36), TEAL, chamfer=.04, hide="-y").box((.42, .46, .12), TEAL, (0, 0, -.14), chamfer=.04,
                                                                          hide="-y")


def bath():
    return Blocks().box((.7, .3, .36), CREAM, chamfer=.06, hide="-y").box((.56, .02, .24), "#8FE0F0", (0, .3, 0), chamfer=0)


FURNITURE = np.array([bed, wardrobe, table, armchair, bath])


def rubble(model, count, middle, spread, size, chance, colours):
    """Adds a heap of rubble that is higher in the middle."""
    for _ in range(count):
        x, z = chance.uniform(-1, 1, 2)
        piece = size * chance.uniform(.5, 1.4)
        high = spread[1] * (1 - max(abs(x), abs(z))) * chance.uniform(.3, 1)
        colour = chance.choice(colours)
        model.box((piece * 1.5, piece * .7, piece), colour, np.array(middle) + (x * spread[0], high, z * spread[2]),
                  chamfer=0, turn=chance.uniform(0, 180), lean=chance.uniform(-25, 25))
    return model
