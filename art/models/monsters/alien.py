"""The alien. It wears a satellite dish on its head, and flies with two fire extinguishers."""
import numpy as np

from models import souvenirs
from models.fields import ball, beyond, box, limb, without
from models.figure import MOUTH, Figure, stand
from models.moves import Style


def build():
    skin, second, belly = "#8FD8E8 porcelain", "#E04A9A", "#F2FFE2"
    it = Figure(stand(hips=1.15, chest=1.85, neck=2.3, head=2.45, jaw=(2.62, .3), eyes=(3.42, .78),
                      arm=(.5, 2.0, .05), fore=(.95, 1.75, .2), hand=(1.35, 1.85, .5), leg=(.4, .95, 0), shin=(.52, .55, .1), foot=(.56, .22, .1),
                      earL=(.62, 4.0, -.1)), Style(weight=.8))
    body = it.solid(skin, 2700)
    body.add("hips", ball((0, 1.2, 0), (.72, .62, .64)))
    body.add("chest", ball((0, 1.85, 0), (.54, .6, .5)), .3)
    body.add("head", ball((0, 3.35, -.05), (1.18, .92, .95)), .2)
    body.add("head", ball((0, 2.85, .2), (.8, .4, .62)), .3)
    it.flesh(body, legL=(.3, .24), shinL=(.24, .26), armL=(.2, .17), foreL=(.17, .17))
    body.add("earL", limb((.62, 4.0, -.1), (1.0, 4.6, -.2), .12, .07), .15)
    for number in range(8):                             # a skirt of short arms
        angle = (number + .5) / 8 * 2 * np.pi
        way = np.array((np.sin(angle), 0, np.cos(angle)))
        body.add("hips", limb(way * .55 + (0, 1.15, 0), way * 1.02 + (0, .66, 0), .22, .12), .1)
    body.paint(belly, ball((0, 1.5, .72), (.42, .62, .45)))
    body.paint(second, without(beyond((0, .82, 0), (0, -1, 0)), ball((0, .6, 0), (.86, 1.2, .86))))
    for x, y, z, size in ((0, 3.5, -1.0, .34), (.62, 3.75, -.7, .24), (.55, 3.05, -.8, .2),
                          (1.05, 3.35, -.45, .2), (.42, 4.12, .2, .16), (0, 1.75, -.5, .2)):
        body.paint(second, ball((x, y, z), size))
    body.paint(MOUTH, box((0, 2.62, .6), (.5, .12, .34), .05))
    it.jaw(skin, (2.48, .52), (.68, .15, .42))
    it.teeth("jaw", ((.48, 2.56, .82), (.5, 2.88, .9), .11), ((.17, 2.56, .86), (.17, 2.74, .92), .08))

    tips = it.solid(second, 800)
    tips.add("footL", ball((.58, .18, .22), (.32, .2, .42)))
    tips.add("earL", ball((1.04, 4.7, -.2), .19))
    tips.add("handL", ball((1.38, 1.88, .54), .22))
    for finger in ((1.62, 2.02, .62), (1.46, 2.2, .62), (1.24, 2.08, .72)):
        tips.add("handL", limb((1.38, 1.88, .54), finger, .12, .13), .05)

    it.eyes(0, .48, skin, look=(0, -.06, 1), slant=0, open_=14, iris="#E04A9A glass")
    it.eyes(.74, .28, skin, look=(-.2, -.06, 1), slant=24, open_=20, iris="#E04A9A glass")
    it.add(souvenirs.dish("head").placed((0, 4.14, -.18), nod=-10, tip=5, size=.98))
    it.add(souvenirs.extinguisher("chest").placed((.3, 1.3, -.66), nod=-4, tip=4, size=.92), both=True)
    return it
