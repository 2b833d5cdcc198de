"""Houses for the scenes behind menus, for evolutions and for pictures. art/districts makes those of the districts.
README.md shows how to add a house."""
from functools import partial

import numpy as np

from city.blocks import Blocks
from city.house import House, antenna, awning, balcony, bulbs, chimney, disc, door, gable, star, water_tank
from city.palette import *


def donut(far=False):
    house = House(PEACH, far, 1)
    house.body(2.7, 1.7, 2.1).ledge(0, .05, .1, DARKWOOD)
    pane = Blocks().frame((1.6, .84), TRIM).plate((1.48, .72), PANE, (0, 0, .012), .75, thick=0)
    house.hang(pane, "front", -.4, .72).hang(door(TEAL, (.46, .95)), "front", .92)
    house.windows("left right", 2, [.85], (.5, .6)).hang(awning(2.7), "front", 0, 1.5)
    house.ledge(1.7, .1, .16).roof_top(TEAL)
    ring = Blocks().ring(.46, .24, "#E8A85C", sides=14, section=7)
    ring.ring(.46, .25, PINK, (0, 0, .035), sides=14, section=7, squash=.95)
    for i, colour in enumerate([CREAM, YELLOW, TEAL, CREAM, RED, YELLOW, CREAM, TEAL]):
        angle = i * np.pi / 4 + .3
        ring.box((.04, .13, .04), colour, (np.cos(angle) * (.42 + i % 2 * .1), np.sin(angle) * (.42 + i % 2 * .1), .27),
                 chamfer=0, lean=i * 50)
    return house.box((.5, .1, .3), TRIM, (0, 1.85, 0)).add(ring, (0, 2.58, 0))


def garage(far=False):
    house = House(SAGE, far, 2)
    house.body(3, 1.8, 2.2).ledge(1.8, .08, .16, RED).roof_top(PLUM)
    gate = Blocks().frame((1.5, 1.3), TRIM, (0, .65, 0), rim=.1)
    for i in range(6):
        gate.plate((1.34, .19), STEEL, (0, .12 + i * .2, 0), thick=.05, bevel=.03)
    house.hang(gate, "front", -.55).hang(door(RED), "front", .95).windows("left right", 2, [1.0])
    house.hang(Blocks().plate((3.02, .2), YELLOW, thick=.03), "front", 0, 1.55)
    tyre = Blocks().ring(.42, .17, RUBBER, sides=12, section=6, squash=1.2).slab(disc(.3), CREAM, thick=.16)
    house.add(tyre, (-.7, 2.5, .3), turn=12).box((.3, .12, .3), RUBBER, (-.7, 1.9, .3))
    pump = Blocks().box((.34, .75, .26), RED, hide="-y").plate((.22, .2), CREAM, (0, .55, .13), .75)
    pump.turned([(.13, 0), (.13, .08)], CREAM, (0, .78, 0))
    return house.add(pump, (1.15, 0, 1.6))


def cottage(far=False):
    house = House(BRICK, far, 3)
    house.body(1.9, 1.95, 1.8, floors=2).ledge(.98, .04, .08).posts(2, TRIM, "front back", .1, .03)
    house.hang(door(TEAL), "front", -.45).windows("front", 2, [1.5]).windows("left right back", 2, [.55, 1.5])
    house.hang(house.window(), "front", .45, .55)
    house.add(gable(1.9, 1.8, 1.0, PLUM, BRICK), (0, 1.95, 0)).hang(house.window((.32, .32), False, 1), "front", 0, 2.35)
    return house.add(chimney(.8), (.55, 2.3, -.4))


