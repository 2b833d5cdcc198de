"""Shapes of effects: splinters, leaves, coins, shots. They are solid toys without animations. EFFECTS
names them all, and content/Effects/effects.txt says how they move."""
import numpy as np

from city import shapes
from city.blocks import SHADE, Blocks
from city.house import star
from city.machine import wind_up_key
from city.palette import *
from city.shapes import paint
from city.wreck import armchair


def smoke():
    return Blocks().blob([(0, .6, 0, .5), (.4, .95, .1, .4), (-.3, 1.1, -.1, .42), (.1, 1.5, 0, .36)], "#8A7A9C", soft=.1)


def fire():
    """Flames. They have no bevels: no light falls on glowing shapes, so one would not see the edges."""
    model = Blocks()
    for size, colour in ((1, "#FF6A1E"), (.66, "#FFB52E"), (.36, "#FFF2B0")):
        for x, turn, high in ((0, 0, 1), (.2, 40, .7), (-.2, -40, .78)):
            outline = [(-.26, .1), (0, 0), (.26, .1), (.3, .32), (.14, .62), (0, 1.0), (-.12, .66), (-.3, .34)]
            model.slab([(a * size, b * size * high) for a, b in outline], colour, (x * size, .02, (1 - size) * .3), glow=0,
                       thick=.12, bevel=0, turn=turn * .5)
    return model


def cloud():
    model = Blocks().blob([(0, 0, 0, .95), (.75, -.1, .15, .7), (-.8, -.2, 0, .66), (.2, .45, -.1, .66)], CREAM, soft=.12,
                          detail=3)
    return model.blob([(1.7, -.3, 0, .5), (2.15, -.4, .1, .34), (1.3, -.4, .1, .4)], CREAM, soft=.12)


# ---- Particles
# Many of them fly at once, so they have few triangles. They point along +z. What is WHITE gets its colour
# from the effect.
WHITE = "#FFFFFF"
RIM = "#2B1E4E"        # the dark rim of icons


def lumps(balls):
    """Returns balls (x, y, z, radius) that stick together like those of a cauliflower. They are darker
    below and where they meet."""
    model, balls = Blocks(), np.array(balls, float)
    for number, ball in enumerate(balls):
        others, visible = np.delete(balls, number, 0), []
        for face in model.blob([ball], WHITE, detail=1).pieces[-1].faces:
            outside = np.linalg.norm(face[:, None, :3] - others[:, :3], axis=2) - others[:, 3]
            if (outside < 0).all(0).any() or face[:, 4].max() < -.6:
                continue        # the triangle lies inside another ball, or nobody sees it: cameras look down
            below, seam = np.clip(.15 - face[:, 4], 0, 1), .55 * np.clip(1 - outside.min(1) / .14, 0, 1)
            face[:, 6:9] *= 1 + (SHADE - 1) * np.maximum(below, seam)[:, None]
            visible.append(face)
        model.pieces[-1].faces = visible
    return model


CLOUD = (-.2, -.08, .07, .3), (.22, -.11, .03, .27), (.02, .14, -.05, .34)


def puff():
    """A small cloud of smoke or snow."""
    return lumps(CLOUD)


def ball():
    return Blocks().blob([(0, 0, 0, .5)], WHITE, glow=0, detail=1)


def dollop():
    """A thick drop, of slime or mud. Its tail is behind."""
    return Blocks().blob([(0, 0, .1, .3), (0, 0, -.22, .17), (0, 0, -.42, .08)], WHITE, detail=1, soft=.2)


def brick():
    return Blocks().box((.9, .42, .5), WHITE, (0, -.21, 0), chamfer=.07)


def plank():
    return Blocks().box((.28, .12, 1.3), WOOD, (0, -.06, 0), chamfer=.035)


def window():
    """A window that has broken out of a wall. It tumbles, so both sides have panes."""
    model = Blocks().box((.07, .8, .1), TRIM, (0, -.4, 0), chamfer=0)
    for turn in (0, 180):
        model.add(Blocks().frame((.8, 1), TRIM, rim=.13, thick=.06).plate((.7, .9), PANE, (0, 0, .02), thick=0), turn=turn)
    return model


