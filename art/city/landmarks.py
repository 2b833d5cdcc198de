"""Buildings that are seen from afar: the big wheel of the fair, and the town hall at the end of the
street."""
import numpy as np

from city.blocks import Blocks
from city.house import House, disc, door
from city.palette import *

def big_wheel():
    model, hub, radius = Blocks(), np.array([0, 3.9, 0]), 3.2
    for z in (-.45, .45):
        for x in (-1, 1):
            model.box((.2, 4.2, .16), NAVY, (x * .95, 0, z * 1.5), lean=x * 14, chamfer=.03)
        model.ring(radius, .09, CREAM, hub + (0, 0, z), sides=20, section=4)
        for i in range(10):
            model.box((.06, radius, .06), TRIM, hub + (0, 0, z), chamfer=0, lean=36 * i)
    model.turned([(.3, -.8), (.3, .8)], YELLOW, hub, sides=10, tilt=90)
    for i in range(10):
        angle = np.radians(36 * i)
        place = hub + (np.sin(angle) * radius, np.cos(angle) * radius, 0)
        model.box((.74, .4, .7), (RED, YELLOW, TEAL, PINK, ORANGE)[i % 5], place - (0, .72, 0), chamfer=.1)
        model.box((.8, .1, .76), CREAM, place - (0, .12, 0), chamfer=.04)
        model.box((.06, .5, .06), CREAM, place - (0, .6, 0), chamfer=0)
        model.turned([(.08, 0), (0, .1)], LAMP, place + (0, 0, .5), glow=.25, sides=6, tilt=90)
    return model.box((3.4, .24, 2), PAVING, hide="-y")


def town_hall(far=False):
    house = House(CORN, far, seed=21)
    house.body(3, 2.9, 2.6, floors=3).ledge(0, .12, .25).ledge(1.5, .06, .1).ledge(2.9, .12, .18).roof_top(TEAL)
    house.windows("front left right back", 4, [.85, 2.2], (.36, .7)).hang(door(RED, (.7, 1.0), glow=1), "front", 0, .2)
    house.body(1.3, 2.2, 1.3, floors=2, at=(0, 3.08, 0), colour=PEACH).ledge(2.2, .12, .14)
    house.windows("front left right back", 2, [.5], (.3, .5), False)
    face = Blocks().slab(disc(.44, 14), TRIM, thick=.12).slab(disc(.35, 14), CREAM, (0, 0, .05), glow=.75, thick=.06, bevel=.01)
    face.box((.05, .27, .03), RUBBER, (0, 0, .09), chamfer=0).box((.05, .2, .03), RUBBER, (0, 0, .09), chamfer=0, lean=-120)
    for side in ("front", "left", "right", "back"):
        house.hang(face, side, 0, 1.55)
    house.turned([(.8, 5.42), (.8, 5.55), (.66, 5.95), (.36, 6.25), (0, 6.4)], TEAL, sides=10)
    house.turned([(.03, 6.3), (.03, 7.6)], TRIM, sides=5)
    return house.slab([(0, -.25), (.9, -.2), (.75, .0), (.9, .2), (0, .25)], RED, (.02, 7.3, 0), thick=.05, bevel=.01)