def cinema(far=False):
    house = House(ROSE, far, 4)
    house.body(3, 2.9, 2.4, floors=2).ledge(2.9, .09, .16).roof_top(PLUM).windows("left right back", 2, [.8, 2.1])
    for x in (-.95, .95):
        house.hang(Blocks().frame((.62, .9), GOLD).plate((.5, .78), RED, (0, 0, .01), .5, thick=0), "front", x, .6)
    house.hang(door(RED, (.7, .95), glow=.75), "front")
    roof = Blocks().box((3.1, .42, .8), CREAM, (0, 0, .4), chamfer=.05, hide="-z").add(bulbs(3, 9), (0, .06, .8))
    roof.add(bulbs(3, 9), (0, .36, .8))
    roof.plate((2.2, .12), RED, (0, .21, .8), thick=.02)
    house.hang(roof, "front", 0, 1.2)
    fan = Blocks()
    for i in range(5):
        fan.plate((.3, 1.15 - abs(i - 2) * .22), (GOLD, TRIM)[i % 2], (i * .36 - .72, (1.15 - abs(i - 2) * .22) / 2, 0),
                  .5 if i % 2 else 1, thick=.1, bevel=.03)
    house.hang(fan, "front", 0, 1.68)
    corn = Blocks()
    for i in range(8):      # a striped tub that is wider at the top
        a, b = (np.radians(45 * i + d) for d in (-22.5, 22.5))
        corner = lambda angle, r, y: (np.sin(angle) * r, y, np.cos(angle) * r)
        corn.panel([corner(a, .42, 0), corner(b, .42, 0), corner(b, .6, .95), corner(a, .6, .95)], (RED, CREAM)[i % 2])
    corn.blob([(0, 1, 0, .4), (.3, 1.0, .2, .3), (-.32, 1.02, .16, .3), (.05, 1.0, -.34, .3), (.1, 1.25, .1, .3)], "#FFE39A",
              soft=.06)
    return house.add(corn, (0, 3.08, 0))


def warehouse(far=False):
    """A warehouse that looks like an opened cardboard box. Random things can stand on its roof and
    beside its door."""
    house, card, tape = House("#D99A5B", far, 5), "#E8B274", "#F3D9A4"
    house.body(3, 2.1, 2.6, chamfer=.03)
    gate = Blocks().frame((1.1, 1.35), TRIM, (0, .68, 0), rim=.09)
    for x in (-.24, .24):
        gate.plate((.46, 1.24), TEAL, (x, .64, 0), thick=.05)
        gate.plate((.09, 1.15), TRIM, (x, .64, .05), thick=.03, lean=16 if x > 0 else -16)
    house.hang(gate, "front").windows("left right", 3, [1.3], (.5, .5))
    for side in ("front", "back"):
        house.hang(Blocks().plate((.5, .62), tape, (0, 1.79, 0), thick=.03, bevel=0), side)
    for x in (-1.12, -.86):     # two arrows, as on boxes that must stand upright
        house.hang(Blocks().slab([(-.05, -.2), (.05, -.2), (.05, .02), (.12, .02), (0, .2), (-.12, .02), (-.05, .02)], RUST, thick=.05, bevel=0), "front", x, 1.66)
    label = Blocks().plate((.62, .46), CREAM, thick=.03, bevel=0)
    for y in (.1, -.02):
        label.plate((.42, .05), PLUM, (-.04, y, .03), thick=0)
    house.hang(label.plate((.14, .14), RED, (.2, -.13, .03), thick=0), "front", 1.02, 1.6)
    # The house looks like a cardboard box: these are its open flaps.
    for turn, wide, out, high, slant in ((0, 3, 1.3, 1.0, 52), (180, 3, 1.3, 1.0, 40), (90, 2.6, 1.5, .9, 34), (-90, 2.6, 1.5, .9, 58)):
        flap = Blocks().box((wide - .04, high, .07), card, chamfer=.02, tilt=slant)
        house.add(flap.box((.5, high * .5, .08), tape, (0, 0, 0), chamfer=0, tilt=slant) if turn % 180 == 0 else flap, (np.sin(np.radians(turn)) * out, 2.08, np.cos(np.radians(turn)) * out), turn=turn)
    house.box((2.9, .06, 2.5), "#9C6A44", (0, 2.08, 0), chamfer=0, hide="-y")
    for x, z, size in ((-.9, .6, .42), (.7, .7, .36), (-.1, .86, .3), (1.0, -.3, .4), (-1.05, -.4, .36), (.1, -.7, .42)):      # crumpled paper
        house.blob([(x, 2.2, z, size)], CREAM, detail=0)
    return house


