"""The gorilla. It leans on its knuckles, wears lorry tyres as bracelets, and has the spare wheel on its back."""
import numpy as np

from models import souvenirs
from models.fields import ball, box, limb, union
from models.figure import MOUTH, Figure, stand
from models.moves import Style
from models.pieces import block, join


def build():
    skin, second = "#9059C4 fur", "#FFA276"
    it = Figure(stand(hips=(1.25, -.25), chest=(2.1, -.1), neck=(2.8, .15), head=(2.95, .3), jaw=(3.0, .45), eyes=(3.66, .9),
                      arm=(1.02, 2.6, 0), fore=(1.52, 1.65, .2), hand=(1.46, .85, .55),
                      leg=(.52, 1.1, -.2), shin=(.64, .6, -.05), foot=(.66, .24, 0)), Style(weight=1.3))
    body = it.solid(skin, 2500)
    body.add("hips", ball((0, 1.35, -.25), (.88, .8, .8)))
    body.add("chest", ball((0, 2.3, -.1), (1.1, .95, .85)), .4)
    body.add("head", ball((0, 3.5, .3), (.74, .8, .7)), .3)
    body.add("head", limb((0, 3.9, .2), (0, 4.95, -.1), .42, .04), .3)
    it.flesh(body, legL=(.5, .42), shinL=(.42, .38), armL=(.52, .4), foreL=(.4, .42))
    for bone, start, tip, thick in (("armL", (1.25, 2.6, -.15), (1.85, 2.35, -.5), .3), ("armL", (1.5, 2.0, 0), (2.05, 1.6, -.3), .28),
                                    ("chest", (.5, 3.0, -.5), (.75, 3.2, -1.1), .3), ("chest", (.55, 2.2, -.7), (.8, 2.0, -1.3), .3),
                                    ("head", (.55, 3.3, .1), (.95, 2.95, -.15), .25), ("hips", (.5, 1.4, -.8), (.65, 1.15, -1.3), .26)):
        body.add(bone, limb(start, tip, thick, .03), .15, both=True)        # tufts of fur
    body.paint(second, union(ball((0, 1.85, .9), (.6, .7, .5)), ball((.3, 2.35, .85), (.42, .38, .4))))

    face = it.solid(second, 900)
    face.add("head", ball((.3, 3.6, .72), (.42, .42, .3)), both=True)
    face.add("head", box((0, 3.22, .95), (.56, .3, .42), .26), .25)
    # The brow, which is one piece above both eyes.
    face.add("head", limb((.1, 3.94, 1.16), (.6, 4.13, .92), .17, .13), .1, both=True)
    face.add("head", ball((.17, 3.42, 1.3), .13), .15, both=True)
    face.paint("#8A2F4A", ball((.18, 3.41, 1.47), .085), fine=.04)
    face.paint(MOUTH, box((0, 2.9, .95), (.46, .08, .36), .05))
    it.jaw(second, (2.8, .86), (.7, .2, .5))
    it.teeth("jaw", ((.52, 2.9, 1.2), (.54, 3.4, 1.3), .14), ((.2, 2.9, 1.26), (.2, 3.12, 1.32), .09))
    it.eyes(.31, .3, second, slant=20, iris="#5FD08A glass")

    # Hands and feet touch each other: as one solid they would melt together.
    hands, feet = it.solid(second, 900), it.solid(second, 600)
    hands.add("handL", box((1.46, .52, .52), (.46, .38, .3), .22))
    feet.add("footL", ball((.68, .22, .2), (.46, .26, .55)))
    for side in (-.36, -.12, .12, .36):
        hands.add("handL", limb((1.46 + side, .66, .84), (1.46 + side, .26, .9), .15, .14), .04)
        feet.add("footL", ball((.68 + side * 1.1, .16, .72 - abs(side) * .3), .16), .05)
    tread = [block("foreL", (np.sin(angle) * .67, 0, np.cos(angle) * .67), (.1, .15, .05), "#4A4060 rubber", 0, turn=np.degrees(angle))
             for angle in np.arange(12) * np.pi / 6]
    it.add(join("foreL", souvenirs.tyre("foreL"), *tread).placed((1.5, 1.12, .42), nod=-22, tip=3, size=.98), both=True)
    it.add(souvenirs.spare_wheel("chest").placed((0, 2.22, -1.0), nod=-79, tip=9, size=1.2))
    return it
