"""All defenders: ARMY maps the name of each model to the function that builds it.

Most of them have two higher ranks, which can be told apart from afar. What is yellow in rank 1 is red in rank 2
and white in rank 3. Rank 2 also has a plume, and rank 3 a spike. content/Prefabs says which model fights in which
rank."""
from functools import partial

import numpy as np

from city.blocks import Blocks
from city.boss import admiral, colonel, general
from city.defenders import bomb_bot, carrier, helicopter, jeep, laser_drone
from city.machine import Machine
from city.palette import *
from city.soldiers import blade_dancer, grenadier, medic, shield_bearer, soldier
from city.tanks import heavy_tank, howitzer, light_tank, music_tank, rocket_truck, tank
from city.walkers import alarm_clock, boiler, nutcracker

ACCENTS = {2: "#EF4B3A", 3: "#FFF6E6"}


def plume():
    return Blocks().blob([(0, .1, 0, .09), (0, .24, -.05, .12), (0, .38, -.14, .11), (0, .46, -.26, .08)], ACCENTS[2], detail=1)


def spike():
    return Blocks().turned([(.14, -.04), (.16, .04), (.06, .1), (.05, .18), (0, .46)], YELLOW, sides=8)


def ranked(build, rank):
    """Builds a defender for rank 2 or 3: with that rank's colour, and a plume or spike on top."""
    it = build()
    crest = (plume, spike)[rank - 2]()
    machine = isinstance(it, Machine)
    parts = list(it.parts.items()) if machine else it.worn
    for _, part in parts:
        part.recoloured(YELLOW, ACCENTS[rank])
    bears = {"body", "turret", "head"} | ({"barrel"} if "turret" not in dict(parts) else set())
    top = max((part for bone, part in parts if bone in bears), key=lambda part: highest(part.pieces)[1])
    top.add(crest, highest(top.pieces), scale=.8 if machine else 1.7)
    return it


def highest(pieces):
    """Returns the point on top of the highest broad piece, so that thin ones, such as antennas, are
    ignored."""
    boxes = [piece.box() for piece in pieces]
    boxes = [box for box in boxes if (box[1] - box[0])[[0, 2]].min() > .2] or [(np.zeros(3), np.zeros(3))]
    low, high = max(boxes, key=lambda box: box[1][1])
    return (low[0] + high[0]) / 2, high[1] - .03, (low[2] + high[2]) / 2


ONCE = {"soldier": soldier, "grenadier": grenadier, "shield-bearer": shield_bearer, "jeep": jeep, "jeep-guns": partial(jeep, "guns"),
        "jeep-cannon": partial(jeep, "cannon"), "rocket-truck": rocket_truck,
        "colonel": colonel, "admiral": admiral, "general": general}
RANKED = {"bomb-bot": bomb_bot, "medic": medic, "blade-dancer": blade_dancer, "tank": tank, "light-tank": light_tank,
          "howitzer": howitzer, "helicopter": helicopter, "laser-drone": laser_drone, "alarm-clock": alarm_clock,
          "heavy-tank": heavy_tank, "carrier": carrier, "music-tank": music_tank, "boiler": boiler, "nutcracker": nutcracker}
ARMY = ONCE | RANKED | {f"{name}-{rank}": partial(ranked, build, rank) for name, build in RANKED.items() for rank in ACCENTS}
