"""Machines that walk: on the monsters' skeleton, so they march, strike and fall with the monsters' own clips."""
import numpy as np

from city.blocks import Blocks
from city.house import disc
from city.machine import wind_up_key
from city.palette import *
from city.shapes import paint, turned
from city.soldiers import Toy
from models.fields import ball, box
from models.figure import stand


class Walker(Toy):
    """Made of hard parts only."""

    def __init__(self, places, size, **style):
        super().__init__(places, size, squash=.3, **style)

    def limb(self, bone, after, thick, colour, *more):
        """A round rod from a joint to the next one, on both sides; `more` are functions of (side, joint) that add to it."""
        for side, name in ((1, "L"), (-1, "R")):
            start, end = self.places[bone + name], self.places[after + name]
            part = Blocks().put(rod(start, end, thick, colour))
            for add in more:
                part.add(add(side), start)
            self.wear(bone + name, part)


def rod(start, end, thick, colour):
    """A round rod between two joints."""
    way = np.subtract(start, end)
    long = np.linalg.norm(way)
    piece = turned([(thick * .9, -.08), (thick, 0), (thick, long), (thick * .9, long + .08)], paint(colour), 10, True)
    return piece.moved(end, tilt=np.degrees(np.arctan2(way[2], way[1])), lean=-np.degrees(np.arcsin(way[0] / long)))


def boots(walker, wide=.8, long=1.3, colour=RUBBER):
    for name in "LR":
        foot = walker.places["foot" + name]
        walker.wear("foot" + name, Blocks().box((wide, .46, long), colour, (foot[0], 0, .14), chamfer=.16))


def alarm_clock():
    """Rings at six, whoever is still asleep. Its hands are a moustache."""
    places = stand(hips=1.5, chest=1.9, neck=2.0, head=(2.05, 0), jaw=(2.5, .5), eyes=(3.35, .5), arm=(1.2, 2.3, 0), fore=(1.6, 1.9, .1),
                   hand=(1.7, 1.45, .35), leg=(.55, 1.6, 0), shin=(.62, 1.0, .05), foot=(.66, .4, .05), tail1=(0, 3.0, -.62))
    it = Walker(places, .52, weight=1.2, arms=(-14, -6, 0))
    it.shade = [ball((0, 3.0, 0), (1.3, 1.3, .6))]
    clock = Blocks().turned([(1.2, -.5), (1.36, -.42), (1.36, .42), (1.2, .5)], NAVY, (0, 3.0, 0), sides=20, smooth=True, tilt=90)
    clock.turned([(1.4, .3), (1.42, .5), (1.2, .56), (1.16, .5)], YELLOW, (0, 3.0, 0), sides=20, tilt=90)
    clock.slab(disc(1.17, 20), CREAM, (0, 3.0, .5), thick=.06, bevel=.01)
    for hour in range(12):
        angle = np.radians(30 * hour)
        clock.box((.09, .24 if hour % 3 else .34, .04), NIGHT, (np.sin(angle) * .98, 3.0 + np.cos(angle) * .98 - .1, .54), chamfer=0)
    for x in (-1, 1):       # ten past ten
        clock.slab([(0, -.08), (x * .5, .02), (x * .84, .3), (x * .5, .22), (0, .1)][::x], NIGHT, (x * .03, 2.72, .58), thick=.1, bevel=.02)
        bell = [(.5, 0), (.46, .2), (.3, .4), (0, .5)]
        clock.turned(bell, STEEL, (x * .66, 4.2, 0), sides=12, smooth=True, lean=x * 24)
        clock.turned([(.07, -.3), (.07, 0)], NIGHT, (x * .66, 4.2, 0), sides=6, lean=x * 24)
    clock.blob([(0, 2.78, .64, .13)], RED, detail=1)
    clock.turned([(.05, 4.3), (.05, 4.72)], NIGHT, sides=6).blob([(0, 4.8, 0, .16)], YELLOW, detail=1)
    it.wear("head", clock)
    it.wear("tail1", Blocks().add(wind_up_key(1.3), places["tail1"]))
    it.eyes(.4, .27, CREAM, look=(-.12, -.1, 1), slant=24, open_=16)
    it.wear("hips", Blocks().box((1.0, .34, .7), NIGHT, (0, 1.5, 0), chamfer=.1))
    it.limb("arm", "fore", .17, NIGHT)
    it.limb("fore", "hand", .24, NAVY)
    for name in "LR":       # a toy gun for either hand
        gun = Blocks().turned([(.3, .3), (.34, .1), (.34, -.1), (.2, -.14)][::-1], YELLOW, places["hand" + name], sides=10)
        gun.turned([(0, -.5), (.12, -.5), (.13, -.66), (.2, -.66), (.2, -.46), (.14, -.42), (.14, -.1)], STEEL, places["hand" + name], sides=8)
        it.wear("hand" + name, gun)
    it.limb("leg", "shin", .2, STEEL)
    it.limb("shin", "foot", .26, NAVY)
    boots(it, .76, 1.15)
    return it


