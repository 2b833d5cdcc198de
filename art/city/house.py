"""Parts of houses, such as bodies with storeys, windows, awnings and roofs."""
import numpy as np

from city.blocks import Blocks
from city.palette import *

TURNS = {"front": 0, "right": 90, "back": 180, "left": 270}


class House(Blocks):
    """A house that stands on the ground around the origin and faces +z. `far` builds a simple form for the
    rows behind the first: flat windows, plain ledges, fewer triangles."""

    def __init__(self, wall, far=False, seed=1):
        super().__init__()
        self.wall_colour, self.far = wall, far
        self.chance = np.random.default_rng(seed)
        # For each call of body(): (index of the new block in `pieces`, heights of its floors). wreck.py cuts
        # holes into these blocks.
        self.bodies = []

    def body(self, width, height, depth, floors=1, at=(0, 0, 0), colour=None, chamfer=.06):
        """Adds a block of rooms with this number of floors. Windows, doors and ledges that are added
        afterwards belong to it."""
        self.size, self.at = np.array([width, height, depth]), np.array(at, float)
        self.bodies.append((len(self.pieces), np.linspace(at[1], at[1] + height, floors + 1)))
        return self.box((width, height, depth), colour or self.wall_colour, at, chamfer=0 if self.far else chamfer, hide="-y")

    def hang(self, model, side="front", x=0, y=0, out=0):
        """Puts a model that faces +z on a wall of the body that was added last. `x` counts from the wall's
        middle, `y` from the body's foot, `out` is the distance from the wall."""
        turn = TURNS[side]
        deep = self.size[2 if turn % 180 == 0 else 0] / 2 + out
        way = np.radians(turn)
        place = self.at + (np.cos(way) * x + np.sin(way) * deep, y, np.cos(way) * deep - np.sin(way) * x)
        return self.add(model, place, turn=turn)

    def windows(self, sides, columns, heights, size=(.46, .62), sill=True, lit=.3, margin=0):
        """Adds rows of windows. `heights` are those of the windows' middles; `lit` is the share of windows
        with light."""
        for side in sides.split():
            wide = self.size[0 if side in ("front", "back") else 2] - margin
            for y in heights:
                for x in (np.arange(columns) + .5) * wide / columns - wide / 2:
                    self.hang(self.window(size, sill, lit), side, x, y)
        return self

    def window(self, size=(.46, .62), sill=True, lit=.3):
        glow = self.chance.choice([.75, .5]) if self.chance.random() < lit else 1
        model = Blocks()
        if self.far:
            model.plate((size[0] + .12, size[1] + .12), TRIM, (0, 0, .02), thick=0)
            return model.plate(size, PANE, (0, 0, .045), glow, thick=0)
        model.frame((size[0] + .12, size[1] + .12), TRIM, rim=.07, thick=.06)
        model.plate(size, PANE, (0, 0, .012), glow, thick=0)
        if sill:
            model.plate((size[0] + .22, .09), TRIM, (0, -size[1] / 2 - .07, 0), thick=.12, bevel=.02)
        return model

    def ledge(self, y, out=.09, high=.14, colour=TRIM):
        """Adds a board around the body at height `y`. At the body's top it is the cornice."""
        size = (self.size[0] + 2 * out, high, self.size[2] + 2 * out)
        return self.box(size, colour, self.at + (0, y, 0), chamfer=0 if self.far else .04)

    def posts(self, count, colour, sides="front", wide=.1, thick=.06):
        """Adds `count` upright strips to each of these sides, evenly spaced from corner to corner."""
        for side in sides.split():
            reach = self.size[0 if side in ("front", "back") else 2] - wide
            for x in np.linspace(-reach / 2, reach / 2, count):
                self.hang(Blocks().plate((wide, self.size[1]), colour, (0, self.size[1] / 2, 0), thick=thick, bevel=.015), side,
                          x)
        return self

    def roof_top(self, colour=PLUM, inset=.16, high=.05):
        """Adds the coloured top of a flat roof, inside the cornice. The game's camera sees it from above."""
        top = self.at + (0, self.size[1] + (.14 if not self.far else .12), 0)
        return self.box((self.size[0] - inset, high, self.size[2] - inset), colour, top, chamfer=.02, hide="-y")

    def top(self):
        return self.at[1] + self.size[1] + .14

    def shop(self, colour, high=.95, panes=2, sides="front"):
        """Adds a ground floor in another colour with large shop windows."""
        for side in sides.split():
            wide = self.size[0 if side in ("front", "back") else 2]
            self.hang(Blocks().plate((wide + .06, high), colour, (0, high / 2, 0), thick=.05, bevel=.02), side)
            for x in (np.arange(panes) + .5) * (wide - .1) / panes - (wide - .1) / 2:
                pane = Blocks().frame(((wide - .2) / panes - .08, high * .66), TRIM, rim=.05, thick=.05)
                pane.plate(((wide - .2) / panes - .18, high * .66 - .1), PANE, (0, 0, .012), .75, thick=0)
                self.hang(pane, side, x, high * .5, out=.05)
        return self


