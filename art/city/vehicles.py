"""Vehicles of the townspeople. They face +z, and VEHICLES names them all."""
from city.blocks import Blocks
from city.palette import *


def wheel(radius=.24, wide=.2, hub=CREAM):
    """A wheel that turns around x. Its hub faces +x."""
    model = Blocks().turned([(radius * .9, -wide / 2), (radius, -wide / 2 + .03), (radius, wide / 2 - .03),
                             (radius * .9, wide / 2)], RUBBER, sides=14, lean=-90)
    return model.turned([(radius * .55, wide / 2), (radius * .5, wide / 2 + .02)], hub, sides=12, lean=-90)


def wheels(model, places, radius=.24, wide=.2, x=.42, hub=CREAM):
    for z in places:
        model.add(wheel(radius, wide, hub), (x, radius, z)).add(wheel(radius, wide, hub), (-x, radius, z), turn=180)
    return model


def lights(model, x, y, front, back):
    for side in (-x, x):
        model.turned([(.09, 0), (.08, .05)], LAMP, (side, y, front), glow=.25, sides=8, tilt=90)
        model.plate((.16, .09), RED, (side, y, back), glow=.5, thick=.03, turn=180)
    return model


def car(colour=ORANGE, roof=CREAM, taxi=False, police=False):
    model = wheels(Blocks(), (-.6, .62))
    model.box((.98, .3, 2.0), colour, (0, .2, 0), chamfer=.08).box((.94, .14, 1.9), colour, (0, .46, 0), chamfer=.05, top=.94)
    model.box((.82, .34, 1.1), PANE, (0, .58, -.14), chamfer=.05, top=.8)
    model.box((.72, .07, .86), roof, (0, .9, -.14), chamfer=.03, top=.92)
    for x in (-1, 1):       # the posts that carry the roof
        for z, tilt in ((.4, -24), (-.14, 0), (-.68, 24)):
            model.box((.05, .36, .07), roof, (x * .385, .58, z), chamfer=0, tilt=tilt * .8, lean=x * 9)
    for z in (-1.02, 1.02):
        model.box((1.02, .1, .1), STEEL, (0, .22, z), chamfer=.03)
    lights(model, .36, .42, .99, -.99)
    if taxi:
        model.box((.36, .13, .16), RUBBER, (0, .97, -.14), chamfer=.02)
        model.plate((.28, .08), LAMP, (0, 1.035, -.06), .25, thick=.01)
        for i in range(8):
            model.plate((.11, .09), (RUBBER, CREAM)[i % 2], (.49, .4, i * .12 - .42), thick=.012, turn=90)
            model.plate((.11, .09), (RUBBER, CREAM)[i % 2], (-.49, .4, i * .12 - .42), thick=.012, turn=-90)
    if police:
        model.box((.24, .12, .14), RED, (.13, .97, -.14), glow=0, chamfer=.03)
        model.box((.24, .12, .14), "#4B8BFF", (-.13, .97, -.14), glow=0, chamfer=.03)
    return model


def lorry(colour=TEAL, load=CREAM):
    """A lorry with a striped box."""
    model = wheels(Blocks(), (-1.15, -.6, 1.1), .3, .24, .5)
    model.box((1.1, .16, 3.3), NIGHT, (0, .34, 0)).box((1.16, .95, .95), colour, (0, .42, 1.15), chamfer=.1)
    model.box((1.0, .42, .7), PANE, (0, .98, 1.2), top=.9)
    model.box((1.1, .1, .85), colour, (0, 1.38, 1.12), chamfer=.04).box((1.24, .14, .14), STEEL, (0, .3, 1.68))
    model.box((1.3, 1.35, 2.2), load, (0, .5, -.52), chamfer=.07)
    for x in (-1, 1):
        model.plate((2.1, .3), ORANGE, (x * .65, 1.2, -.52), thick=.02, turn=90 * x)
        model.plate((2.1, .12), ORANGE, (x * .65, .85, -.52), thick=.02, turn=90 * x)
    return lights(model, .4, .62, 1.62, -1.63)


def bus(colour=RED):
    model = wheels(Blocks(), (-1.2, 1.2), .3, .24, .5)
    model.box((1.24, .75, 3.9), colour, (0, .28, 0), chamfer=.09).box((1.16, .5, 3.76), PANE, (0, 1.0, 0), glow=.75, top=.96)
    model.box((1.22, .7, 3.84), colour, (0, 1.48, 0), chamfer=.08)
    for x in (-1, 1):
        for z in (-1.86, -1.1, -.37, .37, 1.1, 1.86):
            model.box((.05, .52, .12), CREAM, (x * .59, 1.0, z), chamfer=0)
        model.plate((3.4, .36), PANE, (x * .61, 1.85, 0), .75, thick=.02, turn=90 * x)
        model.plate((3.7, .08), CREAM, (x * .62, .95, 0), thick=.02, turn=90 * x)
    model.plate((.9, .36), PANE, (0, 1.85, 1.92), .75, thick=.02)
    return lights(model, .44, .5, 1.95, -1.95)


def icecream_van():
    model = wheels(Blocks(), (-.75, .8), .26, .2, .46)
    model.box((1.08, .5, 2.5), PINK, (0, .26, 0), chamfer=.08).box((1.06, .85, 1.6), CREAM, (0, .72, -.42), chamfer=.08)
    model.box((.92, .45, .65), PANE, (0, .74, .62), top=.8)
    model.box((.8, .08, .6), CREAM, (0, 1.18, .52), chamfer=.03)
    model.plate((.9, .46), PANE, (.53, 1.15, -.4), .75, thick=.02, turn=90)
    model.box((.3, .05, 1.0), RED, (.66, 1.42, -.4), chamfer=0, lean=-15)
    model.turned([(.03, 0), (.3, .5)], "#E8A85C", (0, 1.5, -.4), sides=8)
    model.blob([(0, 2.15, -.4, .32), (0, 2.42, -.4, .2)], PINK, soft=.1)
    return lights(model, .38, .5, 1.24, -1.24)


VEHICLES = {
    "car": car, "car-rose": lambda: car(ROSE, SAGE), "taxi": lambda: car(YELLOW, CREAM, taxi=True),
    "police-car": lambda: car(NAVY, CREAM, police=True), "lorry": lorry, "bus": bus, "icecream-van": icecream_van,
}
