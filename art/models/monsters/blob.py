"""The blob, made of pink jelly. A car is stuck inside it."""
import numpy as np

from models import souvenirs
from models.fields import ball, box, limb
from models.figure import MOUTH, TONGUE, Figure, stand
from models.moves import Style
from models.pieces import gem


def syrup(points):
    """Returns a negative number for points inside the dark syrup, which runs down from the top of the head in
    drips."""
    angle = np.arctan2(points[:, 0], points[:, 2])
    return 4.12 - .36 * np.cos(angle * 5) - .85 * np.clip(-points[:, 2], 0, .8) - points[:, 1]


def build():
    skin, second = "#FF7FB0 jelly", "#7A2C66"
    it = Figure(stand(hips=1.1, chest=2.1, neck=2.75, head=3.0, jaw=(2.95, .2), eyes=(3.85, .62),
                      arm=(.95, 2.3, .1), fore=(1.4, 1.9, .25), hand=(1.6, 1.5, .45), leg=(.55, .8, 0), shin=(.66, .5, .05), foot=(.7, .25, .05)),
                Style(weight=.9, squash=2.4))
    body = it.solid(skin, 2900)
    body.add("hips", ball((0, 1.15, 0), (1.28, .95, 1.1)))
    body.add("chest", ball((0, 2.1, 0), (1.02, .95, .9)), .5)
    body.add("head", ball((0, 3.4, 0), (.98, .95, .85)), .45)
    body.add("head", limb((0, 4.1, -.05), (0, 4.75, -.3), .42, .16), .4)
    body.add("head", ball((0, 4.82, -.42), .17), .15)
    it.flesh(body, .25, legL=(.55, .5), shinL=(.5, .5), armL=(.4, .33), foreL=(.33, .32))
    body.add("footL", ball((.74, .2, .18), (.62, .24, .66)), .25)
    body.add("handL", ball((1.66, 1.38, .52), (.36, .36, .36)), .15)
    body.add("foreL", limb((1.5, 1.6, .2), (1.56, 1.02, .1), .2, .1), .15)
    body.add("hips", limb((1.0, 1.2, -.4), (1.2, .6, -.5), .3, .14), .2, both=True)
    body.paint(second, syrup)
    for x, y, z, size in ((1.0, 1.6, .55, .2), (.95, 1.9, -.6, .24), (1.15, .95, .3, .15), (.45, 2.6, -.75, .2), (.85, 2.75, -.35, .13)):
        body.paint("#FFB3D2", ball((x, y, z), size))
    body.paint(MOUTH, box((0, 2.9, .7), (.72, .15, .4), .05))

    jaw = it.solid(skin, 800)                           # the lower lip, shaped like a bowl
    jaw.add("jaw", ball((0, 2.78, .56), (.92, .3, .62)))
    jaw.carve(ball((0, 3.05, .56), (.66, .2, .42)), .1)
    jaw.paint(second, ball((0, 3.03, .56), (.69, .24, .45)))
    it.solid(TONGUE, 200).add("jaw", ball((0, 2.93, .72), (.34, .1, .36)))
    it.add(gem("jaw", (-.42, 2.92, .98), (-.44, 3.3, 1.06), .15), gem("jaw", (.5, 2.92, .95), (.52, 3.16, 1.02), .11),
           gem("jaw", (.24, 2.9, 1.06), (.25, 3.06, 1.12), .08))
    it.eyes(.42, .44, skin, slant=14, right=.33, iris="#3FA8E8 glass")
    it.add(souvenirs.car("hips").placed((.12, .86, .2), nod=-14, turn=24, tip=-10, size=1.42))
    return it
