"""The defenders' machines. MACHINES names them all; soldiers and the boss stand in soldiers.py."""
import numpy as np

from city.house import disc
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


def jeep():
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
    for x in (-.08, .08):
        barrel.turned([(.045, 0), (.045, .62), (.07, .64), (.07, .76)], STEEL, (x, 1.08, -.45), sides=8, tilt=90)
    barrel.box((.14, .16, .2), YELLOW, (.22, 1.0, -.5), chamfer=.03)
    machine["key"].add(wind_up_key(.3), machine.joints["key"])
    antenna(body, (-.4, .7, -.86), .6)
    return machine


def tank():
    machine = Machine(body=(0, .4, 0), turret=(0, .86, -.1), barrel=(0, 1.06, .3), key=(0, .62, -1.22), front=(0, .3, .78),
                      rear=(0, .3, -.78))
    body = machine["body"]
    for x in (-1, 1):
        body.box((.44, .58, 2.5), RUBBER, (x * .74, 0, 0), chamfer=.17)
        body.box((.6, .09, 2.56), NAVY, (x * .72, .6, 0), chamfer=.03)
        for z in np.linspace(-1.05, 1.05, 8):       # the tracks' studs
            body.box((.46, .05, .1), "#4A3F5C", (x * .74, .555, z), chamfer=0)
        for z in (-.27, .27):
            body.slab(disc(.2, 8), CREAM, (x * .96, .27, z), thick=.08, turn=90)
        for bone in ("front", "rear"):
            machine[bone].slab(disc(.23, 8), CREAM, machine.joints[bone] + (x * .96, 0, 0), thick=.08, turn=90)
            machine[bone].slab(disc(.09, 6), STEEL, machine.joints[bone] + (x * 1.0, 0, 0), thick=.06, turn=90)
    body.box((1.1, .56, 2.34), NIGHT, (0, .22, 0), chamfer=.12).box((1.04, .14, 1.7), NAVY, (0, .74, -.08), chamfer=.06, top=.9)
    for x in (-.36, .36):
        headlight(body, (x, .56, 1.16), .11)
    body.box((.9, .1, .1), STEEL, (0, .3, 1.17), chamfer=.03).box((.62, .24, .3), WOOD, (0, .78, -.98), chamfer=.05)
    turret = machine["turret"]
    turret.turned([(.5, .86), (.72, .98), (.76, 1.1), (.7, 1.26), (.5, 1.4), (.24, 1.47), (0, 1.48)], NAVY, (0, 0, -.1),
                  sides=14, smooth=True)
    turret.repaint(YELLOW, (-.14, 1.1, -1), (.14, 2, 2))
    turret.turned([(.23, 1.42), (.23, 1.52), (.16, 1.58)], NIGHT, (-.12, 0, -.3), sides=8)
    antenna(turret, (-.5, 1.25, -.45), .8, 10)
    barrel = machine["barrel"]
    barrel.turned([(.2, 0), (.2, .16), (.13, .2), (.12, .86), (.21, .9), (.23, 1.0), (.21, 1.16), (.12, 1.16), (.11, 1.04),
                   (0, 1.04)], STEEL, (0, 1.12, .42), sides=10, tilt=82)
    machine["key"].add(wind_up_key(.46), machine.joints["key"])
    return machine


def rocket_truck():
    machine = Machine(body=(0, .4, 0), turret=(0, .85, -.55), barrel=(0, 1.0, -1.0), key=(0, .55, -1.62), front=(0, .3, 1.05),
                      rear=(0, .3, -1.0))
    axle(machine, "front", .52, .3, .24, machine.joints["front"])
    axle(machine, "rear", .52, .3, .24, machine.joints["rear"])
    body = machine["body"]
    body.add(wheel(.3, .24), (.52, .3, -.2)).add(wheel(.3, .24), (-.52, .3, -.2), turn=180)
    body.box((1.1, .18, 3.1), NIGHT, (0, .36, 0)).box((1.16, .42, 1.0), NAVY, (0, .5, 1.05), chamfer=.09)
    body.box((1.04, .4, .7), "#B8DCE8", (0, .9, .98), top=.88)
    body.box((1.0, .1, .8), NAVY, (0, 1.28, .95), chamfer=.04).box((.24, .07, .5), YELLOW, (0, 1.36, .95), chamfer=.02)
    body.box((1.2, .14, .13), STEEL, (0, .36, 1.58))
    for x in (-.4, .4):
        headlight(body, (x, .7, 1.53), .1)
    machine["turret"].turned([(.5, .54), (.46, .72), (.3, .8)], NIGHT, (0, 0, -.62), sides=10)
    rack = machine["barrel"]
    tilt = -32
    rack.box((1.12, .16, 1.7), NAVY, (0, .86, -.62), tilt=tilt)
    way, up = np.array([0, np.sin(np.radians(32)), np.cos(np.radians(32))]), np.array([0, np.cos(np.radians(32)),
                                                                                       -np.sin(np.radians(32))])
    for row in (0, 1):
        for x in (-.36, 0, .36):
            foot = np.array([x, .86, -.62]) + up * (.32 + row * .34) - way * .75
            rack.turned([(.165, 0), (.165, 1.45)], STEEL, foot, sides=8, tilt=90 + tilt)
            rack.turned([(.12, 1.42), (.12, 1.55), (.07, 1.72), (0, 1.78)], RED, foot, sides=8, tilt=90 + tilt)
    for along in (-.5, .45):
        rack.box((1.2, .76, .1), YELLOW, np.array([0, .86, -.62]) + up * .12 + way * along, tilt=tilt, chamfer=.03)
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


def gun_turret():
    """Stands behind sandbags and never gives up its corner."""
    machine = Machine(body=(0, .3, 0), turret=(0, .55, 0), barrel=(0, .92, .2), key=(0, .92, -.46))
    body = machine["body"]
    for i in range(9):
        angle = np.radians(40 * i + 20)
        body.box((.62, .26, .34), ("#E0B98A", "#D2A877")[i % 2], (np.sin(angle) * .82, 0, np.cos(angle) * .82), chamfer=.1,
                 turn=40 * i + 20)
        if i % 2:
            body.box((.56, .24, .32), "#DDB283", (np.sin(angle + .3) * .8, .22, np.cos(angle + .3) * .8), chamfer=.1,
                     turn=40 * i + 36)
    body.turned([(.5, 0), (.42, .42), (.34, .56)], NIGHT, sides=8)
    turret = machine["turret"].turned([(.34, .54), (.5, .66), (.52, .9), (.42, 1.14), (.2, 1.26), (0, 1.28)], NAVY, sides=12,
                                      smooth=True)
    turret.turned([(.53, .74), (.53, .82)], YELLOW, sides=12)
    turret.turned([(.16, 1.22), (.16, 1.32), (.08, 1.36)], RED, sides=8, glow=0)
    barrel = machine["barrel"].box((.7, .26, .24), NIGHT, (0, .8, .42))
    for x in (-.2, .2):
        barrel.turned([(.085, 0), (.075, .7), (.12, .72), (.12, .88), (.06, .88), (.05, .8), (0, .8)], STEEL, (x, .94, .5),
                      sides=8, tilt=84)
    machine["key"].add(wind_up_key(.34), machine.joints["key"])
    return machine


MACHINES = {"jeep": jeep, "tank": tank, "rocket-truck": rocket_truck, "drone": drone, "helicopter": helicopter,
            "gun-turret": gun_turret}
