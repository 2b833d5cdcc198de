"""What the defenders drive and fly."""
import numpy as np

from city.blocks import Blocks
from city.house import star
from city.machine import FLYING, Machine, wind_up_key
from city.palette import *
from city.vehicles import wheel


def axle(machine, bone, x, radius, wide, at):
    machine[bone].add(wheel(radius, wide), at + np.array([x, 0, 0]))
    machine[bone].add(wheel(radius, wide), at - np.array([x, 0, 0]), turn=180)


def headlight(model, at, radius=.09):
    model.turned([(radius, 0), (radius, .04), (radius * .7, .07)], LAMP, at, glow=.25, sides=8, tilt=90)


def antenna(model, at, high=.7, lean=-8):
    model.turned([(.015, 0), (.012, high)], STEEL, at, sides=5, lean=lean)
    model.blob([(0, 0, 0, .05)], ORANGE, np.array(at) + (np.sin(np.radians(-lean)) * high, high, 0), glow=0, detail=0)


def jeep(weapon="gun"):
    """`weapon`: gun, guns or cannon."""
    machine = Machine(body=(0, .35, 0), turret=(0, .85, -.35), barrel=(0, 1.06, -.35), key=(0, .6, -.98), front=(0, .26, .66),
                      rear=(0, .26, -.62))
    axle(machine, "front", .44, .26, .2, machine.joints["front"])
    axle(machine, "rear", .44, .26, .2, machine.joints["rear"])
    body = machine["body"]
    body.box((.92, .2, 1.96), NIGHT, (0, .26, 0), chamfer=.05).box((.96, .24, .78), NAVY, (0, .42, .56), chamfer=.07)
    body.box((.1, .26, 1.1), NAVY, (.43, .42, -.42)).box((.1, .26, 1.1), NAVY, (-.43, .42, -.42))
    body.box((.96, .3, .12), NAVY, (0, .42, -.92))
    body.plate((.4, .46), YELLOW, (0, .66, .58), thick=.02, tilt=-90).box((1.0, .13, .12), STEEL, (0, .28, 1.0), chamfer=.03)
    body.box((.86, .36, .05), "#B8DCE8", (0, .64, .14), chamfer=.015, tilt=-14)
    body.box((.92, .05, .07), STEEL, (0, .98, .05), chamfer=.01)
    for x in (-.22, .22):
        body.box((.3, .12, .3), RUBBER, (x, .44, -.1), chamfer=.04)
        body.box((.3, .3, .08), RUBBER, (x, .46, -.26), chamfer=.03, tilt=-8)
        headlight(body, (x * 1.45, .52, .94))
    machine["turret"].turned([(.09, .42), (.06, .55), (.05, .98)], STEEL, (0, 0, -.55), sides=8)
    machine["turret"].box((.3, .2, .26), NIGHT, (0, .96, -.55))
    barrel = machine["barrel"]
    if weapon == "cannon":
        barrel.turned([(.15, -.2), (.19, 0), (.12, .1), (.1, .7), (.17, .74), (.17, .92), (.09, .92), (.08, .8), (0, .8)], STEEL,
                      (0, 1.14, -.45), sides=8, tilt=84)
    else:
        for x in (-.08, .08) if weapon == "gun" else (-.3, -.16, .16, .3):
            barrel.turned([(.045, 0), (.045, .62), (.07, .64), (.07, .76)], STEEL, (x, 1.08, -.45), sides=8, tilt=90)
        barrel.box((.14, .16, .2) if weapon == "gun" else (.8, .14, .2), YELLOW, (.22 if weapon == "gun" else 0, 1.0, -.5), chamfer=.03)
    machine["key"].add(wind_up_key(.3), machine.joints["key"])
    antenna(body, (-.4, .7, -.86), .6)
    return machine


