"""What a district is known for: big props that monsters smash, landmarks, and the gates that end it.
Gates stand across a road that runs along z; the way through is 6.4 wide and closed until the gate falls."""
import numpy as np

from city.blocks import Blocks
from city.shapes import box, paint
from city.solids import cut
from city.house import House, antenna, bulbs, disc, door, star
from city.palette import *


# Props to smash ------------------------------------------------------------------------------------------

def statue():
    """The founder: a duck with a top hat."""
    model = Blocks().box((1.7, .2, 1.7), TRIM, hide="-y").box((1.3, .9, 1.3), PAVING, (0, .2, 0), top=.9)
    model.box((1.4, .14, 1.4), TRIM, (0, 1.1, 0)).plate((.7, .34), GOLD, (0, .65, .63), thick=.04)
    bronze = "#57B09A"
    model.blob([(0, 1.75, 0, .52), (0, 1.8, -.42, .36), (0, 2.05, -.72, .16)], bronze, soft=.3)
    model.blob([(0, 2.5, .28, .38)], bronze)
    model.box((.34, .09, .34), GOLD, (0, 2.38, .66), chamfer=.03)
    model.turned([(.42, 0), (.42, .05), (.27, .06), (.3, .5), (0, .52)], bronze, (0, 2.76, .22), sides=10, tilt=-10)
    for x in (-.14, .14):
        model.blob([(x, 2.58, .6, .06)], RUBBER, detail=0)
    model.slab([(-.3, 0), (.26, -.12), (.36, .14), (-.2, .26)], bronze, (.5, 1.75, -.05), turn=80, thick=.14)
    return model.slab([(-.3, 0), (.26, -.12), (.36, .14), (-.2, .26)], bronze, (-.5, 1.75, -.05), turn=80, thick=.14)


def fountain():
    model = Blocks().turned([(1.5, 0), (1.5, .4), (1.4, .48), (1.28, .48), (1.26, .3)], TRIM, sides=12)
    model.turned([(1.27, .3), (1.27, .34)], "#6CC8E0", sides=12)
    model.turned([(.3, .3), (.2, .5), (.18, 1.1), (.7, 1.35), (.72, 1.45), (.6, 1.45)], TRIM, sides=10)
    model.turned([(.62, 1.38), (.62, 1.42)], "#6CC8E0", sides=10)
    for i in range(6):
        angle = i * np.pi / 3
        model.blob([(np.sin(angle) * .5, 1.55, np.cos(angle) * .5, .13), (np.sin(angle) * .72, 1.3, np.cos(angle) * .72, .1)],
                   "#BFEFFA", detail=1)
    return model.blob([(0, 1.85, 0, .2), (0, 1.6, 0, .16)], "#BFEFFA", detail=1, soft=.2)


def gas_tank():
    """Goes off with a bang."""
    model = Blocks()
    for x in (-.85, .85):
        model.box((.2, .7, .9), NIGHT, (x, 0, 0), hide="-y")
    model.turned([(.0, -1.6), (.5, -1.5), (.74, -1.2), (.76, 1.2), (.5, 1.5), (0, 1.6)], RED, (0, 1.15, 0), sides=12,
                 smooth=True, lean=90)
    model.turned([(.775, -.3), (.775, .3)], YELLOW, (0, 1.15, 0), sides=12, lean=90)
    model.turned([(.2, 0), (.2, .2), (.1, .26)], STEEL, (.4, 1.85, 0), sides=8)
    fire = [(-.2, .05), (0, 0), (.2, .05), (.24, .26), (.1, .46), (0, .72), (-.1, .5), (-.24, .28)]
    return model.slab(fire, RUBBER, (0, .82, .78), thick=.04, bevel=.01)