def boiler():
    """A stove that got up. What it cannot catch, it smokes out."""
    places = stand(hips=1.5, chest=1.9, neck=2.6, head=2.7, jaw=(2.1, .9), eyes=(3.3, .84), arm=(1.15, 2.7, 0), fore=(1.65, 2.2, .15),
                   hand=(1.7, 1.5, .4), leg=(.55, 1.4, 0), shin=(.6, .9, .05), foot=(.64, .4, .05), tail1=(0, 2.3, -1.0))
    it = Walker(places, .6, weight=1.4, arms=(-12, -8, 0))
    it.shade = [ball((0, 2.6, 0), (1.05, 1.6, 1.05))]
    belly = Blocks().turned([(.8, 1.4), (1.06, 1.6), (1.12, 2.1), (1.06, 2.66)], NIGHT, sides=14, smooth=True)
    belly.turned([(1.15, 2.56), (1.15, 2.74), (1.0, 2.76)], YELLOW, sides=14)
    belly.box((1.1, .74, .3), STEEL, (0, 1.66, .92), chamfer=.07).box((.9, .54, .12), "#FF6A1E", (0, 1.76, 1.04), glow=0, chamfer=.02)
    for x in (-.3, 0, .3):
        belly.box((.09, .6, .1), RUBBER, (x, 1.73, 1.12), chamfer=.02)
    it.wear("chest", belly)
    head = Blocks().turned([(1.04, 2.76), (1.04, 3.5), (.86, 3.9), (.44, 4.1), (0, 4.14)], NAVY, sides=14, smooth=True)
    head.turned([(.2, 0), (.2, .75), (.3, .8), (.3, .98), (.2, .98), (0, .8)], RUBBER, (-.44, 3.8, -.2), sides=10, lean=10)
    head.turned([(.22, .46), (.22, .58)], YELLOW, (-.44, 3.8, -.2), sides=10, lean=10)
    head.turned([(.1, 4.1), (.1, 4.3), (.2, 4.32), (.2, 4.42), (0, 4.5)], YELLOW, (.3, -.08, 0), sides=8)      # its whistle
    head.turned([(.3, 0), (.28, .08)], CREAM, (0, 2.95, 1.0), sides=12, tilt=90).box((.05, .22, .03), RED, (0, 2.95, 1.1), chamfer=0, lean=-40)
    it.wear("head", head)
    it.eyes(.42, .3, NAVY, look=(-.14, -.1, 1), slant=26, open_=18)
    it.wear("tail1", Blocks().add(wind_up_key(1.5), places["tail1"]))
    it.limb("arm", "fore", .2, STEEL, lambda side: Blocks().blob([(0, 0, 0, .4)], YELLOW, detail=1))
    it.limb("fore", "hand", .32, NAVY)
    for side, name in ((1, "L"), (-1, "R")):        # fire tongs
        tongs = Blocks().turned([(.3, -.1), (.36, 0), (.36, .16)], RUBBER, places["hand" + name], sides=10)
        for way in (-1, 1):
            tongs.slab([(0, 0), (way * .34, -.3), (way * .3, -.7), (way * .06, -.95), (way * .14, -.6), (way * .12, -.3)][::-way], STEEL,
                       places["hand" + name], thick=.24, bevel=.04, tilt=-20)
        it.wear("hand" + name, tongs)
    it.limb("leg", "shin", .3, NIGHT)
    it.limb("shin", "foot", .34, STEEL)
    boots(it, .86, 1.3, NIGHT)
    return it


