"""The pig, which believes that it is a knight. Its helmet is a dustbin, its shield the lid."""
import numpy as np

from models import souvenirs
from models.fields import ball, box, drum, limb, turned, without
from models.figure import MOUTH, Figure, stand
from models.moves import Style


def build():
    skin, second, belly = "#FF9E8F porcelain", "#8C4A5E", "#B8506A"
    it = Figure(stand(hips=1.2, chest=2.0, neck=2.55, head=2.75, jaw=(2.85, .3), eyes=(3.6, .72),
                      arm=(.92, 2.25, .1), fore=(1.35, 1.9, .3), hand=(1.5, 1.6, .6), leg=(.5, .9, 0), shin=(.58, .55, .05), foot=(.6, .25, .05),
                      earL=(.8, 3.7, 0)), Style(weight=1.3, holds={"L": 0}))
    body = it.solid(skin, 2700)
    body.add("hips", ball((0, 1.35, 0), (1.15, .95, 1.0)))
    body.add("chest", ball((0, 2.1, 0), (.96, .8, .78)), .4)
    body.add("head", ball((0, 3.35, .05), (1.0, .82, .8)), .25)
    body.add("head", ball((.5, 3.05, .5), (.42, .36, .36)), .2, both=True)
    it.flesh(body, legL=(.46, .4), armL=(.38, .32), foreL=(.32, .28))
    body.add("earL", limb((.85, 3.62, .05), (1.5, 3.5, .3), .27, .08), .1)
    # The belly is dark enough to keep its colour in every light of the city.
    body.paint(belly, ball((0, 1.5, 1.1), (.75, .85, .65)))
    body.paint(belly, ball((1.48, 1.7, .4), (.5, .42, .5)))
    for x, y, z, size in ((.9, 1.5, -.65, .32), (.4, 2.3, -.75, .24), (.55, .95, -.8, .2), (1.05, 2.05, -.3, .18)):
        body.paint("#E0736E", ball((x, y, z), size))
    # The straps of its armour cross on its back, below a buckle.
    for side in (-1, 1):
        strap = turned(box((0, 1.95, -.9), (.12, 1.3, .7), .02), (0, 1.95, -.9), tip=side * 38)
        body.paint("#4A2F5C leather", without(strap, ball((0, 3.4, 0), (1.3, .95, 1.2))), fine=.09)
    body.paint(MOUTH, box((0, 2.8, .72), (.55, .12, .3), .05))
    curl = it.solid(skin, 400, even=False, grid=.05)
    for number in range(7):
        start, end = (np.array((np.sin(turn) * .2, 1.45 + np.cos(turn) * .2, -.9 - turn * .08)) for turn in (number, number + 1))
        curl.add("hips", limb(start, end, .095), .02)

    snout = it.solid("#FF8478", 600, grid=.045)
    snout.add("head", drum((0, 3.2, 1.0), .38, .3, .1, wide=1.25))
    snout.paint(second, ball((.18, 3.22, 1.32), (.1, .17, .12)), fine=.06)
    it.jaw(skin, (2.7, .66), (.76, .18, .46))
    it.teeth("jaw", ((.58, 2.8, 1.0), (.66, 3.4, 1.14), .15))
    it.eyes(.44, .34, skin, slant=20, iris="#8A5A2E glass")

    hooves = it.solid(second, 900)
    hooves.add("footL", box((.6, .22, .1), (.42, .22, .46), .16))
    hooves.add("handL", ball((1.53, 1.52, .68), (.33, .32, .33)))
    hooves.carve(box((.6, .1, .62), (.05, .4, .3), .04), .06)
    it.add(souvenirs.dustbin("head").placed((0, 3.86, -.1), nod=-9, tip=5, size=.94),
           souvenirs.lid("handL").placed((1.56, 1.58, 1.0), turn=16, size=1.15),
           souvenirs.lid("chest").placed((0, 1.98, -.82), turn=180, nod=4, size=.62))
    return it
