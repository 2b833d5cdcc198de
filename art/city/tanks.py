"""Tanks, the howitzer and the rocket truck."""
import numpy as np

from city.defenders import antenna, axle, eyes, grin, headlight
from city.house import disc
from city.machine import Machine, wind_up_key
from city.palette import *
from city.prints import badge, number, screws
from city.vehicles import wheel


def tracks(machine, x=.74, long=2.5, wide=.44, high=.58):
    """Adds two tracks with their wheels and mudguards."""
    body = machine["body"]
    for side in (-1, 1):
        body.box((wide, high, long), RUBBER, (side * x, 0, 0), chamfer=.17)
        body.box((wide + .16, .09, long + .06), NAVY, (side * (x - .02), high + .02, 0), chamfer=.03, hide="-y")
        for z in np.linspace(-.42, .42, 7) * long:       # the studs of the tracks
            body.box((wide + .02, .05, .1), "#4A3F5C", (side * x, high - .025, z), chamfer=0, hide="-y")
        for z in (-.11 * long, .11 * long):
            body.slab(disc(.2, 8), CREAM, (side * (x + wide / 2), .27, z), thick=.08, turn=90)
        for bone in ("front", "rear"):
            machine[bone].slab(disc(.23, 8), CREAM, machine.joints[bone] + (side * (x + wide / 2), 0, 0), thick=.08, turn=90)
            machine[bone].slab(disc(.09, 6), STEEL, machine.joints[bone] + (side * (x + wide / 2 + .04), 0, 0), thick=.06, turn=90)


def tank():
    machine = Machine(body=(0, .4, 0), turret=(0, .86, -.1), barrel=(0, 1.06, .3), key=(0, .62, -1.22), front=(0, .3, .78),
                      rear=(0, .3, -.78))
    tracks(machine)
    body = machine["body"]
    body.box((1.1, .56, 2.34), NIGHT, (0, .22, 0), chamfer=.12, hide="-x +x").box((1.04, .14, 1.7), NAVY, (0, .74, -.08), chamfer=.06, top=.9, hide="-y")
    for x in (-.36, .36):
        headlight(body, (x, .56, 1.16), .11)
    body.box((.9, .1, .1), STEEL, (0, .3, 1.17), chamfer=.03, hide="-z").box((.62, .24, .3), WOOD, (0, .78, -.98), chamfer=.05, hide="-y")
    turret = machine["turret"]
    turret.turned([(.5, .86), (.72, .98), (.76, 1.1), (.7, 1.26), (.5, 1.4), (.24, 1.47), (0, 1.48)], NAVY, (0, 0, -.1),
                  sides=14)
    turret.repaint(YELLOW, (-.14, 1.1, -1), (.14, 2, 2))
    turret.turned([(.23, 1.42), (.23, 1.52), (.16, 1.58)], NIGHT, (-.12, 0, -.3), sides=8)
    eyes(turret, .31, (1.38, .36), .25, NIGHT, 62)   # eyes on both sides of the barrel, which looks like a nose
    antenna(turret, (-.5, 1.25, -.45), .8, 10)
    turret.add(badge(.17), (.42, 1.395, -.38), tilt=-78, turn=140)
    for x in (-1, 1):
        body.add(number("07", .4), (x * .74, .7, -.9), tilt=-90, turn=180)
        turret.add(number("07", .27), (x * .765, 1.12, -.1), turn=x * 90)
    barrel = machine["barrel"]
    barrel.turned([(.2, 0), (.2, .16), (.13, .2), (.12, .86), (.21, .9), (.23, 1.0), (.21, 1.16), (.12, 1.16), (.11, 1.04),
                   (0, 1.04)], STEEL, (0, 1.12, .42), sides=8, tilt=82)
    machine["key"].add(wind_up_key(.46), machine.joints["key"])
    return machine