def billboard():
    """An advertisement for toothpaste, out of all things."""
    model = Blocks()
    for x in (-1.2, 1.2):
        model.box((.16, 2.4, .16), NIGHT, (x, 0, 0), hide="-y").box((.1, 2.3, .1), NIGHT, (x, .1, -.5), tilt=14, chamfer=0)
    model.box((3.4, 1.8, .16), TRIM, (0, 1.9, .1)).plate((3.16, 1.56), "#57B0D8", (0, 2.8, .18), .75, thick=.02)
    tooth = [(-.5, .5), (-.56, .1), (-.4, -.55), (-.2, -.5), (0, -.1), (.2, -.5), (.4, -.55), (.56, .1), (.5, .5), (0, .4)]
    model.slab(tooth, CREAM, (-.7, 2.85, .26), thick=.14)
    model.slab(star(.2, 4, .3), YELLOW, (-.2, 3.3, .28), glow=0, thick=.08, bevel=.02)
    for x in (-.9, -.52):
        model.turned([(.08, 0), (.06, .05)], RUBBER, (x, 2.98, .32), sides=8, tilt=90)
    model.plate((.36, .1), RED, (-.7, 2.74, .33), thick=.02).box((.28, 1.1, .2), RED, (.75, 2.25, .28), lean=-30, chamfer=.06)
    model.box((.3, .26, .3), CREAM, (1.0, 3.1, .28), lean=-30, chamfer=.05)
    return model.add(bulbs(3.2, 8), (0, 3.72, .2), tilt=-60)


def crane():
    model = Blocks().box((1.6, .3, 1.6), RUST, hide="-y")
    for y in np.arange(.3, 5.4, .85):
        for x, z, turn in ((.32, 0, 90), (-.32, 0, -90), (0, .32, 0), (0, -.32, 180)):
            model.plate((.07, 1.05), YELLOW, (x, y + .42, z), thick=.03, turn=turn, lean=38)
    for x in (-.32, .32):
        for z in (-.32, .32):
            model.box((.1, 5.3, .1), YELLOW, (x, .3, z), chamfer=0, hide="-y")
    model.box((.9, .7, .9), NIGHT, (0, 5.5, .1)).plate((.7, .4), PANE, (0, 5.9, .55), .75)
    model.box((.3, .34, 6), YELLOW, (0, 6.2, 1.4), chamfer=.05).box((.8, .7, .8), PAVING, (0, 5.8, -1.5))
    model.box((.04, 2.1, .04), RUBBER, (0, 4.1, 4), chamfer=0).ring(.16, .05, RED, (0, 4.0, 4), sides=8, section=4)
    return model.box((.9, .5, .7), WOOD, (0, 3.35, 4)).box((.16, .9, .16), YELLOW, (0, 6.4, 0), top=.5)


# Landmarks -----------------------------------------------------------------------------------------------

def lighthouse():
    model = Blocks().turned([(1.9, 0), (1.8, .3), (1.3, .5)], PAVING, sides=10)
    for i in range(5):
        r0, r1 = 1.15 - i * .12, 1.15 - (i + 1) * .12
        model.turned([(r0, .4 + i * 1.2), (r1, 1.6 + i * 1.2)], (CREAM, RED)[i % 2], sides=12, smooth=True)
    model.turned([(.8, 6.4), (.85, 6.5), (.85, 6.62), (.5, 6.62)], NIGHT, sides=12)
    model.turned([(.42, 6.6), (.42, 7.3)], LAMP, glow=.25, sides=8)
    for i in range(8):
        angle = np.radians(45 * i)
        model.box((.05, .34, .05), TRIM, (np.sin(angle) * .78, 6.6, np.cos(angle) * .78), chamfer=0)
    model.turned([(.56, 7.3), (.5, 7.42), (.2, 7.8), (0, 7.9)], RED, sides=10)
    return model.add(door(TEAL, (.5, .9)), (0, .42, 1.08)).add(antenna(.3), (0, 7.8, 0))


def big_wheel():
    """Stands beside the road and rolls away when hit."""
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


# Gates ---------------------------------------------------------------------------------------------------

def arch(width, high, deep, colour, way=6.4, crown=3.6):
    """A wall with an opening for the road: upright sides and a cut corner above."""
    cutters = [box((way, crown, deep + 1), paint(TRIM), chamfer=0),
               box((way * .6, crown + 1.1, deep + 1), paint(TRIM), chamfer=0)]
    model = Blocks()
    model.pieces.append(cut(box((width, high, deep), paint(colour), .08, "-y"), cutters))
    return model


