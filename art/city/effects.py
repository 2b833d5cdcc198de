"""Smoke, fire, flashes and clouds: solid toy shapes like everything else. EFFECTS names them all.
The game scales, turns and drops them; none has clips."""
import numpy as np

from city.blocks import Blocks
from city.house import star
from city.palette import *


def dust():
    """Where a foot lands; half a ring that opens backwards."""
    balls = [(np.sin(a) * .62, .1 + .14 * (i % 2), np.cos(a) * .5, .34 - .05 * abs(i - 2)) for i,
             a in enumerate(np.radians((-80, -40, 0, 40, 80)))]
    return Blocks().blob([(0, .12, .3, .34), *balls], CREAM, soft=.12)


def smoke():
    return Blocks().blob([(0, .6, 0, .5), (.4, .95, .1, .4), (-.3, 1.1, -.1, .42), (.1, 1.5, 0, .36)], "#8A7A9C", soft=.1)


def fire():
    model = Blocks()
    for size, colour in ((1, "#FF6A1E"), (.66, "#FFB52E"), (.36, "#FFF2B0")):
        for x, turn, high in ((0, 0, 1), (.2, 40, .7), (-.2, -40, .78)):
            outline = [(-.26, .1), (0, 0), (.26, .1), (.3, .32), (.14, .62), (0, 1.0), (-.12, .66), (-.3, .34)]
            model.slab([(a * size, b * size * high) for a, b in outline], colour, (x * size, .02, (1 - size) * .3), glow=0,
                       thick=.12, bevel=.03, turn=turn * .5)
    return model


def flash():
    """In front of a barrel; looks along +z, but is seen from behind as well."""
    model = Blocks().slab(star(.5, 8, .42), "#FF7A10", glow=0, thick=.08)
    model.slab(star(.36, 8, .45), "#FFC93A", glow=0, thick=.16)
    return model.turned([(.05, -.16), (.16, -.1), (.13, .2), (0, .66)], "#FFF6D8", glow=0, sides=8, tilt=90)


def bang():
    """A hit or an explosion, seen from all sides."""
    model = Blocks()
    for turn, tilt in ((0, 0), (60, 20), (120, -20)):
        model.slab(star(1, 9, .55), "#FF7A1E", glow=0, thick=.16, turn=turn, tilt=tilt)
    return model.blob([(0, 0, 0, .52)], "#FFE27A", glow=0)


def cloud():
    model = Blocks().blob([(0, 0, 0, .95), (.75, -.1, .15, .7), (-.8, -.2, 0, .66), (.2, .45, -.1, .66)], CREAM, soft=.12,
                          detail=3)
    return model.blob([(1.7, -.3, 0, .5), (2.15, -.4, .1, .34), (1.3, -.4, .1, .4)], CREAM, soft=.12)


EFFECTS = {"dust": dust, "smoke": smoke, "fire": fire, "flash": flash, "bang": bang, "cloud": cloud}
