"""The marks on the ground of boss fights: shapes that lie in a ring round the fighters. Each boss has its own, named by its id."""
from functools import partial

import numpy as np

from city import shapes
from city.blocks import Blocks
from city.shapes import paint
from city.solids import Piece

# The ring: half its width across the street, so that it lies between the houses, and half its length along the street.
ACROSS, ALONG = 3.85, 6.4
# The road ends so far from its middle, and the pavements beside it are higher. Heights are those of the marks.
ROAD, ON_ROAD, ON_PAVEMENT = 3.0, .035, .2
GLOW = 0        # the marks shine in their own colours: the streets of boss fights are dark


def round_(radius, at=(0, 0), corners=10, stretch=1.0):
    angles = np.arange(corners) * 2 * np.pi / corners
    return [(at[0] + np.cos(a) * radius, at[1] + np.sin(a) * radius * stretch) for a in angles]


def bar(wide, high, at=(0, 0), turn=0):
    a = np.radians(turn)
    return [(at[0] + x * np.cos(a) - y * np.sin(a), at[1] + x * np.sin(a) + y * np.cos(a))
            for x, y in ((-wide / 2, -high / 2), (wide / 2, -high / 2), (wide / 2, high / 2), (-wide / 2, high / 2))]


def spikes(count, inner, turn=90):
    """Returns a star with `count` points."""
    return [(np.cos(a) * r, np.sin(a) * r) for a, r in zip(np.radians(turn) + np.arange(2 * count) * np.pi / count, [1, inner] * count)]


def lens(at=(0, 0), turn=0, long=1.0, wide=.36):
    """Returns a leaf that begins at `at`."""
    a = np.radians(turn)
    line = [(t * long, wide * np.sin(np.pi * t) * side) for side, steps in ((-1, np.linspace(0, 1, 6)), (1, np.linspace(1, 0, 6)[1:-1])) for t in steps]
    return [(at[0] + x * np.cos(a) - y * np.sin(a), at[1] + x * np.sin(a) + y * np.cos(a)) for x, y in line]


# The shapes, about two units wide, with their upper end away from the fighters. Each is a list of polygons (x, y), counter-clockwise,
# with the number of their colour.
SHAPES = {
    "chevron": [([(-1, -.5), (0, .1), (0, .7), (-1, .1)], 0), ([(0, .1), (1, -.5), (1, .1), (0, .7)], 0)],
    "star": [(spikes(5, .45), 0)],
    "wave": [(round_(.5, (-.55, 0)), 0), (round_(.5, (.55, 0)), 0), (round_(.28, (-.55, .1)), 1), (round_(.28, (.55, .1)), 1)],
    "tyre": [(bar(.5, .9, (x, 0), 25), 0) for x in (-.7, 0, .7)],
    "hour": [(bar(.34, 1.5), 0)],
    "fist": [(round_(.62, (0, -.25)), 0)] + [(round_(.24, (x, .5), 8), 0) for x in (-.6, -.2, .2, .6)],
    "moon": [(round_(.8), 0), (round_(.62, (.34, .16)), 1)],
    "shell": [(round_(1, corners=6), 0), (round_(.66, corners=6), 1)],
    "claws": [([(x - .24, -.8), (x + .24, -.8), (x + .1, .9)], 0) for x in (-.7, 0, .7)],
    "trotter": [(lens((-.2, -.7), 100, 1.5, .42), 0), (lens((.2, -.7), 80, 1.5, .42), 0)],
    "flake": [(bar(.22, 2, turn=turn), 0) for turn in (0, 60, 120)] + [(round_(.36, corners=6), 0)],
    "leaves": [(lens((0, -.7), turn, 1.5), number % 2) for number, turn in enumerate((90, 40, 140))],
    "carrot": [([(0, -1), (.42, .3), (-.42, .3)], 0)] + [(lens((0, .3), turn, .75, .16), 1) for turn in (60, 90, 120)],
    "cog": [(spikes(8, .72), 0), (round_(.4), 1)],
    "drop": [(round_(.62, (0, -.25)), 0), ([(-.58, 0), (.58, 0), (0, 1)], 0), (round_(.2, (-.2, -.2), 8), 1)],
    "circles": [(round_(.8, corners=14), 0), (round_(.56, corners=14), 1), (round_(.26), 0)],
    "foot": [(round_(.55, (0, -.4)), 0)] + [(lens((0, -.2), turn, 1.2, .24), 0) for turn in (48, 90, 132)],
}
# Boss -> its shape, how many lie in the ring, their size, and their two colours.
MARKS = {
    "boss_mech_v1_s3_01": ("chevron", 12, 1, "#F2B83A", "#F2B83A"),
    "boss_mech_v2_s4_01": ("wave", 12, .94, "#5FC9D8", "#E8F4F2"),
    "boss_mech_v3_s5_01": ("star", 10, 1.1, "#F4C543", "#F4C543"),
    "boss_carrier": ("tyre", 14, 1, "#E9DCC8", "#E9DCC8"),
    "boss_alarm_clock": ("hour", 10, 1, "#F6EBD8", "#F6EBD8"),
    "gorilla": ("fist", 9, 1.1, "#E08A3C", "#E08A3C"),
    "moth": ("moon", 10, 1.1, "#F0C36A", "#5A4A86"),
    "tortoise": ("shell", 11, .94, "#E88A4A", "#6A4A52"),
    "dragon": ("claws", 10, 1, "#6FD07A", "#6FD07A"),
    "pig": ("trotter", 10, .94, "#E79AB4", "#E79AB4"),
    "yeti": ("flake", 9, 1.1, "#CFEAF6", "#CFEAF6"),
    "plant": ("leaves", 11, 1.1, "#7CCB62", "#E06A8C"),
    "rabbit": ("carrot", 11, 1.1, "#F0923E", "#7CC653"),
    "robodino": ("cog", 10, 1.1, "#62D8DC", "#3A5A72"),
    "blob": ("drop", 11, 1, "#6FB2F0", "#E4F2FC"),
    "alien": ("circles", 10, 1, "#A6E468", "#4A3A6E"),
    "dino": ("foot", 9, 1.1, "#F2A04A", "#F2A04A"),
}


def mark(shape, count, size, *colours):
    model = Blocks()
    # Equal steps along the ring, not equal angles: the shapes would lie closer together at its ends.
    angles = np.linspace(0, 2 * np.pi, 721)
    way = np.concatenate([[0], np.cumsum(np.hypot(np.diff(np.sin(angles) * ACROSS), np.diff(np.cos(angles) * ALONG)))])
    for angle in np.interp((np.arange(count) + .5) / count * way[-1], way, angles):
        x, z = np.sin(angle) * ACROSS, np.cos(angle) * ALONG
        out = np.arctan2(np.sin(angle) / ACROSS, np.cos(angle) / ALONG)
        high = ON_PAVEMENT if abs(x) + size > ROAD else ON_ROAD
        for layer, (outline, colour) in enumerate(SHAPES[shape]):
            u, v = np.array(outline).T * size
            places = np.stack([x + u * np.cos(out) + v * np.sin(out), np.full(len(u), high + .004 * layer), z - u * np.sin(out) + v * np.cos(out)], 1)
            middle = places.mean(0)
            model.put(Piece([shapes.flat([middle, b, a], paint(colours[colour], GLOW)) for a, b in zip(places, np.roll(places, -1, 0))]))
    return model


MODELS = {f"Marks/{boss}": partial(lambda row, path: mark(*row).save(path, ground=0, grid=0, made_of="board"), row) for boss, row in MARKS.items()}
