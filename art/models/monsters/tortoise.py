"""The tortoise. Its shell is a tiled roof with a chimney and a lit window."""
from models import souvenirs
from models.fields import ball, box, limb
from models.figure import MOUTH, Figure, stand
from models.moves import Style
from models.pieces import block, gem, plate


def build():
    skin, belly, spot, brow = "#A9BF3F leather", "#F6E7A8", "#7E9A2E", "#FFF3D8"
    it = Figure(stand(hips=1.2, chest=1.95, neck=(2.5, .25), head=(3.0, .4), jaw=(3.12, .55), eyes=(3.86, 1.06),
                      arm=(.85, 2.15, .15), fore=(1.25, 1.8, .35), hand=(1.45, 1.5, .6), leg=(.55, .95, 0), shin=(.68, .55, .08), foot=(.7, .26, .1)),
                Style(weight=1.4))
    body = it.solid(skin, 2500)
    body.add("hips", ball((0, 1.25, 0), (1.02, .9, .82)))
    body.add("chest", ball((0, 2.0, 0), (.98, .8, .75)), .3)
    body.add("neck", limb((0, 2.4, .25), (0, 3.1, .5), .52, .5), .25)
    body.add("head", ball((0, 3.6, .6), (.86, .7, .78)), .2)
    body.add("head", ball((0, 3.42, 1.28), (.6, .36, .4)), .25)
    it.flesh(body, legL=(.5, .46), shinL=(.46, .44), armL=(.38, .34), foreL=(.34, .32))
    body.add("footL", ball((.72, .24, .24), (.48, .27, .52)))
    body.add("handL", ball((1.5, 1.42, .66), (.36, .34, .36)), .12)
    body.add("hips", limb((0, .8, -.6), (0, .45, -1.3), .3, .05), .2)
    body.paint(belly, ball((0, 1.6, 1.0), (.74, 1.05, .62)))
    for x, y, z, size in ((.5, 4.1, .2, .2), (.86, 3.6, .35, .17), (1.1, 2.2, .1, .18), (.9, .9, .45, .17)):
        body.paint(spot, ball((x, y, z), size))
    body.paint(spot, ball((.16, 3.62, 1.62), .08), fine=.05)
    body.paint(MOUTH, box((0, 3.08, 1.05), (.6, .12, .46), .05))

    it.jaw(skin, (2.98, .98), (.74, .17, .58))
    it.teeth("jaw", ((.56, 3.06, 1.36), (.57, 3.4, 1.42), .12))
    it.add(gem("head", (0, 3.36, 1.56), (0, 2.98, 1.78), .17))              # its beak
    it.claws("footL", (.72, .15, .66), (.74, .1, .96), .14, .24)
    it.claws("handL", (1.52, 1.34, .92), (1.56, 1.16, 1.16), .11, .17)
    it.eyes(.42, .35, skin, slant=14, open_=14, iris="#E0662E glass")
    brows = it.solid(brow, 500, grid=.05)
    brows.add("head", limb((.2, 4.1, 1.42), (.76, 4.3, 1.12), .12, .17))
    for tip in ((1.3, 4.42, .95), (1.12, 4.66, 1.05), (.82, 4.74, 1.2)):
        brows.add("head", limb((.7, 4.28, 1.15), tip, .17, .02), .06)

    it.add(block("chest", (-.62, 2.2, -1.5), (.2, .2, .03), "#3F78D8 tin", .02, turn=202, nod=14))      # the house's number
    for outline in ([(-.1, .08), (.1, .08), (.1, .14), (-.1, .14)], [(-.04, -.14), (.03, -.14), (.1, .1), (.03, .1)]):
        it.add(plate("chest", outline, .02, brow, at=(0, 0, .035)).placed((-.62, 2.2, -1.5), turn=202, nod=14))
    it.add(souvenirs.roof("chest").placed((0, 1.98, -.42), nod=-80, size=1.06),
           souvenirs.chimney("chest").placed((.5, 2.75, -1.0), tip=6, size=1.15),
           souvenirs.dormer("chest").placed((0, 2.12, -1.4), turn=180, size=1.3))
    return it