def bomb_bot():
    """Loves everybody, and runs towards them with its fuse alight."""
    machine = Machine(body=(0, .5, 0), turret=(0, .98, 0), key=(0, .56, -.46), front=(0, .17, .26), rear=(0, .17, -.26))
    for bone in ("front", "rear"):
        axle(machine, bone, .36, .17, .16, machine.joints[bone])
    body = machine["body"].blob([(0, .58, 0, .48)], RUBBER, detail=2)
    body.turned([(.47, .5), (.49, .54), (.49, .62), (.47, .66)], YELLOW, sides=14).box((.66, .1, .7), NIGHT, (0, .12, 0))
    for x in (-.17, .17):
        body.turned([(.15, 0), (.13, .05)], CREAM, (x, .74, .38), sides=10, tilt=76, turn=x * 110, glow=.92)
        body.turned([(.07, .05), (.05, .08)], "#1C1030", (x * .85, .73, .39), sides=8, tilt=76, turn=x * 110)
    body.box((.2, .05, .06), CREAM, (0, .4, .46), chamfer=.01)
    fuse = machine["turret"].turned([(.16, .98), (.16, 1.12), (.1, 1.14)], STEEL, sides=8)
    for (x, y), (lean, long) in zip(((0, 1.1), (.02, 1.26), (.1, 1.4)), ((-4, .18), (-28, .18), (-56, .16))):
        fuse.turned([(.035, 0), (.035, long)], CREAM, (x, y, 0), sides=6, lean=lean)
    fuse.slab(star(.17, 7, .45), "#FF7A10", (.25, 1.5, 0), glow=0, thick=.06).slab(star(.17, 7, .45), "#FFD23A", (.25, 1.5, 0), glow=0,
                                                                             thick=.06, turn=90)
    machine["key"].add(wind_up_key(.32), machine.joints["key"])
    return machine


def carrier():
    """A lorry full of reinforcements, who would rather have stayed in their box."""
    machine = Machine(body=(0, .4, 0), turret=(0, .9, -.5), key=(0, .62, -1.68), front=(0, .3, 1.05), rear=(0, .3, -1.0))
    axle(machine, "front", .52, .3, .24, machine.joints["front"])
    axle(machine, "rear", .52, .3, .24, machine.joints["rear"])
    body = machine["body"]
    body.box((1.1, .18, 3.2), NIGHT, (0, .36, 0)).box((1.16, .5, .9), NAVY, (0, .5, 1.15), chamfer=.1)
    body.box((1.02, .42, .6), "#B8DCE8", (0, .96, 1.05), top=.86).box((.98, .1, .72), NAVY, (0, 1.36, 1.0), chamfer=.04)
    body.box((1.2, .14, .13), STEEL, (0, .36, 1.64))
    for x in (-.4, .4):
        headlight(body, (x, .72, 1.6), .1)
    for x in (-.58, .58):       # planks of the box they came in
        for y in (.56, .8):
            body.box((.07, .2, 2.1), WOOD, (x, y, -.5), chamfer=.02)
    body.box((1.2, .46, .08), WOOD, (0, .56, .56), chamfer=.02).box((1.2, .46, .08), WOOD, (0, .56, -1.56), chamfer=.02)
    crew = machine["turret"]
    for row, z in enumerate((-1.2, -.55, .1)):
        for x in (-.27, .27):
            high = .96 + .07 * ((row + (x > 0)) % 2)
            crew.blob([(x, high, z, .2)], SKIN, detail=1)
            crew.turned([(.27, 0), (.24, .04), (.22, .14), (.12, .24), (0, .27)], YELLOW, (x, high + .06, z), sides=8, smooth=True)
            for eye in (-.07, .07):
                crew.box((.05, .07, .02), "#1C1030", (x + eye, high - .03, z + .19), chamfer=0)
    machine["key"].add(wind_up_key(.42), machine.joints["key"])
    return machine


def drone():
    """One big eye and four rotors."""
    machine = Machine(FLYING, 2, body=(0, .45, 0), barrel=(0, .26, .1), key=(0, .5, -.34), rotor=(0, .62, 0))
    body = machine["body"]
    body.turned([(.14, .2), (.32, .3), (.37, .45), (.3, .6), (.12, .68), (0, .69)], NAVY, sides=12, smooth=True)
    body.turned([(.375, .42), (.375, .49)], YELLOW, sides=12)
    body.turned([(.23, 0), (.21, .07)], NIGHT, (0, .46, .28), sides=12, tilt=90)
    body.turned([(.17, .05), (.15, .1)], CREAM, (0, .46, .28), glow=.92, sides=12, tilt=90)
    body.turned([(.09, .1), (.07, .13)], RED, (.0, .46, .28), glow=0, sides=10, tilt=90)
    body.box((.44, .07, .1), NIGHT, (0, .62, .36), tilt=14, chamfer=.02)        # a stern lid
    for x in (-1, 1):
        for z in (-1, 1):
            body.box((.06, .06, .52), STEEL, (x * .34, .5, z * .34), turn=45 * x * z, chamfer=0)
            body.turned([(.06, .46), (.05, .64)], NIGHT, (x * .5, 0, z * .5), sides=6)
            machine["rotor"].box((.56, .02, .08), CREAM, (x * .5, .65, z * .5), turn=30 * x, chamfer=0)
            machine["rotor"].turned([(.05, .63), (0, .7)], YELLOW, (x * .5, 0, z * .5), sides=6)
    machine["barrel"].turned([(.05, 0), (.05, .4), (.07, .42), (.07, .5)], STEEL, (0, .22, .05), sides=6, tilt=90)
    machine["key"].add(wind_up_key(.24), machine.joints["key"])
    return machine