def wall():
    """The corner of a room, with wallpaper inside. Its outside gets the colour of the house."""
    model = Blocks()
    for turn, wide in ((0, .9), (90, .75)):
        outline = [(0, -.5), (wide, -.5), (wide * .8, -.1), (wide, .12), (wide * .45, .3), (wide * .3, .55), (0, .5)]
        model.slab([(x - .1, y) for x, y in outline], "#FFE3C0", thick=.12, bevel=.02, side=WHITE, at=(-.3, 0, -.3), turn=-turn)
    return model


def chair():
    """Small furniture from a broken house."""
    return Blocks().add(armchair(), (0, -.24, 0), scale=1.5)


def shard():
    """A splinter of glass with a bright stripe, so that it does not look like paper."""
    return Blocks().slab([(-.3, -.4), (.35, -.25), (.1, .55)], "#6FB4E0", thick=.06, bevel=.02).repaint("#E4F6FF", (-1, -.1, -1), (1, .08, 1))


def strip():
    """A strip of confetti."""
    return Blocks().slab([(-.2, -.35), (.2, -.35), (.2, .35), (-.2, .35)], WHITE, thick=.03, bevel=.01)


def ring():
    """A ring that lies on the ground. Its outer edge is one unit from the middle."""
    return Blocks().put(shapes.ring(.94, .06, paint(WHITE, 0), 20, 4, .8), tilt=90)


def star_shape():
    return Blocks().slab(star(.5, 5, .5), WHITE, glow=0, thick=.16, bevel=.05)


def heart():
    return Blocks().slab([(0, -.5), (.42, -.08), (.5, .2), (.34, .42), (.12, .42), (0, .26), (-.12, .42), (-.34, .42), (-.5, .2), (-.42, -.08)],
                         "#FF5C7E", glow=0, thick=.24, bevel=.07)


def cross():
    return Blocks().box((.96, .32, .24), "#6BE070", (0, -.16, 0), glow=0, chamfer=.05).box((.32, .96, .26), "#6BE070", (0, -.48, 0), glow=0, chamfer=.05)


def arrow():
    return Blocks().slab([(-.2, -.5), (.2, -.5), (.2, 0), (.48, 0), (0, .5), (-.48, 0), (-.2, 0)], WHITE, glow=0, thick=.2, bevel=.05)


def bolt():
    return Blocks().slab([(-.1, -.6), (.26, .06), (.02, .06), (.14, .6), (-.26, -.04), (-.02, -.04)], WHITE, glow=0, thick=.14, bevel=.03)


def note():
    model = Blocks().blob([(-.18, -.36, 0, .18)], WHITE, glow=0, detail=1).box((.07, .8, .07), WHITE, (-.03, -.36, 0), glow=0, chamfer=0)
    return model.box((.34, .1, .07), WHITE, (.12, .34, 0), glow=0, chamfer=0, lean=24)


def leaf():
    return Blocks().slab([(0, -.5), (.26, -.1), (.2, .24), (0, .5), (-.2, .24), (-.26, -.1)], WHITE, thick=.06, bevel=.02)


def drop():
    return Blocks().turned([(0, -.3), (.2, -.14), (.19, .02), (0, .5)], WHITE, sides=6, smooth=True, tilt=-90)


def flake():
    model = Blocks()
    for turn in (0, 60, 120):
        model.box((1, .16, .1), WHITE, (0, -.08, 0), glow=.92, chamfer=0, lean=turn)
    return model


def bubble():
    return Blocks().ring(.42, .06, WHITE, sides=12, section=4).blob([(-.16, .18, .05, .08)], WHITE, glow=0, detail=0)


