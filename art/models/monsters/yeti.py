"""The yeti. It wears the awning of an ice-cream parlour as a scarf, and the sign on its back."""
from models import souvenirs
from models.fields import ball, box, limb
from models.figure import MOUTH, Figure, stand
from models.moves import Style


def build():
    fur, second, horn = "#DDEBFF fur", "#3B5B9A", "#FFE3B0"
    it = Figure(stand(hips=1.2, chest=2.1, neck=2.7, head=2.9, jaw=(3.0, .3), eyes=(3.66, .78),
                      arm=(1.0, 2.4, .05), fore=(1.45, 1.75, .2), hand=(1.5, 1.15, .45),
                      leg=(.52, .95, 0), shin=(.62, .55, .05), foot=(.64, .24, .08)), Style(weight=1.2))
    body = it.solid(fur, 2900)
    body.add("hips", ball((0, 1.3, 0), (1.02, .88, .88)))
    body.add("chest", ball((0, 2.15, 0), (1.04, .88, .82)), .4)
    body.add("head", ball((0, 3.5, .05), (.92, .9, .78)), .3)
    it.flesh(body, legL=(.5, .46), shinL=(.46, .44), armL=(.46, .4), foreL=(.4, .36))
    for bone, start, tip, thick in (("head", (.15, 4.2, .2), (.18, 4.85, .25), .24), ("head", (.45, 4.1, 0), (.62, 4.6, -.15), .24),
                                    ("head", (.7, 3.4, .1), (1.25, 3.15, .05), .28), ("head", (.6, 3.8, -.1), (1.12, 3.8, -.3), .28),
                                    ("head", (.3, 3.8, -.5), (.36, 3.95, -1.05), .26), ("head", (.35, 3.2, -.5), (.42, 2.95, -1.1), .3),
                                    ("chest", (.5, 2.3, -.6), (.62, 1.95, -1.25), .34), ("hips", (.45, 1.4, -.7), (.55, 1.0, -1.25), .34),
                                    ("armL", (1.3, 2.2, -.1), (1.92, 1.95, -.25), .3), ("foreL", (1.6, 1.55, .1), (2.05, 1.15, .05), .28),
                                    ("legL", (.85, .9, 0), (1.2, .55, -.05), .28), ("hips", (.4, .85, .5), (.5, .42, .78), .26)):
        body.add(bone, limb(start, tip, thick, .03), .1, both=True)
    # The belly is dark enough to keep its colour in every light of the city.
    body.paint("#6F93D0", ball((0, 1.6, 1.0), (.66, .8, .6)))
    body.paint("#6F93D0", ball((1.6, 1.45, .25), (.55, .5, .5)))

    face = it.solid(second, 900)
    face.add("head", ball((0, 3.5, .42), (.7, .58, .5)))
    face.add("head", ball((0, 3.3, .95), (.5, .28, .22)), .2)
    face.add("head", ball((0, 3.52, 1.1), (.2, .14, .14)), .08)
    face.paint("#22366E", ball((0, 3.55, 1.22), (.15, .1, .1)))
    face.paint(MOUTH, box((0, 3.0, .8), (.5, .1, .34), .05))
    it.jaw(second, (2.94, .78), (.72, .18, .42))
    it.teeth("jaw", ((.54, 3.03, 1.1), (.56, 3.5, 1.2), .14), ((.2, 3.03, 1.14), (.2, 3.25, 1.2), .09))
    it.eyes(.36, .34, fur, slant=20, iris="#5FC8FF glass")
    it.teeth("head", ((.62, 4.1, .1), (1.12, 4.72, .28), .19), colour=horn)

    hands, feet = it.solid(second, 700), it.solid(second, 600)
    hands.add("handL", ball((1.52, .98, .5), (.38, .36, .38)))
    feet.add("footL", ball((.68, .22, .25), (.5, .26, .58)))
    for side in (-.24, 0, .24):
        hands.add("handL", limb((1.52 + side, .85, .68), (1.52 + side * 1.2, .6, .82), .15, .13), .06)
        feet.add("footL", ball((.68 + side * 1.25, .17, .74), .18), .06)
    it.add(souvenirs.awning("chest", .62, 1.36, .42).placed((0, 2.98, .06), nod=6),
           souvenirs.ice_cream("chest").placed((.1, .95, -1.1), nod=-3, tip=-14, size=.86))
    return it
