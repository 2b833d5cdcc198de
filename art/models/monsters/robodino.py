"""The robodino, a clockwork dino. It has a traffic light in its chest and a wind-up key in its back."""
import numpy as np

from models import souvenirs
from models.fields import box
from models.figure import MOUTH, Figure, stand
from models.moves import Style
from models.pieces import block, gem, lathe, plate

BARE = "#D8DEEA metal"      # the paint is gone at the edges
EMBERS = "#FF7A1E", 0       # a fire burns inside, and shines through the joints


def build():
    steel, dark, second = "#B9C3D6", "#5E6C92", "#FFC233"
    it = Figure(stand(hips=1.2, chest=1.95, neck=2.6, head=(2.8, .1), jaw=(2.95, .1), eyes=(3.82, .72),
                      arm=(.95, 2.3, .05), fore=(1.25, 1.9, .2), hand=(1.3, 1.6, .55), leg=(.55, 1.05, 0), shin=(.62, .65, .05), foot=(.62, .25, 0),
                      tail1=(1.1, -.65), tail2=(.85, -1.25), tail3=(.7, -1.8)), Style(weight=1.1, squash=.3))
    it.made_of = "tin"

    def slab(bone, at, half, colour=steel, chamfer=.09, both=False, **turn):
        it.add(block(bone, at, half, colour, chamfer, BARE, **turn), both=both)
        for side in (1, -1)[:2 if both else 1]:
            it.shade.append(box(np.multiply(at, (side, 1, 1)), half, .02))
    slab("hips", (0, 1.15, -.05), (.72, .3, .56), dark)
    slab("chest", (0, 2.0, 0), (.96, .64, .68), chamfer=.16)
    slab("chest", (0, 1.5, 0), (.99, .09, .71), second, .05)
    slab("neck", (0, 2.75, .02), (.4, .25, .36), dark)
    slab("head", (0, 3.58, -.02), (.92, .5, .74), chamfer=.16)
    slab("head", (0, 3.3, .88), (.8, .22, .54))
    slab("head", (0, 3.55, 1.14), (.56, .08, .24), second, .05)
    slab("jaw", (0, 2.86, .66), (.94, .16, .8), dark, .08)
    slab("jaw", (0, 2.86, 1.42), (.97, .18, .12), second, .05)
    for side in (-.72, -.24, .24, .72):                 # warning stripes
        it.add(plate("jaw", [(-.14, -.16), (.02, -.16), (.14, .16), (-.02, .16)], .06, dark, at=(side, 2.86, 1.53)))
    for x, y, z, bone in ((.78, 2.44, .69, "chest"), (.78, 1.76, .69, "chest"), (.76, 3.92, -.77, "head"), (.7, 3.2, 1.43, "head")):
        it.add(lathe(bone, [(0, 0), (.075, 0), (.055, .04), (0, .04)], dark, 6, (x, y, z), (0, 0, np.sign(z))), both=True)        # screws
    for outline in ([(-.13, .12), (.13, .12), (.13, .2), (-.13, .2)], [(-.05, -.2), (.04, -.2), (.13, .14), (.04, .14)]):        # a printed 7
        it.add(plate("legL", outline, .02, "#FFF3D8", at=(.56, .98, .385)))
    # The nostrils.
    it.add(lathe("head", [(0, 0), (.09, 0), (.09, .05), (0, .05)], dark, 6, (.26, 3.62, 1.26), (0, 1, .2)), both=True)
    for high in (3.38, 3.58, 3.78):
        it.add(block("head", (.45, high, -.76), (.26, .05, .04), dark, 0), both=True)
    it.add(block("jaw", (0, 3.01, .66), (.76, .04, .64), MOUTH, 0), block("head", (0, 3.07, .8), (.7, .04, .5), MOUTH, 0))
    it.teeth("jaw", *(((side, 3.0, 1.38), (side, 3.25, 1.4), .1) for side in (.12, .36, .6)), ((.83, 2.98, 1.34), (.85, 3.55, 1.42), .15))

    slab("legL", (.56, .95, .02), (.32, .3, .36), both=True)
    slab("shinL", (.62, .5, .02), (.25, .26, .27), dark, both=True)
    slab("footL", (.64, .18, .2), (.44, .18, .6), both=True)
    slab("footL", (.64, .13, .8), (.45, .13, .1), second, .05, both=True)
    shoulder = [(0, 0), (.36, .04), (.36, .26), (.14, .3), (.14, .36), (0, .36)]
    it.add(lathe("armL", shoulder, [second, second, second, dark, dark], 8, (.88, 2.3, .05), (1, 0, 0)), both=True)
    slab("armL", (1.26, 2.08, .14), (.22, .34, .24), both=True, nod=-20)
    slab("foreL", (1.34, 1.74, .44), (.3, .28, .42), dark, both=True, nod=18)
    for side in (.22, -.22):
        it.add(gem("handL", (1.34 + side, 1.6, .76), (1.34 + side * .5, 1.42, 1.42), .19, second, 4), both=True)
    for number, (y, z, size) in enumerate(((1.08, -.86, .44), (.86, -1.45, .34), (.7, -1.95, .25))):
        slab(f"tail{number + 1}", (0, y, z), (size, size * .8, .3), (steel, dark, steel)[number], .07, nod=-14)
    it.add(gem("tail3", (0, .68, -2.2), (0, .95, -2.95), .22, second, 4))
    for bone, y, z, high in (("head", 4.08, -.1, .85), ("head", 3.7, -.7, .6), ("chest", 2.5, -.62, .85),
                             ("tail1", 1.35, -.95, .6), ("tail2", 1.08, -1.5, .5)):
        it.add(plate(bone, np.multiply([(-.45, -.2), (.65, -.2), (.3, .9)], high), .14, second, dark, at=(0, y, z), turn=90))
    exhaust = [(0, 0), (.13, 0), (.13, .55), (.17, .58), (.17, .72), (.1, .72), (0, .5)]
    it.add(lathe("chest", exhaust, dark, 8, (.62, 2.1, -.72), (.12, 1, -.25)),
           lathe("chest", [(0, 0), (.1, 0), (.08, .07), (0, .07)], second, 6, (.3, 2.42, -.66), (0, 0, -1)), both=True)

    # Light between the parts of the neck, the legs and the arms.
    it.add(block("neck", (0, 2.74, .02), (.46, .07, .42), EMBERS, 0), block("hips", (0, 1.39, -.04), (.78, .035, .62), EMBERS, 0))
    it.add(block("shinL", (.62, .615, .02), (.29, .04, .32), EMBERS, 0), block("footL", (.63, .375, .02), (.3, .03, .3), EMBERS, 0), both=True)
    elbow = [(0, 0), (.2, 0), (.2, .07), (.13, .07), (.13, .05), (0, .05)]
    it.add(lathe("foreL", elbow, [second, second, second, EMBERS, EMBERS], 8, (1.58, 1.8, .34), (1, 0, 0)), both=True)
    for number, (y, z, size) in enumerate(((.95, -1.17, .3), (.77, -1.72, .25))):
        it.add(block(f"tail{number + 2}", (0, y, z), (size, size * .8, .1), EMBERS, 0, nod=-14))

    def rivets(bone, first, last, count, facing):
        for at in np.linspace(first, last, count):
            it.add(lathe(bone, [(.052, 0), (.04, .035), (0, .045)], BARE, 6, at, facing), both=True)
    rivets("chest", (.86, 1.94, .68), (.86, 2.28, .68), 3, (0, 0, 1))
    rivets("chest", (.96, 1.72, -.5), (.96, 1.72, .5), 5, (1, 0, 0))
    rivets("head", (.92, 3.2, -.58), (.92, 3.2, .42), 5, (1, 0, 0))
    rivets("head", (.78, 4.08, -.6), (.78, 4.08, .1), 4, (0, 1, 0))
    rivets("jaw", (.94, 2.86, .1), (.94, 2.86, 1.1), 4, (1, 0, 0))
    rivets("footL", (.96, .36, -.2), (.96, .36, .55), 3, (0, 1, 0))

    # Scratches, where it has hit houses: the paint has come off in flakes.
    flake = np.array([(-.2, 0), (-.06, -.05), (.05, -.02), (.22, -.07), (.12, .03), (.16, .1), (0, .06), (-.1, .12)])
    for bone, at, size, turn in (("chest", (.56, 2.5, .682), 1, {}), ("chest", (-.66, 1.72, .682), 1.2, {"tip": 70}), ("chest", (.962, 2.2, .2), 1.5, {"turn": 90}),
                                 ("head", (.922, 3.8, -.3), 1.6, {"turn": 90}), ("head", (-.922, 3.5, .1), 1.5, {"turn": -90}), ("head", (.3, 4.082, -.5), 1.4, {"nod": -90}),
                                 ("head", (-.5, 3.3, 1.422), 1, {}), ("footL", (.56, .362, .5), 1.2, {"nod": -90}), ("footR", (-.7, .362, .3), 1.5, {"nod": -90}),
                                 ("legR", (-.6, 1.02, .382), 1, {"tip": 40}), ("chest", (-.4, 2.2, -.682), 1.6, {"turn": 180})):
        it.add(plate(bone, flake * size, .012, "#8894B4 metal", BARE, at=at, **turn))

    it.eyes(.48, .38, steel, slant=20, iris="#3FD0FF glass")
    it.add(souvenirs.traffic_light("chest").placed((0, 1.42, .74), size=1.02),
           souvenirs.key("chest").placed((0, 1.85, -.6), nod=-90, tip=0, size=1.5))
    return it