def coin():
    """The coin of the icon: a dark rim, orange, and a star on gold. It glows: with the sun behind it, it would look brown."""
    model, way, glow = Blocks(), np.arange(11) * np.pi / 5, .9
    circle = lambda size, z: np.column_stack([np.cos(way) * size, np.sin(way) * size, np.full(11, z)])
    for a, b, c, d in zip(circle(.5, .07), circle(.5, .07)[1:], circle(.5, -.07)[1:], circle(.5, -.07)):
        model.panel([a, d, c, b], "#D9781E", glow)
    for turn in (0, 180):
        face = Blocks()
        for outer, inner, colour in ((.5, .43, RIM), (.43, .31, "#F28C1E")):
            for a, b, c, d in zip(circle(outer, .07), circle(outer, .07)[1:], circle(inner, .07)[1:], circle(inner, .07)):
                face.panel([a, b, c, d], colour, glow)
        face.panel(circle(.31, .07)[:-1], YELLOW, glow)
        points = star(.22)
        for i in range(0, 10, 2):       # the star: five rhombs, which meet in its middle
            face.panel([(x, y, .08) for x, y in (points[i], points[i + 1], (0, 0), points[i - 1])], "#F28C1E", glow)
        model.add(face, turn=turn)
    return model


def gem():
    return Blocks().turned([(0, -.5), (.44, .1), (.3, .34)], "#4FD8F0", glow=.92, sides=6)


def lost_key():
    """The wind-up key that flies out of beaten soldiers and machines."""
    return Blocks().add(wind_up_key(.8), (0, 0, .4))


def web():
    model = Blocks()
    for angle in range(0, 180, 36):
        model.box((1.9, .035, .035), CREAM, (0, 0, 0), chamfer=0, lean=angle)
    for size in (.4, .7):
        model.ring(size, .02, CREAM, sides=10, section=3)
    return model


# ---- Shots of the defenders
# They fly towards +z.

def bullet():
    return Blocks().turned([(.1, -.3), (.12, .1), (0, .36)], "#FFD23A", glow=0, sides=6, tilt=90)


def cork():
    """The marksman's cork, with the string on which it hangs."""
    return Blocks().turned([(.11, -.2), (.15, .2)], WOOD, sides=12, tilt=90).box((.02, .02, .8), CREAM, (0, 0, -.6), chamfer=0)


def grenade():
    model = Blocks().turned([(.16, -.26), (.2, -.2), (.2, .16), (.1, .3), (0, .34)], RED, sides=12)
    return model.turned([(.21, -.06), (.21, .04)], YELLOW, sides=12)


def shell():
    model = Blocks().turned([(.2, -.36), (.22, .1), (.12, .36), (0, .44)], STEEL, sides=12, tilt=90)
    return model.turned([(.23, -.24), (.23, -.1)], YELLOW, sides=12, tilt=90)


def rocket():
    model = Blocks().turned([(.16, -.5), (.17, .2)], CREAM, sides=12, tilt=90)
    model.turned([(.18, .2), (.1, .46), (0, .56)], RED, sides=12, tilt=90)
    for turn in range(0, 360, 90):
        model.slab([(.1, -.2), (.36, -.2), (.1, .2)], RED, (0, 0, -.36), thick=.05, bevel=.01, tilt=90, lean=turn)
    return model.turned([(.12, 0), (0, .5)], "#FF9A2E", (0, 0, -.5), glow=0, sides=6, tilt=-90)


def beam():
    return Blocks().turned([(0, -1.2), (.1, -.9), (.1, .9), (0, 1.2)], "#FF4A5E", glow=0, sides=6, tilt=90)


def rock():
    return Blocks().blob([(0, 0, 0, .46), (.2, .12, .1, .3), (-.18, -.1, .12, .32)], "#8A7A9C", detail=1, soft=.05)


EFFECTS = {name.__name__.replace("_", "-"): name for name in (
    smoke, fire, cloud, puff, ball, dollop, brick, plank, window, wall, chair, shard, strip, ring, heart, cross, arrow, bolt, note, leaf, drop, flake,
    bubble, coin, gem, lost_key, web, bullet, cork, grenade, shell, rocket, beam, rock)} | {"star": star_shape}
