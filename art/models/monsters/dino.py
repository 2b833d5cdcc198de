"""The grumpy dino. It wears a traffic cone as a hat, and has skewered a road barrier with the spikes on its back."""
from models import souvenirs
from models.fields import ball, box, common, limb
from models.figure import MOUTH, Figure, stand
from models.moves import Style
from models.pieces import block, globe, join, lathe, plate


def barrier(bone):
    """A striped board with two warning lamps, which faces -z."""
    parts = [block(bone, (0, 0, 0), (.98, .2, .05), souvenirs.PAINT + " tin", .03)]
    parts += [plate(bone, [(-.2, -.17), (0, -.17), (.16, .17), (-.04, .17)], .13, souvenirs.RED + " tin", at=(x, 0, 0)) for x in (-.72, -.36, 0, .36, .72)]
    for x in (-.78, .78):
        parts += [block(bone, (x, .24, 0), (.1, .06, .08), souvenirs.DARK, .02), globe(bone, (x, .4, 0), .15, [(180, ("#FFB020", 0))], (0, 1, 0), 12)]
    return join(bone, *parts)


def build():
    skin, second, belly, spot = "#16A890 hide", "#FF5E45", "#FFDFA6", "#147C96"
    it = Figure(stand(hips=1.2, chest=1.95, neck=2.45, head=(2.65, .1), jaw=(2.75, .1), eyes=(3.74, .66),
                      arm=(.74, 2.2, .05), fore=(1.16, 1.95, .2), hand=(1.45, 1.75, .42), leg=(.52, 1.0, 0), shin=(.6, .55, .1), foot=(.62, .26, .15),
                      tail1=(1.0, -.6), tail2=(.65, -1.3), tail3=(.45, -1.9), earL=(0, 3.2, .35)), Style(weight=1.2, ears=10))
    body = it.solid(skin, 2700)
    body.add("hips", ball((0, 1.22, -.05), (.98, .82, .84)))
    body.add("chest", ball((0, 1.95, 0), (.8, .8, .7)), .4)
    body.add("neck", limb((0, 2.3, 0), (0, 2.8, .05), .66, .72), .3)
    it.flesh(body, legL=(.52, .46), armL=(.38, .32), foreL=(.32, .28), tail1=(.64, .44), tail2=(.44, .28))
    body.add("footL", ball((.64, .25, .24), (.5, .29, .6)))
    body.add("handL", ball((1.5, 1.72, .48), (.34, .3, .33)), .12)
    body.add("tail3", limb((0, .45, -1.9), (0, .6, -2.4), .28, .1), .15)
    body.add("head", ball((0, 3.45, .05), (1.0, .74, .78)), .25)
    body.add("head", box((0, 3.18, .76), (.9, .32, .6), .3), .3)
    body.add("head", ball((.36, 3.5, 1.2), .2), .18, both=True)
    front = ball((0, 1.5, 1.0), (.62, 1.02, .78))
    body.paint(belly, front)
    for high in (.95, 1.35, 1.75):
        body.paint("#F4BE7C", common(front, box((0, high, 1), (1, .06, 1), .01)))
    body.paint(MOUTH, box((0, 2.78, .72), (.74, .14, .56), .05))
    body.paint("#0E6E74", ball((.38, 3.58, 1.4), .1), fine=.05)
    for x, y, z, size in ((.6, 2.3, -.55, .22), (.8, 1.45, -.6, .26), (.62, 3.2, -.7, .24), (.42, .95, -1.2, .2), (.95, 3.65, -.25, .2)):
        body.paint(spot, ball((x, y, z), size))

    it.jaw(skin, (2.64, .66), (.98, .24, .74))
    it.teeth("jaw", ((.78, 2.78, 1.2), (.8, 3.36, 1.28), .18), ((.32, 2.78, 1.28), (.33, 3.1, 1.34), .11))
    it.eyes(.5, .41, skin, iris="#FF9A2E glass")
    it.claws("footL", (.64, .15, .72), (.66, .1, 1.08), .16, .24)
    it.claws("handL", (1.52, 1.62, .7), (1.6, 1.48, 1.02), .12, .17)
    for bone, y, z, high in (("head", 3.52, -.8, .6), ("neck", 2.95, -.66, .85), ("chest", 2.15, -.66, 1.0),
                             ("hips", 1.4, -.9, .9), ("tail1", .95, -1.35, .7), ("tail2", .68, -1.85, .5)):
        spike = [(high * .2, 0), (high * .26, high * .35), (0, high)]
        it.add(lathe(bone, spike, [second, "#FF9A3C"], 4, (0, y, z + .15), (0, .8, -1), squash=1.7))
    it.add(barrier("chest").placed((0, 1.98, -.98), nod=-14, tip=-11))
    it.add(souvenirs.cone("earL").placed((0, 4.12, -.1), nod=-8, tip=-7, size=1.02))
    return it