def nutcracker():
    """Stands on every shelf in December, waiting. The jaw works."""
    places = stand(hips=1.45, chest=2.0, neck=2.8, head=2.85, jaw=(3.0, .3), eyes=(3.75, .52), arm=(.95, 2.6, 0), fore=(1.25, 2.05, .05),
                   hand=(1.35, 1.5, .25), leg=(.42, 1.4, 0), shin=(.44, .85, 0), foot=(.48, .35, .05), tail1=(0, 2.2, -.66))
    it = Walker(places, .68, weight=1.2, arms=(-20, -6, 0))
    it.shade = [box((0, 2.2, 0), (.7, .6, .5), .1), box((0, 3.4, 0), (.6, .55, .5), .1)]
    coat = Blocks().box((1.5, 1.35, 1.0), NAVY, (0, 1.5, 0), chamfer=.18).box((1.6, .26, 1.08), CREAM, (0, 1.44, 0), chamfer=.06)
    for y in (1.9, 2.2, 2.5):
        coat.box((.94, .1, .08), YELLOW, (0, y, .5), chamfer=.02)
        for x in (-.5, .5):
            coat.turned([(.09, 0), (.07, .08)], YELLOW, (x, y + .05, .5), sides=8, tilt=90)
    it.wear("chest", coat)
    head = Blocks().box((1.2, .72, .96), SKIN, (0, 3.4, 0), chamfer=.12).box((.2, .3, .3), "#F2765A", (0, 3.46, .56), chamfer=.06)
    for x in (-1, 1):
        head.box((.18, 1.1, .9), CREAM, (x * .62, 2.85, -.06), chamfer=.06)         # hair and whiskers
        head.slab([(0, -.12), (x * .5, -.16), (x * .62, .12), (x * .3, .06), (0, .1)][::x], RUBBER, (0, 3.36, .56), thick=.14, bevel=.03)
    hat = Blocks().turned([(.72, 0), (.66, .1), (.74, 1.3), (.78, 1.4), (0, 1.44)], NIGHT, sides=14, smooth=False)
    hat.turned([(.74, .02), (.74, .18)], YELLOW, sides=14).box((.9, .08, .42), RUBBER, (0, -.04, .7), chamfer=.03, tilt=12)
    hat.blob([(0, 1.6, .3, .2), (0, 1.9, .26, .24), (0, 2.15, .16, .2)], RED, detail=1)
    it.wear("head", head.add(hat, (0, 4.08, -.02)))
    jaw = Blocks().box((1.02, .5, .86), SKIN, (0, 2.76, .16), chamfer=.06).box((.94, .1, .3), CREAM, (0, 3.24, .42), chamfer=.02)
    it.wear("jaw", jaw.slab([(-.4, 0), (.4, 0), (.24, -.5), (0, -.62), (-.24, -.5)][::-1], CREAM, (0, 2.9, .6), thick=.18, bevel=.05))
    it.eyes(.3, .23, SKIN, look=(-.1, -.05, 1), slant=18, open_=12)
    it.wear("tail1", Blocks().add(wind_up_key(1.2), places["tail1"]))
    it.limb("arm", "fore", .24, NAVY, lambda side: Blocks().turned([(.4, -.06), (.4, .08), (.24, .24)], YELLOW, lean=-side * 20, sides=10))
    it.limb("fore", "hand", .24, NAVY)
    it.wear("handL", Blocks().blob([(*places["handL"], .3)], CREAM, detail=1))
    sabre = Blocks().blob([(0, 0, 0, .3)], CREAM, detail=1).turned([(.34, 0), (.34, .1)], YELLOW, (0, 0, .26), sides=10, tilt=90)
    sabre.slab([(-.16, 0), (.16, 0), (.2, 1.2), (.06, 2.3), (-.14, 1.3)], STEEL, (0, 0, .3), thick=.1, bevel=.03, tilt=70, turn=0)
    it.wear("handR", Blocks().add(sabre, places["handR"]))
    it.limb("leg", "shin", .32, CREAM)
    it.limb("shin", "foot", .34, RUBBER)
    boots(it, .7, 1.05)
    return it
