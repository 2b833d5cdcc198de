"""The moth. It carries a street lamp as a club."""
import numpy as np

from models import souvenirs
from models.fields import ball, box, limb
from models.figure import MOUTH, Figure, stand
from models.moves import Style
from models.pieces import plate

NIGHT, YELLOW = "#4A2A66", "#FFC233"


def wing(bone, at, outline, spots, **turn):
    """Returns a wing of flat layers. The smaller a layer is, the thicker it is, so that it is seen from both
    sides of the wing."""
    outline = np.array(outline)
    middle = outline.mean(0)
    layers = [plate(bone, outline, .08, NIGHT + " cloth"), plate(bone, middle + (outline - middle) * .86, .12, "#F4587E cloth")]
    angle = np.arange(12) / 12 * 2 * np.pi
    for x, y, size in spots:
        disc = np.stack([np.cos(angle), np.sin(angle) * 1.15], 1) * size
        layers.append(plate(bone, disc + (x, y), .16, YELLOW + " cloth"))
        if size > .2:                                   # large spots get a pupil and look like eyes
            layers.append(plate(bone, disc * .62 + (x, y), .2, NIGHT + " cloth"))
            layers.append(plate(bone, disc[::2] * .2 + (x + size * .1, y + size * .25), .24, "#FFF3D8"))
    return [layer.placed(at, **turn) for layer in layers]


def build():
    fur, second, dark = "#FFE6B8 fur", "#F4587E", "#8A3F7A"
    it = Figure(stand(hips=1.1, chest=1.95, neck=2.6, head=2.75, jaw=(2.85, .35), eyes=(3.4, .6),
                      arm=(.66, 2.2, .1), fore=(1.05, 1.85, .25), hand=(1.4, 1.75, .55), leg=(.34, .85, .05), shin=(.42, .5, .1), foot=(.44, .22, .1),
                      earL=(.35, 4.0, .2), wing1L=(.2, 2.3, -.7), wing2L=(.2, 1.9, -.7)), Style(weight=.7, beat=14, holds={"R": 4}))
    body = it.solid(fur, 2700)
    body.add("hips", ball((0, 1.2, 0), (.74, .78, .7)))
    body.add("chest", ball((0, 2.05, 0), (.68, .68, .6)), .3)
    body.add("head", ball((0, 3.35, .05), (.9, .76, .74)), .1)
    for number in range(11):                            # a collar of fur
        angle = (number + .5) / 11 * 2 * np.pi
        way = np.array((np.sin(angle), 0, np.cos(angle)))
        body.add("chest", limb(way * .4 + (0, 2.5, 0), way * .92 + (0, 2.0 - .12 * (number % 2), 0), .3, .04), .06)
    for start, tip in (((.6, 3.1, .2), (1.32, 2.85, .1)), ((.65, 3.35, .1), (1.36, 3.25, -.05)), ((.55, 3.7, 0), (1.08, 4.0, -.2)),
                       ((.4, 3.0, .45), (.75, 2.6, .5)), ((.12, 4.0, .1), (.14, 4.42, .2))):
        body.add("head", limb(start, tip, .26, .03), .08, both=True)
    for high in (.75, 1.15):
        body.paint("#E8B98A", box((0, high, 0), (2, .09, 2), .01))

    limbs = it.solid(dark, 900)
    it.flesh(limbs, .1, armL=(.2, .18), foreL=(.18, .17), legL=(.26, .24), shinL=(.24, .24))
    limbs.add("handL", ball((1.44, 1.74, .6), .27), .08)
    limbs.add("footL", ball((.46, .2, .24), (.27, .22, .42)), .1)

    it.eyes(.42, .36, fur, slant=18, white="#EAFFC8", iris="#C04AE0 glass")
    it.solid(second, 160).add("head", ball((0, 3.13, .84), (.15, .12, .12)))
    it.solid(MOUTH, 120).add("jaw", ball((0, 2.86, .68), (.22, .07, .1)))
    it.teeth("head", ((.17, 2.92, .72), (.18, 2.66, .8), .08))
    half = [(.07, 0), (.2, .3), (.15, .36), (.27, .62), (.2, .68), (.27, .95), (.17, 1.0), (.14, 1.25)]
    feather = half + [(0, 1.4)] + [(-x, y) for x, y in half[::-1]]
    it.add(plate("earL", feather, .12, dark, at=(.36, 3.95, .1), tip=16, nod=-6), both=True)

    upper = [(0, 0), (.7, .05), (1.3, .35), (1.72, .85), (1.92, 1.45), (1.88, 2.05), (1.6, 2.45), (1.2, 2.5), (.8, 2.2), (.45, 1.65), (.15, .9)]
    lower = [(0, .05), (.08, -.55), (.35, -1.1), (.78, -1.42), (1.22, -1.38), (1.52, -1.05), (1.58, -.6), (1.35, -.15), (.8, .08)]
    it.add(*wing("wing1L", (.14, 2.25, -.74), upper, [(1.15, 1.35, .45), (1.42, 2.12, .16), (.62, .72, .14)], turn=12, tip=-3), both=True)
    it.add(*wing("wing2L", (.14, 2.15, -.7), lower, [(.92, -.68, .36)], turn=12), both=True)
    it.add(souvenirs.lamp("handR").placed((-1.46, .25, .72), nod=4, tip=-5))
    return it