def bank(far=False):
    house = House(CORN, far, 7)
    house.body(2.9, 2.75, 2.2, floors=2).ledge(0, .12, .22, TRIM).windows("left right back", 2, [1.0, 2.1])
    house.hang(door(TEAL, (.7, 1.2), step=False, glow=1), "front", 0, .2)
    house.windows("front", 2, [1.2], (.4, .9), False, margin=-.4)
    porch = Blocks().box((2.9, .14, .7), TRIM, (0, 0, .35), hide="-y -z").box((2.6, .12, .55), TRIM, (0, .14, .3), hide="-y -z")
    for x in (-1.15, -.5, .5, 1.15):
        porch.turned([(.17, .26), (.17, .34), (.12, .4), (.11, 2.2), (.17, 2.26), (.17, 2.36)], CREAM, (x, 0, .4), sides=8)
    porch.box((2.8, .26, .72), TRIM, (0, 2.36, .34), hide="-z")
    porch.slab([(-1.4, 0), (1.4, 0), (0, .72)], TRIM, (0, 2.62, .36), thick=.62, bevel=.05)
    porch.slab([(-1.0, 0), (1.0, 0), (0, .5)], TEAL, (0, 2.69, .66), thick=.08, bevel=.02)
    house.hang(porch).ledge(2.75, .08, .14).roof_top(TEAL)
    coin = Blocks().slab(disc(.55, 16), YELLOW, thick=.2, bevel=.05)
    coin.slab(disc(.42, 16), GOLD, (0, 0, .06), thick=.12, bevel=.02)
    coin.slab(star(.3), CREAM, (0, 0, .12), thick=.08, bevel=.02).slab(star(.3), CREAM, (0, 0, -.12), thick=.08, bevel=.02)
    return house.add(coin, (0, 3.85, .1)).box((.5, .5, .34), TRIM, (0, 2.9, .1))


def flats(far=False, wall=CORN, base=ROSE, seed=8, wide=2.6, floors=4, top=water_tank):
    house, high = House(wall, far, seed), .95 * floors + .05
    house.body(wide, high, 2.3, floors=floors)
    house.shop(base, .95, 2, "front left right") if not far else house.windows("front left right", 2, [.5], (.8, .6), False)
    rows = [1.45 + .95 * floor for floor in range(floors - 1)]
    house.ledge(.95, .07, .1).windows("front", round(wide / .87), rows).windows("left right", 2, rows)
    if not far:
        house.windows("back", 3, rows)
        for y in rows:
            house.hang(balcony(), "front", 0, y - .5)
    house.ledge(high, .11, .16).roof_top(PLUM)
    house.add(top(.9), (.1 + wide * .17, high + .15, -.3))
    return house.box((.45, .25, .35), ROSE, (-.6, high + .18, .3)).box((.35, .2, .5), TRIM, (-.75, high + .18, -.5))


def duck(scale=1.0):
    """A bathtub with a large rubber duck, for a roof."""
    model = Blocks().turned([(.6, 0), (.82, .2), (.88, .5), (.8, .5), (.7, .36)], CREAM, sides=14, scale=scale)
    model.turned([(.78, .4), (0, .42)], "#8FE0F0", sides=14, scale=scale)
    model.blob([(0, .62 * scale, -.05, .46 * scale), (0, .7 * scale, -.5 * scale, .16 * scale)], YELLOW, soft=.2, detail=1)
    model.blob([(0, 1.2 * scale, .14 * scale, .34 * scale)], YELLOW, detail=1).box((.26 * scale, .1 * scale, .26 * scale), ORANGE, (0, 1.08 * scale, .5 * scale), chamfer=.03)
    for x in (-.15, .15):
        model.blob([(x * scale, 1.3 * scale, .4 * scale, .07 * scale)], RUBBER, detail=0)
    return model


