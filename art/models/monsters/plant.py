"""The plant. It grows in a roof's water tank and walks on its roots."""
import numpy as np

from models import souvenirs
from models.fields import ball, box, limb, turned
from models.figure import Figure, stand
from models.moves import Style
from models.pieces import gem, plate


def build():
    skin, second, inside, leaf = "#5FB24A leaf", "#D93B5A", "#FF9AA8", "#3A8A4E"
    it = Figure(stand(hips=.95, chest=2.05, neck=2.55, head=(2.75, .05), jaw=(2.9, .1), eyes=(3.9, .55),
                      arm=(.5, 2.2, .05), fore=(1.1, 2.2, .15), hand=(1.5, 1.8, .4), leg=(.5, .75, 0), shin=(.55, .5, .05), foot=(.58, .22, .08)),
                Style(weight=1.1))
    body = it.solid(skin, 2050)
    body.add("spine", limb((0, 1.5, 0), (0, 2.1, 0), .62, .5))
    body.add("neck", limb((0, 2.1, 0), (0, 2.9, 0), .46, .4), .2)
    body.add("head", ball((0, 3.55, 0), (1.0, .7, .8)), .2)
    body.add("head", box((0, 3.32, .62), (.86, .26, .56), .25), .3)
    it.flesh(body, armL=(.2, .17), foreL=(.17, .14))
    for tip in ((1.75, 1.3, .75), (2.0, 1.62, .7), (1.35, 1.35, 1.0)):      # a hand shaped like a leaf with three tips
        body.add("handL", limb((1.5, 1.8, .4), tip, .24, .05), .12)
    for bone, y, z in (("head", 3.9, -.6), ("head", 3.4, -.75), ("neck", 2.6, -.35), ("chest", 2.0, -.5)):
        it.add(gem(bone, (0, y, z), (0, y + .15, z - .5), .15, second))          # thorns
    body.paint("#DDF2A0", ball((0, 1.9, .6), (.36, .75, .4)))
    body.paint(inside, box((0, 3.0, .62), (.74, .14, .52), .05))
    for x, y, z, size in ((.45, 4.15, -.2, .17), (.85, 3.75, -.2, .2), (.5, 3.15, -.6, .16), (.3, 2.3, -.35, .13)):
        body.paint(leaf, ball((x, y, z), size))

    body.paint(leaf, ball((.32, 3.6, 1.14), .09), fine=.05)

    it.jaw(skin, (2.78, .58), (.98, .2, .68), inside=inside, tongue=second)
    for number, side in enumerate((.14, .42, .7)):      # teeth like those of a Venus flytrap
        it.teeth("jaw", ((side, 2.9, 1.2 - .05 * number), (side * 1.06, 3.32 + .05 * number, 1.36 - .06 * number), .08))
    it.teeth("head", ((.28, 3.16, 1.12), (.29, 2.9, 1.2), .08), ((.58, 3.16, 1.08), (.6, 2.9, 1.15), .08))
    it.eyes(.46, .38, skin, slant=20, iris="#FFB52E glass")

    petals = it.solid(second, 1300)
    for angle in (0, 42, 84, 126):
        at = np.array((np.sin(np.radians(angle)) * 1.12, 3.55 + np.cos(np.radians(angle)) * 1.12, -.32))
        petals.add("head", turned(ball(at, (.44, .62, .13)), at, tip=angle), .06, both=angle > 0)
    petals.paint("#FF8C9C", ball((0, 3.55, -.1), (1.12, 1.12, .34)))
    leaves = it.solid(leaf, 700)
    for angle in (35, 100, 155):
        at = np.array((np.sin(np.radians(angle)) * .85, 1.78, np.cos(np.radians(angle)) * .85))
        leaves.add("spine", turned(ball(at, (.26, .09, .52)), at, nod=14, turn=angle), .03, both=True)
    roots = it.solid("#9A5A4A", 800)
    it.flesh(roots, legL=(.34, .3), shinL=(.3, .3))
    for side, far in ((-.28, .55), (0, .72), (.28, .55)):
        roots.add("footL", limb((.58, .22, .08), (.6 + side * 1.3, .12, far), .26, .12), .1)
    # The label on the water tank.
    it.add(plate("hips", [(-.34, -.22), (.34, -.22), (.34, .22), (-.34, .22)], .03, "#FFF3D8 wood", at=(0, 1.1, 1.1), nod=-4),
           plate("hips", [(0, -.16), (.12, -.1), (.13, .0), (0, .18), (-.13, .0), (-.12, -.1)], .05, "#2F8DF2 wood", at=(0, 1.1, 1.1), nod=-4))
    it.add(souvenirs.tank("hips").placed((0, .58, 0), size=.98))
    return it