def door(colour=TEAL, size=(.5, .85), step=True, glow=1.0):
    model = Blocks().frame((size[0] + .16, size[1] + .1), TRIM, (0, size[1] / 2 + .03, 0), rim=.08, thick=.08)
    model.plate(size, colour, (0, size[1] / 2, 0), glow, thick=.03)
    model.plate((size[0] * .6, size[1] * .3), PANE, (0, size[1] * .7, .03), .75, thick=.01)
    if step:
        model.box((size[0] + .3, .1, .3), KERB, (0, 0, .15), chamfer=.03, hide="-y -z")
    return model


def awning(width, colour=RED, stripes=7, deep=.55, drop=.28):
    """A sloping awning of striped cloth. Its origin is the upper edge, which hangs on the wall."""
    model, step = Blocks(), width / stripes
    length, slant = np.hypot(deep, drop), np.degrees(np.arctan2(drop, deep))
    for i in range(stripes):
        tone = (colour, CREAM)[i % 2] + " cloth"
        x = (i + .5) * step - width / 2
        model.box((step, .05, length), tone, (x, -drop / 2, deep / 2), chamfer=0, tilt=slant)
        model.turned([(step / 2, -.015), (step / 2, .015)], tone, (x, -drop, deep - .02), sides=8, tilt=90)
    return model


def gable(width, depth, high, roof=PLUM, wall=PEACH, over=.16):
    """A pitched roof with its gables. The ridge runs along z."""
    model, w = Blocks(), width / 2
    model.slab([(-w, 0), (w, 0), (0, high)], wall, thick=depth, bevel=.01)
    slant, length = np.degrees(np.arctan2(high, w)), np.hypot(high, w) + over
    way = np.array([w, -high]) / np.hypot(w, high)
    for side in (-1, 1):
        x, y = way * length / 2
        model.box((length, .11, depth + 2 * over), roof, (side * x, high + y, 0), lean=-side * slant, chamfer=.03)
    return model.box((.2, .12, depth + 2 * over + .04), roof, (0, high + .04, 0), chamfer=.05)


def water_tank(scale=1.0):
    model = Blocks()
    for x in (-.22, .22):
        for z in (-.22, .22):
            model.box((.07, .4, .07), DARKWOOD, (x, 0, z), chamfer=0, hide="-y")
    model.turned([(.36, .36), (.4, .4), (.38, .95)], WOOD)
    model.turned([(.46, .93), (.46, .98), (0, 1.28)], PLUM)
    return Blocks().add(model, scale=scale)


def chimney(high=.8, colour=RUST):
    model = Blocks().box((.3, high, .3), colour, chamfer=.03, hide="-y")
    return model.box((.38, .1, .38), TRIM, (0, high, 0), chamfer=.03)


def antenna(high=.9):
    return Blocks().turned([(.03, 0), (.02, high)], TRIM, sides=5).turned([(.0, high - .02), (.08, high + .06), (0, high + .14)],
                                                                          ORANGE, glow=0, sides=6)


def balcony(width=.8, colour=RUST):
    model = Blocks().box((width, .07, .3), TRIM, (0, 0, .15), chamfer=.02, hide="-z")
    return model.box((width, .24, .05), colour, (0, .07, .27), chamfer=.02)


def star(size, points=5, inner=.48):
    angles = np.arange(points * 2) * np.pi / points + np.pi / 2
    return [(np.cos(a) * size * r, np.sin(a) * size * r) for a, r in zip(angles, [1, inner] * points)]


def disc(size, sides=12):
    return [(np.cos(a) * size, np.sin(a) * size) for a in np.arange(sides) * 2 * np.pi / sides]


def bulbs(width, count):
    """A row of light bulbs for signs."""
    model = Blocks()
    for x in (np.arange(count) + .5) * width / count - width / 2:
        model.turned([(.05, 0), (.04, .04), (0, .06)], LAMP, (x, 0, 0), glow=.25, sides=6, tilt=90)
    return model