def light_tank():
    """A light tank that looks like an open tin of sardines. The lid is rolled up, and its key still sticks in
    it."""
    machine = Machine(body=(0, .35, 0), turret=(0, .8, .1), barrel=(0, .86, .4), key=(0, .95, -.86), front=(0, .24, .5),
                      rear=(0, .24, -.5))
    tracks(machine, .58, 1.8, .3, .46)
    body = machine["body"]
    body.box((1.0, .5, 1.7), STEEL, (0, .3, 0), chamfer=.16).box((1.04, .2, 1.74), NAVY, (0, .42, 0), chamfer=.1)
    body.box((.82, .06, 1.5), NIGHT, (0, .76, 0), chamfer=.02)
    # The rolled-up lid of the sardine tin.
    body.turned([(.17, -.42), (.2, -.4), (.2, .4), (.17, .42)], STEEL, (0, .94, -.74), sides=10, lean=90)
    body.turned([(.09, -.43), (.09, .43)], NIGHT, (0, .94, -.74), sides=8, lean=90)
    body.box((.78, .03, .34), STEEL, (0, .79, -.6), chamfer=0)
    turret = machine["turret"]
    for x, high in ((-.3, .96), (0, 1.1), (.3, .94)):      # the tank's crew: three sardines
        turret.blob([(x, high, -.12, .17), (x, high - .2, -.14, .15), (x, high - .04, .05, .08)], ("#8FB9D0", "#A9D2E2")[x == 0], detail=2)
        turret.ring(.05, .025, "#F2765A", (x, high - .04, .13), sides=8, section=4)
        for eye in (-.09, .09):
            turret.turned([(.12, 0), (.09, .06)], CREAM, (x + eye, high + .12, .0), sides=8, tilt=72, turn=eye * 300, glow=.92)
            turret.turned([(.055, .06), (.04, .08)], "#1C1030", (x + eye * .9, high + .12, .01), sides=6, tilt=72, turn=eye * 300)
    turret.box((.7, .2, .24), YELLOW, (0, .78, .48), chamfer=.06)
    machine["barrel"].turned([(.08, 0), (.07, .72), (.12, .74), (.12, .9), (.05, .9), (0, .8)], STEEL, (0, .9, .6), sides=8, tilt=86)
    machine["key"].add(wind_up_key(.36), machine.joints["key"] + (0, 0, .04))
    headlight(body, (-.36, .5, .86)), headlight(body, (.36, .5, .86))
    return machine


def heavy_tank():
    """A tank with two storeys, two barrels, and teeth in front."""
    machine = Machine(body=(0, .5, 0), turret=(0, 1.0, -.2), barrel=(0, 1.3, .4), key=(0, .8, -1.5), front=(0, .3, 1.0),
                      rear=(0, .3, -1.0))
    tracks(machine, .9, 3.1, .56, .7)
    body = machine["body"]
    body.box((1.3, .7, 2.9), NIGHT, (0, .3, 0), chamfer=.16).box((1.24, .2, 2.1), NAVY, (0, .94, -.1), chamfer=.08, top=.9)
    body.box((2.3, .5, .16), YELLOW, (0, .16, 1.74), chamfer=.06, tilt=-10)
    for x in np.linspace(-.96, .96, 7):
        body.turned([(.13, 0), (0, .34)], CREAM, (x, .58, 1.66), sides=4, tilt=10)
    turret = machine["turret"]
    turret.turned([(.7, 1.08), (.9, 1.2), (.92, 1.4), (.8, 1.62), (.5, 1.74), (0, 1.76)], NAVY, (0, 0, -.25), sides=14)
    turret.turned([(.93, 1.26), (.93, 1.36)], YELLOW, (0, 0, -.25), sides=14)
    turret.turned([(.44, 1.7), (.46, 1.9), (.36, 2.06), (0, 2.1)], NAVY, (0, 0, -.4), sides=10)
    turret.box((.5, .08, .1), "#FFD070", (0, 1.86, .03), glow=0, chamfer=0)
    for x in (-.34, .34):
        machine["barrel"].turned([(.18, 0), (.18, .16), (.12, .2), (.11, 1.0), (.2, 1.04), (.22, 1.14), (.2, 1.3), (.11, 1.3), (0, 1.2)],
                                 STEEL, (x, 1.38, .5), sides=10, tilt=84)
        headlight(body, (x * 1.4, .72, 1.46), .12)
    machine["key"].add(wind_up_key(.56), machine.joints["key"])
    return machine