def teapot(scale=1.0):
    """A large teapot, for a roof."""
    body = [(.42, 0), (.7, .2), (.78, .5), (.64, .86), (.4, 1.0), (.42, 1.05), (.3, 1.16), (.1, 1.22), (.12, 1.32), (0, 1.4)]
    model = Blocks().turned(body, "#E8F0F4", sides=14, scale=scale).turned([(.8, .42), (.8, .58)], RED, sides=14, scale=scale)
    model.ring(.32, .08, "#E8F0F4", (-.86 * scale, .56 * scale, 0), sides=12, section=5, scale=scale)
    return model.turned([(.16, 0), (.12, .5), (.09, .8)], "#E8F0F4", (.6 * scale, .36 * scale, 0), sides=8, lean=-42, scale=scale)


def waterworks(far=False):
    house = House(BRICK, far, 9)
    house.body(2.4, 1.5, 2.2).ledge(1.5, .07, .14).ledge(0, .05, .14, DARKWOOD).hang(door(TEAL, (.5, .95)), "front", -.5)
    house.windows("front", 1, [.85], (.5, .5)).windows("left right back", 2, [.85])
    for x in (-.75, .75):
        for z in (-.65, .65):
            house.box((.13, 1.1, .13), TEAL, (x, 1.6, z), hide="-y")
    house.turned([(.5, 2.3), (1.05, 2.65), (1.12, 2.75), (1.12, 3.6), (1.18, 3.64), (1.18, 3.74), (.0, 4.25)], "#5FB6C9",
                 sides=12)
    house.turned([(1.14, 3.0), (1.14, 3.16)], CREAM, sides=12).turned([(1.14, 3.3), (1.14, 3.36)], CREAM, sides=12)
    house.turned([(.12, 0), (.12, 2.5)], STEEL, (.0, 0, 0), sides=8)
    pipe = Blocks().turned([(.13, 0), (.13, 1.25)], RED, sides=8).turned([(.19, .5), (.19, .62)], RED, sides=8)
    pipe.ring(.16, .035, YELLOW, (0, .9, .2), sides=8, section=4).box((.26, .26, .3), RED, (0, 1.2, -.1))
    drop = Blocks().blob([(0, 0, 0, .22), (0, .2, 0, .12), (0, .34, 0, .04)], "#8FE0F0", soft=.3)
    return house.hang(pipe, "front", .9, 0, .1).add(drop, (0, 4.35, 0), scale=1.2)


def hotel(far=False):
    house = House(ROSE, far, 10)
    house.body(2.5, 5.6, 2.3, floors=6)
    rows = [1.5, 2.42, 3.34, 4.26, 5.1]
    house.windows("front left right", 3 if not far else 2, rows, (.42, .58), sill=False)
    house.posts(4, TRIM, "front left right", .09, .04).ledge(.98, .07, .1)
    if not far:
        house.windows("back", 2, rows, sill=False).hang(door(PLUM, (.8, .8), glow=.75), "front").windows("left right", 2, [.5])
    canopy = Blocks().box((1.5, .12, .8), PLUM, (0, 0, .4), hide="-z").add(bulbs(1.4, 6), (0, .06, .8))
    for x in (-.65, .65):
        canopy.turned([(.04, -.95), (.04, 0)], GOLD, (x, 0, .7), sides=6)
    house.hang(canopy, "front", 0, .98).ledge(5.6, .12, .18).roof_top(TEAL)
    sign = Blocks().box((.1, 3, .55), PLUM, (0, 0, .38))
    for i, colour in enumerate([YELLOW, PINK, YELLOW, PINK]):
        for side in (-1, 1):
            sign.plate((.34, .5), colour, (side * .05, .42 + i * .7, .38), (.75, .5)[i % 2], thick=.03, turn=90 * side)
    house.hang(sign, "front", 1.05, 2)
    if far:
        return house.add(water_tank(), (.4, 5.75, 0))
    crown = Blocks().turned([(.62, 0), (.66, .28)], YELLOW, sides=10)
    for i in range(5):
        angle = i * 72
        x, z = np.sin(np.radians(angle)) * .62, np.cos(np.radians(angle)) * .62
        crown.slab([(-.3, 0), (.3, 0), (0, .5)], YELLOW, (x, .24, z), thick=.09, turn=angle)
        crown.blob([(0, 0, 0, .09)], RED, (x, .8, z), detail=1)
    return house.add(crown, (0, 5.8, 0))


