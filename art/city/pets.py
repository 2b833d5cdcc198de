"""Models of pets, which fly beside a monster."""
import numpy as np

from city.blocks import Blocks
from city.house import star
from city.machine import FLYING, Machine
from city.palette import *


def comet():
    """A star that fell from the sky. It wears a bottle cap as a hat."""
    machine = Machine(FLYING, body=(0, .8, 0), key=(0, .8, -.2))
    body = machine["body"]
    body.slab(star(.86, 5, .6), "#FFB52E", (0, .8, 0), thick=.5, bevel=.16).slab(star(.66, 5, .62), "#FFE27A", (0, .8, .24), thick=.12, bevel=.05)
    for x in (-1, 1):
        body.blob([(x * .21, .88, .28, .2)], CREAM, glow=.92, detail=2)
        body.turned([(.11, 0), (.09, .04)], "#1C1030", (x * .17, .87, .45), sides=10, tilt=86, turn=x * -8)
        body.turned([(.035, 0), (.03, .03)], "#FFFFFF", (x * .17 + .04, .92, .48), glow=0, sides=6, tilt=86)
        body.box((.4, .1, .16), "#FFB52E", (x * .22, 1.0, .42), chamfer=.04, lean=x * 20)
        body.blob([(x * .42, .66, .28, .08)], PINK, detail=1)
    body.slab([(-.15, .05), (0, -.08), (.15, .05)], "#8A1F3F", (0, .62, .31), thick=.05, bevel=.01)
    cap = Blocks().turned([(.27, 0), (.24, .16), (.2, .2), (0, .21)], RED, sides=14).slab(star(.11), CREAM, (0, .215, 0), thick=.03, bevel=.01, tilt=-90)
    for number in range(12):
        angle = np.radians(30 * number)
        cap.box((.08, .1, .06), RED, (np.sin(angle) * .27, -.03, np.cos(angle) * .27), chamfer=.02, turn=30 * number)
    body.add(cap, (.06, 1.5, 0), lean=-12, tilt=-8)
    for profile, colour in (([(.42, 0), (.44, .3), (.3, .7)], "#FF5C3A"), ([(.3, .7), (.18, 1.1)], "#FF9A2E"), ([(.18, 1.1), (0, 1.7)], "#FFF2B0")):
        machine["key"].turned(profile, colour, (0, .8, -.14), glow=0, sides=6, tilt=-90)
    for angle in (0, 120, 240):
        machine["key"].blob([(0, 0, 0, .07)], "#FFD070", (.5 * np.sin(np.radians(angle)), .8 + .5 * np.cos(np.radians(angle)), -.9 - angle / 400),
                            glow=0, detail=0)
    return machine