def laser_drone():
    """Has found out what a magnifying glass does in the sun."""
    machine = drone()
    machine.joints["barrel"] = np.array((0, .2, .2))
    barrel = machine.parts["barrel"] = Blocks()
    barrel.ring(.36, .06, YELLOW, (0, -.08, .34), sides=14, section=5, tilt=-30)
    barrel.turned([(.32, -.03), (.34, 0), (.2, .05), (0, .07)], "#FF6A4A", (0, -.08, .34), glow=0, sides=14, smooth=True, tilt=60)
    barrel.turned([(.06, 0), (.06, .34)], WOOD, (0, .2, .06), sides=6, tilt=110)
    for x in (-1, 1):       # batteries, of course not included
        machine["body"].turned([(.12, 0), (.12, .42), (.05, .43), (.05, .48)], NIGHT, (x * .34, .4, -.22), sides=8)
        machine["body"].turned([(.125, .3), (.125, .42)], YELLOW, (x * .34, .4, -.22), sides=8)
    return machine


def helicopter():
    machine = Machine(FLYING, 4, body=(0, .8, 0), barrel=(0, .5, .5), key=(0, 1.0, -1.95), rotor=(0, 1.58, 0),
                      tail=(.14, 1.15, -1.75))
    body = machine["body"]
    body.blob([(0, .85, .1, .6), (0, .85, -.35, .48), (0, .8, .5, .45)], NAVY, soft=.4, detail=2)
    body.repaint("#B8DCE8", (-.7, .86, .3), (.7, 1.28, 2)).repaint(NAVY, (-.05, .8, .3), (.05, 1.4, 2))
    body.turned([(.24, 0), (.1, 1.35)], NIGHT, (0, .95, -.55), sides=8, tilt=-90)
    body.slab([(-.2, -.1), (.25, -.1), (.42, .5), (.1, .5)], YELLOW, (0, 1.05, -1.72), thick=.08, turn=90)
    body.box((.7, .05, .24), NIGHT, (0, .95, -1.45)).box((.34, .14, .5), NIGHT, (0, 1.36, -.05))
    body.turned([(.06, 1.44), (.05, 1.62)], STEEL, sides=6)
    for x in (-.42, .42):
        body.box((.08, .07, 1.5), STEEL, (x, 0, .05), chamfer=.02)
        for z in (-.3, .4):
            body.box((.05, .42, .05), STEEL, (x * .9, .04, z), chamfer=0, lean=x * 30)
        body.box((.5, .07, .3), NIGHT, (x * 1.5, .78, 0))
        machine["barrel"].turned([(.15, 0), (.17, .1), (.17, .6), (.13, .62)], STEEL, (x * 2, .72, -.3), sides=8, tilt=90)
        machine["barrel"].turned([(.09, .6), (.05, .72), (0, .76)], RED, (x * 2, .72, -.3), sides=6, tilt=90)
    body.turned([(.62, .0), (.6, .06)], YELLOW, (0, .85, -.32), sides=12, tilt=-90, scale=.82)
    rotor = machine["rotor"].turned([(.12, 1.56), (.1, 1.66), (0, 1.7)], YELLOW, sides=8)
    for i in range(4):
        angle = np.radians(90 * i + 20)
        rotor.box((.2, .03, 1.5), CREAM if i % 2 else STEEL, (np.sin(angle) * .85, 1.6, np.cos(angle) * .85), chamfer=.01,
                  turn=90 * i + 20)
    machine["tail"].box((.03, .62, .1), CREAM, (.14, .84, -1.75), chamfer=0)
    machine["tail"].box((.03, .1, .62), CREAM, (.14, 1.1, -1.75), chamfer=0)
    machine["key"].add(wind_up_key(.3), (0, .98, -1.92))
    return machine
