"""The blob, made of pink jelly. A car and a traffic cone are stuck inside it."""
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
    behind = np.clip(-points[:, 2], 0, .8)
    return 4.12 - .36 * np.cos(angle * 5) - (.85 + .5 * np.cos(angle * 8)) * behind - points[:, 1]


def build():
    skin, second = "#FF7FB0 jelly", "#7A2C66"
    it = Figure(stand(hips=1.1, chest=2.1, neck=2.75, head=3.0, jaw=(2.95, .2), eyes=(3.85, .62),
                      arm=(.95, 2.3, .1), fore=(1.4, 1.9, .25), hand=(1.6, 1.5, .45), leg=(.55, .8, 0), shin=(.66, .5, .05), foot=(.7, .25, .05)),
                Style(weight=.9, squash=1.6))
    body = it.solid(skin, 3000)
    body.add("hips", ball((0, 1.1, 0), (1.4, .95, 1.2)))
    body.add("chest", ball((0, 2.1, 0), (1.14, 1.0, .98)), .6)
    body.add("head", ball((0, 3.35, 0), (1.04, 1.0, .9)), .6)
    for start, end, thick, thin in (((0, 4.0, -.05), (0, 4.66, -.2), .5, .27), ((0, 4.66, -.2), (0, 4.98, -.5), .27, .18), ((0, 4.98, -.5), (0, 4.8, -.8), .18, .1)):
        body.add("head", limb(start, end, thick, thin), .25)        # its tip bends over, like that of whipped cream
    for turn in range(20, 360, 40):                     # the hem, in drops as thick as honey
        way = np.array((np.sin(np.radians(turn)), 0, np.cos(np.radians(turn))))
        body.add("hips", limb(way * (1.12, 0, .95) + (0, .95, 0), way * (1.36, 0, 1.18) + (0, .5, 0), .3, .34), .14)
    it.flesh(body, .25, legL=(.55, .5), shinL=(.5, .5))
    body.add("footL", ball((.74, .2, .18), (.6, .24, .66)), .25)
    # The arms are a solid of their own: in one piece with the body, they would pull it along as webs.
    arms = it.solid(skin, 700)
    it.flesh(arms, .2, armL=(.42, .36), foreL=(.36, .3))
    arms.add("handL", ball((1.66, 1.38, .52), (.38, .38, .38)), .15)
    arms.add("handL", limb((1.5, 1.5, .66), (1.3, 1.62, .86), .15, .12), .08)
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
    it.add(souvenirs.car("hips").placed((.12, .86, .2), nod=-14, turn=24, tip=-10, size=1.42),
           souvenirs.cone("hips").placed((.55, 1.5, -.6), nod=-66, tip=-26, size=1.15))
    return it