def castle_gate():
    """Ends the old town: two towers and a portcullis."""
    model = arch(9.4, 6, 1.4, SAGE).box((9.7, .24, 1.7), TRIM, (0, 5.9, 0))
    for i in range(7):
        model.box((.7, .5, 1.5), SAGE, ((i - 3) * 1.3, 6.12, 0))
    for x in (-1, 1):
        model.turned([(1.3, 0), (1.3, .3)], SAGE, (x * 4.9, 0, 0), sides=10)
        model.turned([(1.2, .3), (1.15, 6.5)], SAGE, (x * 4.9, 0, 0), sides=10)     # convex pieces break best
        model.turned([(1.15, 6.4), (1.45, 6.7), (1.45, 7.3)], SAGE, (x * 4.9, 0, 0), sides=10)
        model.turned([(1.6, 7.3), (0, 9.4)], RED, (x * 4.9, 0, 0), sides=10)
        for y in (2.4, 4.6):
            model.plate((.34, .8), PANE, (x * 4.9, y, 1.13), .75, thick=.05)
        model.slab([(0, -.2), (.8, 0), (0, .2)], YELLOW, (x * 4.9, 9.75, 0), thick=.05, bevel=.01)
        model.turned([(.04, 9.2), (.04, 10)], TRIM, (x * 4.9, 0, 0), sides=5)
    for x in np.arange(-2.8, 2.9, .8):
        model.box((.16, 4.6, .16), DARKWOOD, (x, .1, 0), chamfer=.03)
    for y in (.9, 2, 3.1):
        model.box((6.3, .16, .2), DARKWOOD, (0, y, 0), chamfer=.03)
    return model.slab(disc(.62, 12), YELLOW, (0, 5.25, .74), thick=.16).slab(star(.42), CREAM, (0, 5.25, .84), thick=.1)


def harbour_gate():
    """Ends the harbour: a wall of containers with a crane's hook over it."""
    model, colours = Blocks(), (TEAL, RED, CORN, NAVY, ORANGE, ROSE, SAGE)
    for row, (y, count) in enumerate(((0, 4), (1.5, 4), (3, 3), (4.5, 2))):
        for i in range(count):
            x, colour = (i - (count - 1) / 2) * 3.15, colours[(i * 3 + row * 2) % 7]
            model.box((3.05, 1.44, 1.5), colour, (x, y, (row * 7 + i * 5) % 3 * .12 - .12), chamfer=.05,
                      turn=(i * 5 + row * 3) % 5 - 2)
            for rib in np.linspace(-1.2, 1.2, 6):
                model.plate((.16, 1.14), colour, (x + rib, y + .72, .9), thick=.05, bevel=.04)
    return model


def city_gate():
    """Ends the boulevard: a triumphal arch with a monster's portrait crossed out."""
    model = arch(10, 6.6, 2, CORN).box((10.4, .34, 2.4), TRIM, (0, 6.5, 0)).box((8, 1, 1.7), CORN, (0, 6.8, 0))
    model.box((8.3, .2, 2), TRIM, (0, 7.8, 0)).box((10.2, .3, 2.2), TRIM, (0, 0, 0)) 
    for x in (-4.5, -3.75, 3.75, 4.5):
        model.turned([(.3, 0), (.3, .3), (.2, .4), (.18, 5.4), (.32, 5.6), (.32, 5.8)], CREAM, (x, .2, 1.2), sides=8)
    model.slab(disc(.95, 16), CREAM, (0, 7.3, .95), thick=.24).slab(disc(.6, 10), "#16A890", (0, 7.25, 1.06), thick=.14)
    for x in (-.24, .24):
        model.turned([(.17, 0), (.15, .05)], CREAM, (x, 7.45, 1.12), sides=8, tilt=90)
        model.turned([(.07, .05), (.05, .08)], RUBBER, (x * .85, 7.42, 1.12), sides=6, tilt=90)
    model.ring(.92, .1, RED, (0, 7.3, 1.14), sides=16, section=4).box((.18, 1.7, .1), RED, (.6, 6.7, 1.2), lean=45, chamfer=.03)
    for i in range(5):      # the road is closed
        model.box((1.24, .5, .2), (RED, CREAM)[i % 2], ((i - 2) * 1.24, 1.1, .3), chamfer=.04)
        model.box((.14, 1.2, .14), NIGHT, ((i - 2) * 1.4, 0, .25), chamfer=0)
    return model


LANDMARKS = {"statue": statue, "fountain": fountain, "gas-tank": gas_tank, "billboard": billboard, "crane": crane,
             "lighthouse": lighthouse, "big-wheel": big_wheel}
GATES = {"castle-gate": castle_gate, "harbour-gate": harbour_gate, "city-gate": city_gate}
