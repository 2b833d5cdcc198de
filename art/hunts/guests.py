"""Things around the guest of a hunt, the monster to whom the hunt belongs: backdrops, and small scenes at its
feet that show what it does to the city. Prefabs/Hunts/Stage says which guest has which."""
import numpy as np

from city.blocks import Blocks
from city.palette import CREAM, KEY, LAMP, LEAF, PINK, RED, RUBBER, STEEL, TEAL, WOOD, YELLOW


def backdrop(colour, other, rays=24):
    """A disc with rays, which fills the ring of lamps behind the guest of a hunt."""
    model, corner = Blocks(), lambda i: (np.sin(np.pi * 2 * i / rays) * 3.12, np.cos(np.pi * 2 * i / rays) * 3.12, 0)
    for i in range(rays):
        model.panel([(0, 0, 0), corner(i + 1), corner(i)], (colour, other)[i % 2])
    return model


def flame():
    model = Blocks()
    for size, colour in ((1, "#FF8A1E"), (.56, "#FFE27A")):
        model.slab([(-.28 * size, .16 * size), (0, 0), (.28 * size, .16 * size), (.2 * size, .5 * size), (0, size), (-.22 * size, .54 * size)], colour, (0, .02, 0), glow=0, thick=.16 / size, bevel=0)
    return model


def bomb():
    model = Blocks().blob([(0, .72, 0, .72)], "#3A3060", detail=2).turned([(.24, 0), (.24, .22)], STEEL, (.2, 1.32, 0), sides=8, lean=-18)
    for i in range(3):
        model.box((.1, .26, .1), CREAM, (.26 + i * .09, 1.5 + i * .2, 0), chamfer=0, lean=-14 - i * 16)
    return model.add(flame(), (.62, 2.0, 0), scale=.62).blob([(-.26, 1.0, .56, .12)], "#9A90D0", detail=1)


def boot(colour=RED):
    model = Blocks().turned([(.4, .3), (.44, 1.2)], colour, sides=10).blob([(0, .36, .1, .42), (0, .3, .56, .36)], colour, soft=.2)
    model.box((.86, .16, 1.4), RUBBER, (0, -.02, .26), chamfer=.05)
    return model.ring(.42, .17, CREAM, (0, 1.24, 0), sides=12, section=6, tilt=90)


def coins():
    model = Blocks()
    for x, z, count in ((0, 0, 5), (.68, .3, 3), (-.1, .74, 2)):
        for i in range(count):
            model.turned([(.4, 0), (.4, .2)], (YELLOW, "#F29A2E")[i % 2], (x + np.sin(i * 2.1) * .05, i * .2, z + np.cos(i * 1.7) * .05), sides=9)
    return model


def china():
    """A vase that has been broken and repaired."""
    model = Blocks().turned([(.3, 0), (.36, .08), (.66, .5), (.62, .9), (.34, 1.2), (.3, 1.4), (.44, 1.54), (.36, 1.54), (.2, 1.3)], "#F4FAFF", sides=10)
    model.turned([(.675, .5), (.655, .7)], "#3F78D8", sides=10).turned([(.36, 1.24), (.335, 1.36)], "#3F78D8", sides=10)
    for x, y, lean in ((.05, .96, 30), (-.02, .78, -34), (.08, .6, 26)):
        model.box((.05, .26, .04), RUBBER, (x, y - .1, .6 + .05 * (y < .9)), chamfer=0, lean=lean)
    return model.slab([(0, 0), (.3, .06), (.12, .32)], "#F4FAFF", (.62, .1, .5), thick=.06, bevel=0, tilt=-70)