def howitzer():
    """A gun whose thick barrel points up, 40 degrees from vertical."""
    machine = Machine(body=(0, .5, 0), barrel=(0, .78, 0), key=(0, .62, -.66), front=(0, .52, 0))
    for x in (-1, 1):
        wheel = machine["front"].ring(.44, .09, RUBBER, (x * .64, .52, 0), sides=14, section=5, turn=90)
        for angle in range(0, 180, 45):
            wheel.box((.05, .8, .07), CREAM, (x * .64, .52 - .4 * np.cos(np.radians(angle)), -.4 * np.sin(np.radians(angle))),
                      chamfer=0, tilt=angle)
        wheel.turned([(.13, 0), (.11, .08)], YELLOW, (x * .66, .52, 0), sides=8, lean=-90 * x)
    body = machine["body"].turned([(.08, -.62), (.08, .62)], STEEL, (0, .52, 0), sides=8, lean=90)
    for x in (-.34, .34):
        body.box((.14, .14, 1.5), NIGHT, (x, .26, -.7), chamfer=.03, tilt=-10, turn=x * -20)
    body.box((1.1, .14, .26), NAVY, (0, .04, -1.38), chamfer=.04)
    barrel, way = machine["barrel"], np.array((0, np.cos(np.radians(40)), np.sin(np.radians(40))))
    barrel.turned([(.2, -.5), (.4, -.4), (.42, 0), (.36, 1.0), (.5, 1.06), (.54, 1.22), (.5, 1.42), (.37, 1.42), (.33, 1.1)], NAVY,
                  (0, .8, 0), sides=14, tilt=40)
    barrel.turned([(.34, 1.12), (0, 1.1)], "#1C1030", (0, .8, 0), sides=10, tilt=40)
    for along in (.05, .78):
        barrel.turned([(.43, along), (.42, along + .16)], YELLOW, (0, .8, 0), sides=14, tilt=40)
    for x in (-1, 1):       # two eyes: the end of the barrel looks like a face
        eye = way * 1.2 + (x * .25, 1.22, -.36)
        barrel.blob([(*eye, .25)], CREAM, detail=1, glow=.92)
        barrel.repaint(NAVY, eye - .3, eye + (.3, .3, -.04))      # seen from behind, white balls would be blind eyes
        barrel.turned([(.13, .2), (.08, .255), (0, .26)], "#1C1030", eye - (x * .03, 0, 0), sides=8, tilt=76)
        barrel.box((.5, .14, .42), NIGHT, eye + (0, .13, .02), chamfer=.05, lean=x * 16)
    machine["key"].add(wind_up_key(.72), machine.joints["key"])
    return machine


def music_tank():
    """A tank with a gramophone, which makes other defenders faster."""
    machine = Machine(body=(0, .4, 0), turret=(0, .9, 0), barrel=(0, 1.2, -.1), key=(0, .66, -1.1), front=(0, .3, .66),
                      rear=(0, .3, -.66))
    tracks(machine, .7, 2.2)
    body = machine["body"]
    body.box((1.1, .5, 2.1), NIGHT, (0, .26, 0), chamfer=.12).box((1.24, .34, 1.24), WOOD, (0, .72, 0), chamfer=.06)
    for x in (-.36, .36):
        headlight(body, (x, .56, 1.04), .11)
    turret = machine["turret"].turned([(.5, 1.06), (.5, 1.12), (.16, 1.125)], RUBBER, sides=14)     # the gramophone's record
    turret.turned([(.17, 1.1), (.17, 1.14), (0, 1.145)], RED, sides=10)
    horn = machine["barrel"].turned([(.05, 0), (.06, .7)], YELLOW, (0, 1.06, -.48), sides=8, tilt=8)
    horn.turned([(.07, 0), (.12, .3), (.22, .6), (.42, .86), (.72, 1.04), (.74, 1.08), (.42, .94), (.2, .66), (0, .4)], YELLOW,
                (0, 1.68, -.5), sides=12, tilt=72)
    machine["key"].add(wind_up_key(.44), machine.joints["key"])
    return machine


def rocket_truck():
    machine = Machine(body=(0, .4, 0), turret=(0, .85, -.55), barrel=(0, 1.0, -1.0), key=(0, .55, -1.62), front=(0, .3, 1.05),
                      rear=(0, .3, -1.0))
    axle(machine, "front", .52, .3, .24, machine.joints["front"])
    axle(machine, "rear", .52, .3, .24, machine.joints["rear"])
    body = machine["body"]
    body.add(wheel(.3, .24), (.52, .3, -.2)).add(wheel(.3, .24), (-.52, .3, -.2), turn=180)
    body.box((1.1, .18, 3.1), NIGHT, (0, .36, 0), chamfer=0).box((1.16, .42, 1.0), NAVY, (0, .5, 1.05), chamfer=.09)
    body.box((1.04, .4, .7), "#B8DCE8", (0, .9, .98), top=.88)
    body.box((1.0, .1, .8), NAVY, (0, 1.28, .95), chamfer=.04).box((.24, .07, .5), YELLOW, (0, 1.36, .95), chamfer=.02)
    eyes(body, .27, (1.08, 1.3), .25, NIGHT)
    body.box((1.2, .14, .13), STEEL, (0, .34, 1.58), chamfer=0)
    grin(body, (0, .5, 1.53), 4)
    for x in (-.48, .48):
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
