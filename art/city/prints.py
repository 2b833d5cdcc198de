"""What is printed or screwed on toys: numbers, badges, straps, screws. Everything faces +z, and lies just above the
surface on which it is put."""
import numpy as np

from city.blocks import Blocks
from city.house import disc, star
from city.palette import *

# The strokes of each digit: t(op), m(iddle) and b(ottom) lie; the others stand on the left or right, in the upper or
# lower half.
STROKES = {"0": "t b lu ll ru rl", "1": "ru rl", "2": "t m b ru ll", "3": "t m b ru rl", "4": "m lu ru rl", "5": "t m b lu rl",
           "6": "t m b lu ll rl", "7": "t ru rl", "8": "t m b lu ll ru rl", "9": "t m b lu ru rl"}


def number(text, high=.3, colour=CREAM):
    """A number in stencil digits."""
    model, wide, thick = Blocks(), high * .6, high * .19
    for i, digit in enumerate(text):
        middle = (i - (len(text) - 1) / 2) * wide * 1.35
        for stroke in STROKES[digit].split():
            if len(stroke) == 1:
                model.plate((wide, thick), colour, (middle, {"t": .5, "m": 0, "b": -.5}[stroke] * (high - thick), 0), thick=0)
            else:
                x, y = (-1, 1)[stroke[0] == "r"], (-1, 1)[stroke[1] == "u"]
                model.plate((thick, high / 2), colour, (middle + x * (wide - thick) / 2, y * high / 4, 0), thick=0)
    return model


def badge(size, ground=CREAM, colour=RED):
    """A star in a circle."""
    lifted = lambda outline, z: [(x, y, z) for x, y in outline]
    model, points = Blocks().panel(lifted(disc(size, 12), 0), ground), lifted(star(size * .82), .008)
    for i in range(0, 10, 2):
        model.panel([(0, 0, .008), points[i - 1], points[i], points[i + 1]], colour)
    return model


def screws(places, size=.05, colour=STEEL):
    """Screws with a slot, at these places (x, y)."""
    model = Blocks()
    for number_, (x, y) in enumerate(places):
        model.turned([(size, 0), (size * .8, size * .4), (0, size * .4)], colour, (x, y, 0), sides=6, tilt=90)
        model.plate((size * 1.5, size * .4), RUBBER, (x, y, size * .42), thick=0, lean=37 * number_)
    return model


def straps(wide, high, colour=CREAM, buckle=YELLOW):
    """Two upright straps with buckles, `wide` apart."""
    model = Blocks()
    for x in (-wide / 2, wide / 2):
        model.plate((high * .14, high), colour, (x, 0, 0), thick=0).plate((high * .22, high * .16), buckle, (x, high * .1, 0), thick=.03)
    return model