def lolly(colour, other):
    model = Blocks().box((.13, 1.3, .13), CREAM, chamfer=.02)
    for i in range(12):
        corner = lambda turn, r, z: (np.sin(np.radians(turn * 30 + r * 70)) * r, 1.75 + np.cos(np.radians(turn * 30 + r * 70)) * r, z)
        for r0, r1 in ((0, .34), (.34, .68)):
            model.panel([corner(i + 1, r0, .12), corner(i + 1, r1, .12), corner(i, r1, .12), corner(i, r0, .12)][0 if r0 else 1:], (colour, other)[i // 2 % 2])
        model.panel([corner(i, .68, .12), corner(i + 1, .68, .12), corner(i + 1, .68, -.12), corner(i, .68, -.12)], colour)
    return model


def sugar():
    model = Blocks()
    for x, y, z, turn in ((-.3, 0, 0, 8), (.34, 0, .1, -12), (0, .56, .04, 24)):
        model.box((.56, .56, .56), "#FFFDF6", (x, y, z), chamfer=.06, turn=turn)
    return model


def candle(high):
    model = Blocks().turned([(.62, 0), (.66, .12)], KEY, sides=10).turned([(.24, .1), (.24, high), (.1, high - .04)], CREAM, sides=8)
    for turn, low in ((20, .34), (150, .5), (250, .26)):
        model.box((.12, low, .08), CREAM, (np.sin(np.radians(turn)) * .24, high - low, np.cos(np.radians(turn)) * .24), chamfer=.03, turn=turn)
    return model.add(flame(), (0, high - .04, 0), scale=.72)


def bad_mood():
    """A small dark cloud with a flash of lightning."""
    model = Blocks().blob([(0, 1.5, 0, .5), (.5, 1.42, 0, .38), (-.5, 1.4, .05, .4), (.12, 1.8, 0, .36)], "#6A6296", soft=.12)
    return model.slab([(-.1, 0), (-.3, -.56), (-.02, -.56), (-.2, -1.16), (.34, -.36), (.06, -.36), (.24, 0)], YELLOW, (0, 1.2, .2), glow=0, thick=.14, bevel=0)


def pillows():
    model = Blocks()
    for i, colour in enumerate(("#7FB2F0", CREAM, PINK)):
        model.box((1.3, .42, .95), colour, (np.sin(i * 2) * .08, i * .4, 0), chamfer=.17, turn=i * 16 - 14)
    return model


def snore():
    """Three letters Z, for somebody who is asleep."""
    model = Blocks()
    for i, size in enumerate((.5, .72, 1.0)):
        letter = [((-.4, .4), (.4, .4)), ((.4, .34), (-.4, -.34)), ((-.4, -.4), (.4, -.4))]
        for a, b in letter:
            a, b = np.array(a) * size, np.array(b) * size
            way = b - a
            bar = Blocks().box((np.hypot(*way) + .16 * size, .2 * size, .16), CREAM, (0, -.1 * size, 0), chamfer=0)
            model.add(bar, ((a + b)[0] / 2 + (i - 1) * .36, (a + b)[1] / 2 + (.22, .88, 1.84)[i], 0), lean=np.degrees(np.arctan2(way[1], way[0])))
    return model


def gumballs():
    model = Blocks()
    for i, (x, y, z, colour) in enumerate(((-.4, .34, 0, YELLOW), (.34, .34, .14, "#3FC0D8"), (0, .34, .62, RED), (-.02, .86, .2, "#8FD05A"), (.7, .3, .6, CREAM))):
        model.blob([(x, y, z, .36 if i < 4 else .3)], colour, detail=1)
    return model


def popcorn():
    model = Blocks()
    for i in range(10):
        a, b = (np.radians(36 * (i + d)) for d in (0, 1))
        corner = lambda angle, r, y: (np.sin(angle) * r, y, np.cos(angle) * r)
        model.panel([corner(a, .46, 0), corner(b, .46, 0), corner(b, .66, 1.1), corner(a, .66, 1.1)], (RED, CREAM)[i % 2])
    for x, y, z, size in ((0, 1.2, 0, .42), (.36, 1.16, .16, .3), (-.36, 1.16, .14, .3), (0, 1.2, .4, .28), (.1, 1.62, .06, .26), (.76, .16, .5, .18)):
        model.blob([(x, y, z, size), (x + size * .6, y + size * .5, z, size * .55), (x - size * .5, y + size * .6, z, size * .5)], "#FFE8B4", soft=.05, detail=1)
    return model


def bonfire():
    model = Blocks()
    for turn in (0, 60, 120):
        model.turned([(.13, -.62), (.13, .62)], WOOD, (0, .16 + turn / 500, 0), sides=7, lean=90, turn=turn)
    return model.add(flame(), (0, .2, .1), scale=1.5).add(flame(), (.34, .2, .16), scale=1.0, lean=-12).add(flame(), (-.34, .2, .2), scale=.9, lean=12)


def balloons(below):
    """Three balloons that lift the model `below` into the air."""
    model = Blocks().add(below, (0, .5, 0), lean=9, turn=16)
    for x, y, z, colour in ((0, 2.5, 0, RED), (.4, 2.14, .1, YELLOW), (-.42, 2.1, .06, "#5FC0E8")):
        model.blob([(x, y, z, .33), (x * .9, y - .24, z, .14)], colour, soft=.2, detail=1).box((.03, 1.0, .03), CREAM, (x * .5, y - 1.2, z), chamfer=0, lean=-x * 40)
    return model


def cottage():
    model = Blocks().box((.8, .56, .66), "#F5B98A", chamfer=.03).slab([(-.52, 0), (.52, 0), (0, .46)], TEAL, (0, .54, 0), thick=.8, bevel=.03)
    return model.box((.2, .34, .04), RED, (-.16, 0, .33), chamfer=0).box((.2, .2, .04), LAMP, (.18, .2, .33), chamfer=0, glow=.25)


def tomato():
    model = Blocks().blob([(0, .54, 0, .56), (.24, .52, .1, .44), (-.24, .52, .08, .44)], RED, soft=.15, detail=1)
    for i in range(5):
        model.slab([(-.08, 0), (.08, 0), (0, .42)], "#3F9E57", (0, 1.06, 0), thick=.05, bevel=0, turn=i * 72, tilt=72)
    return model.box((.1, .26, .1), "#3F9E57", (0, 1.04, 0), chamfer=0, lean=12)


def lettuce():
    model = Blocks().blob([(0, .5, 0, .5)], "#B7E07A", detail=1)
    for ring, (count, far, high, lean) in enumerate(((4, .4, 1.0, 18), (5, .5, .9, 42))):
        for i in range(count):
            leaf = Blocks().slab([(-.16, 0), (.16, 0), (.42, .42), (.2, .66), (0, .8), (-.2, .66), (-.42, .42)], (LEAF, "#8FD05A")[(i + ring) % 2], thick=.08, bevel=0, tilt=lean)
            angle = i * 360 / count + ring * 20
            model.add(leaf, (np.sin(np.radians(angle)) * far, 0, np.cos(np.radians(angle)) * far), turn=angle, scale=high)
    return model


def drum():
    model = Blocks().turned([(.66, .1), (.66, .9)], RED, sides=10).turned([(.7, 0), (.7, .14)], KEY, sides=10).turned([(.7, .86), (.7, 1.0)], KEY, sides=10).turned([(.62, 1.0), (.62, 1.02)], CREAM, sides=10)
    for i in range(8):
        angle = i * 45
        model.box((.06, .84, .05), CREAM, (np.sin(np.radians(angle)) * .67, .08, np.cos(np.radians(angle)) * .67), chamfer=0, turn=angle, lean=(18, -18)[i % 2])
    for x, lean in ((-.3, -38), (.3, 30)):
        model.turned([(.05, 0), (.05, 1.1)], WOOD, (x * .6, 1.08, .1), sides=6, lean=-lean).blob([(x * .6, 1.1, .1, .14)], RED, detail=1)
    return model


THINGS = {
    "bomb": bomb, "boot": boot, "coins": coins, "china": china, "lolly": lambda: lolly(RED, CREAM), "sugar": sugar, "candle": lambda: candle(1.4), "bad-mood": bad_mood,
    "pillows": pillows, "snore": snore, "gumballs": gumballs, "popcorn": popcorn, "bonfire": bonfire, "balloons": lambda: balloons(cottage()),
    "tomato": tomato, "lettuce": lettuce, "drum": drum,
    **{f"back-{name}": lambda colours=colours: backdrop(*colours) for name, colours in {
        "teal": ("#17808A", "#2197A0"), "blue": ("#2F5AB4", "#3E70CE"), "wine": ("#8A2560", "#A43274"), "coral": ("#C24A38", "#DB5F45"), "amber": ("#CF7A3A", "#E28E4A")}.items()},
}
