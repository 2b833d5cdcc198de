"""The dragon. It holds a fire hydrant."""
import numpy as np

from models import souvenirs
from models.fields import ball, box, common, limb
from models.figure import MOUTH, Figure, stand
from models.moves import Style
from models.pieces import lathe, plate


def build():
    skin, second, dark = "#D9433F scales", "#FFC95C", "#8E2440"
    it = Figure(stand(hips=1.2, chest=1.95, neck=(2.5, .05), head=(2.9, .15), jaw=(2.75, .25), eyes=(3.9, .6),
                      arm=(.68, 2.1, .1), fore=(1.05, 1.8, .3), hand=(1.25, 1.6, .6), leg=(.5, 1.0, 0), shin=(.6, .55, .1), foot=(.62, .25, .12),
                      tail1=(.95, -.6), tail2=(.5, -1.3), tail3=(.4, -2.0), wing1L=(.25, 2.4, -.6)), Style(beat=16))
    body = it.solid(skin, 2500)
    body.add("hips", ball((0, 1.25, -.02), (.92, .85, .82)))
    body.add("chest", ball((0, 1.95, 0), (.76, .74, .66)), .35)
    body.add("neck", limb((0, 2.3, 0), (0, 3.1, .1), .56, .6), .3)
    it.flesh(body, legL=(.5, .44), shinL=(.44, .42), armL=(.32, .28), foreL=(.28, .26), tail1=(.6, .4), tail2=(.4, .24))
    body.add("footL", ball((.64, .24, .26), (.46, .27, .56)))
    body.add("handL", ball((1.28, 1.56, .66), (.3, .28, .3)), .12)
    body.add("tail3", limb((0, .4, -2.0), (0, .75, -2.5), .24, .14), .15)
    body.add("head", ball((0, 3.62, .05), (.9, .68, .74)), .25)
    body.add("head", box((0, 3.38, .95), (.66, .27, .68), .25), .3)
    body.add("head", ball((.34, 3.62, 1.5), .2), .15, both=True)
    front = ball((0, 1.5, .95), (.58, 1.08, .74))
    body.paint(second, front)
    for high in (.85, 1.25, 1.65, 2.05):                # stripes of scales across the belly
        body.paint("#E8963C", common(front, box((0, high, .9), (1, .07, 1), .01)))
    body.paint(dark, ball((.4, 3.68, 1.68), .1), fine=.05)
    body.paint(MOUTH, box((0, 3.08, 1.0), (.54, .1, .6), .05))
    body.paint(MOUTH, box((0, 2.85, .7), (.5, .22, .3), .05))

    it.jaw(skin, (2.45, .95), (.74, .19, .76))
    it.teeth("jaw", ((.58, 2.56, 1.52), (.6, 3.12, 1.66), .15), ((.58, 2.58, .85), (.6, 2.86, .87), .1))
    it.teeth("head", ((.46, 3.2, 1.52), (.47, 2.84, 1.58), .11), ((.2, 3.18, 1.58), (.2, 2.98, 1.62), .08))
    it.add(souvenirs.hydrant("jaw", "#3F8FC8", "#FFF3D8").placed((-.78, 2.84, 1.2), tip=90, nod=25, size=1.02))
    it.eyes(.44, .37, skin, iris="#FFC233 glass")
    it.teeth("head", ((.5, 4.12, -.2), (.78, 5.05, -.65), .2), ((.84, 3.6, -.15), (1.32, 3.85, -.5), .14), colour=second)
    it.claws("footL", (.64, .15, .72), (.66, .1, 1.04), .14, .22, second)
    it.claws("handL", (1.29, 1.48, .88), (1.31, 1.32, 1.16), .1, .15, second)
    for bone, y, z, high in (("head", 4.02, -.5, .5), ("neck", 3.2, -.55, .55), ("chest", 2.45, -.58, .6),
                             ("hips", 1.6, -.82, .6), ("tail1", 1.0, -1.1, .55), ("tail2", .68, -1.7, .45)):
        it.add(lathe(bone, [(high * .25, 0), (high * .3, high * .3), (0, high)], second, 4, (0, y, z + .1), (0, .8, -1), squash=1.5))
    it.add(plate("tail3", [(0, -.15), (.42, .2), (.16, .34), (0, .9), (-.16, .34), (-.42, .2)], .16, second, at=(0, .7, -2.42), nod=-40))

    # Each wing is a sail between fingers that all start at one wrist.
    wrist, tips, turn = (.85, 1.5), [(1.95, 1.75), (1.9, .55), (1.3, -.3), (.45, -.55)], dict(at=(.2, 2.2, -.62), turn=14, tip=-4)
    sail = [(0, -.2), tips[3], (.85, -.02), tips[2], (1.5, .3), tips[1], (1.75, 1.12), tips[0], wrist, (0, .45)]
    it.add(plate("wing1L", sail, .07, second + " cloth", "#E8963C cloth", **turn), both=True)
    patch = np.array([(1.0, .42), (1.42, .5), (1.36, .92), (.94, .86)])
    it.add(plate("wing1L", patch, .1, "#3F8FC8 cloth", **turn), both=True)
    for a, b in zip(patch, np.roll(patch, -1, 0)):      # the stitches of the patch
        for share in (.2, .5, .8):
            middle, way = a + (b - a) * share, np.array([a[1] - b[1], b[0] - a[0]]) / np.hypot(*(b - a))
            along = np.array([way[1], -way[0]]) * .025
            it.add(plate("wing1L", [middle - way * .07 - along, middle - way * .07 + along, middle + way * .07 + along, middle + way * .07 - along][::-1], .13, "#FFF3D8 cloth", **turn), both=True)
    for tip in [(0, .1)] + tips:
        way = np.append(np.subtract(tip, wrist), 0)
        it.add(lathe("wing1L", [(0, -.08), (.09, 0), (.03, np.linalg.norm(way) + .08)], skin, 5, (*wrist, 0), way).placed(**turn), both=True)
    return it