def church(far=False):
    house = House(TRIM, far, 11)
    house.body(1.9, 1.7, 2.7, at=(0, 0, -.1)).windows("left right", 3, [.95], (.34, .8), False)
    house.add(gable(1.9, 2.7, 1.1, RUST, TRIM), (0, 1.7, -.1))
    house.body(1.15, 4.1, 1.15, floors=4, at=(0, 0, .85), colour=PEACH).ledge(0, .07, .2, BRICK).ledge(2.4, .07, .1)
    house.hang(door(PLUM, (.5, .95)), "front").hang(house.window((.3, .5), False, 1), "front", 0, 1.75)
    clock = Blocks().slab(disc(.4, 14), TRIM, thick=.12).slab(disc(.31, 14), CREAM, (0, 0, .05), glow=.75, thick=.06, bevel=.01)
    clock.box((.05, .24, .03), RUBBER, (0, 0, .09), chamfer=0).box((.04, .18, .03), RUBBER, (0, 0, .09), chamfer=0, lean=-110)
    for side in ("front", "left", "right"):
        house.hang(clock, side, 0, 3.05)
        house.hang(Blocks().plate((.5, .5), PLUM, thick=.01).plate((.56, .07), TRIM, (0, -.27, 0)), side, 0, 3.8)
    house.ledge(4.1, .1, .14)
    return house.turned([(.82, 4.22), (.78, 4.3), (0, 5.8)], TEAL, (0, 0, .85), sides=4).add(antenna(.35), (0, 5.7, .85))


def tower(far=False, wall=BRICK, seed=12, steps=((3, 0, 2.9, 3, 4), (2.4, 3.02, 2.3, 3, 3), (1.8, 5.44, 1.5, 2, 2)), globe=False):
    """A tower of several blocks. `steps` has for each block: its width, the height at which it begins, its own
    height, the number of floors, and the windows per floor on each side."""
    house = House(wall, far, seed)
    for wide, low, high, floors, columns in steps:
        house.body(wide, high, wide, floors, at=(0, low, 0))
        rows = [high / floors * (i + .5) + .02 for i in range(floors)]
        house.windows("front left right" + ("" if far else " back"), columns - far, rows, (.4, .6), sill=False)
        house.posts(columns + 1, PEACH, "front left right" if not far else "front", .1, .05).ledge(high, .1, .12)
    house.size, house.at = np.array([3, 2.9, 3.]), np.zeros(3)
    house.hang(door(TEAL, (.7, .85), glow=.75), "front")
    if globe:       # the newspaper building has a globe on its roof
        house.turned([(.5, 6.42), (.4, 6.6), (.12, 6.7), (.12, 7.0)], PLUM, sides=10)
        world = Blocks().blob([(0, 0, 0, .72)], "#4FA6E0", detail=2).ring(1.02, .09, YELLOW, sides=18, section=4, tilt=72, lean=14)
        for turn, tilt in ((20, 20), (150, -10), (260, 30)):
            world.slab([(-.3, -.2), (.1, -.34), (.34, 0), (.1, .3), (-.24, .24)], "#6DBB4A", (0, 0, 0), thick=1.46, bevel=.05, turn=turn, tilt=tilt)
        return house.add(world, (0, 7.5, 0))
    house.turned([(.8, 7.06), (.78, 7.2), (.66, 7.55), (.38, 7.85), (0, 8)], TEAL, sides=10)
    return house.add(antenna(.9), (0, 7.9, 0))


HOUSES = {
    **{f.__name__: f for f in (donut, garage, cottage, cinema, warehouse, bank, flats, waterworks, hotel, church, tower)},
    "flats-rose": partial(flats, wall=ROSE, base=PLUM, seed=31, wide=2.2, floors=5, top=duck),
    "flats-sage": partial(flats, wall=SAGE, base=RUST, seed=32, wide=3, floors=3, top=teapot),
    "tower-corn": partial(tower, wall=CORN, seed=33, steps=((2.9, 0, 3.9, 4, 3), (2.1, 4.02, 2.3, 3, 2)), globe=True),
}
