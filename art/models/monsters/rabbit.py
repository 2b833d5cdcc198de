"""The rabbit. It wears a road worker's vest, and carries a traffic bollard that looks like a carrot."""
from models import souvenirs
from models.fields import ball, box, common, limb, turned, without
from models.figure import MOUTH, TEETH, Figure, stand
from models.moves import Style
from models.pieces import block


def build():
    skin, second, belly = "#E8B03C plush", "#E8795A", "#FFF1C8"
    it = Figure(stand(hips=1.05, chest=1.75, neck=2.3, head=2.45, jaw=(2.5, .3), eyes=(3.2, .66),
                      arm=(.68, 1.98, .1), fore=(1.1, 1.7, .3), hand=(1.35, 1.6, .65), leg=(.5, .9, 0), shin=(.62, .55, .15), foot=(.62, .22, .05),
                      earL=(.36, 3.65, -.1)), Style(weight=.75, holds={"R": 3}))
    body = it.solid(skin, 2900)
    body.add("hips", ball((0, 1.15, 0), (.88, .78, .78)))
    body.add("chest", ball((0, 1.8, 0), (.74, .68, .62)), .35)
    body.add("head", ball((0, 3.0, .05), (.98, .78, .78)), .25)
    body.add("head", ball((.42, 2.72, .62), (.42, .34, .32)), .15, both=True)
    for start, tip in (((.75, 2.8, .2), (1.36, 2.62, .15)), ((.7, 3.0, .1), (1.3, 2.98, 0))):
        body.add("head", limb(start, tip, .24, .03), .08, both=True)
    it.flesh(body, legL=(.52, .42), armL=(.32, .28), foreL=(.28, .26))
    body.add("footL", ball((.66, .22, .4), (.42, .25, .8)))
    body.add("handL", ball((1.4, 1.58, .7), (.33, .32, .32)), .12)
    ear = (.36, 3.65, -.1)
    body.add("earL", turned(ball((.46, 4.4, -.15), (.31, .98, .17)), ear, tip=8), .12)
    body.paint(second, turned(ball((.46, 4.42, .02), (.2, .78, .12)), ear, tip=8))
    body.paint(second, ball((.66, .12, 1.1), (.5, .3, .2)))
    # The vest, with two stripes that reflect light.
    vest = without(box((0, 1.55, -.3), (.98, .62, 1.1), .3), ball((0, 1.35, .85), (.74, 1.2, .9)))
    body.paint("#1FA08C cloth", vest)
    for high in (1.3, 1.72):
        body.paint("#FFF3D8 cloth", common(vest, box((0, high, -.3), (1.2, .08, 1.2), .01)), fine=.1)
    body.paint(belly, ball((0, 1.35, .85), (.56, .8, .55)))
    body.paint(MOUTH, box((0, 2.46, .64), (.3, .1, .24), .05))

    it.solid(belly, 400).add("hips", ball((0, 1.2, -.88), .38))
    it.solid(second, 160).add("head", ball((0, 2.95, .94), (.18, .13, .13)))
    it.jaw(skin, (2.38, .58), (.36, .14, .32))
    it.add(block("head", (.13, 2.46, .92), (.115, .2, .05), TEETH, .035, nod=-6), both=True)
    it.eyes(.44, .38, skin, slant=20, iris="#4A90E8 glass")
    it.add(souvenirs.bollard("handR").placed((-1.5, .95, .95), nod=14, tip=10, size=1.05))
    return it
