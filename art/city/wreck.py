"""Opens a finished house like a dolls' house, or leaves only ruins of it.

    broken = wreck(house, DAMAGED)      # a front corner is torn off, from the roof down
    ruin   = wreck(house, DESTROYED)    # a heap between the feet of the walls, and one corner of a room

The bodies of a house are solid blocks. First the rooms are cut out of them, then crooked boxes that open the rooms. Between a
room and the outside, walls are WALL units thick; this is seen where they are broken.
"""
import numpy as np

from city.blocks import Blocks
from city.shapes import box, paint
from city.solids import Piece, cut
from city.palette import *

DAMAGED, DESTROYED = "damaged", "destroyed"
WALL, SLAB = .14, .1
PAPERS = ("#7A62C9", "#3FA79B", "#F08A4B", "#E8709A", "#E9B93E", "#5C8FD6")
FLOORING = "#E3A468"


def wreck(house, harm, ground=PAVING):
    """`ground` is the colour of what the house stands on: ruins become nearly as light."""
    chance = np.random.default_rng(len(house.pieces))
    side = chance.choice([-1, 1])
    bodies = {number: (*house.pieces[number].box(), floors) for number, floors in house.bodies}
    if harm == DESTROYED:       # one storey that is higher than what stays of the walls, so that no ceiling stays
        bodies = {number: (low, high, (low[1], low[1] + 1.4)) for number, (low, high, _) in bodies.items()}
    openings = {number: torn_corner(*body, side, chance) if harm == DAMAGED else crushed(*body[:2], side, chance)
                for number, body in bodies.items()}
    holes = [hole for group in openings.values() for hole in group]
    broken = Blocks()
    for number, body in bodies.items():
        inside = rooms(*body, openings[number], chance)
        keep(broken, cut(house.pieces[number], inside + holes))
        if harm == DAMAGED:
            furnish(broken, *body, side, holes, chance)
        else:
            holes = holes + inside      # of a ledge, only the part on the outside of the walls stays
    low, high = house.pieces[house.bodies[0][0]].box()
    for group in grouped([piece for number, piece in enumerate(house.pieces) if number not in bodies]):
        if stands_on_roof(group, bodies.values()):
            if not lost(group, holes):
                broken.pieces += group
            elif harm == DAMAGED:
                fall(broken, group, (side * high[0] * .3, 0, high[2] + .9), chance)
        else:
            for piece in group:
                survive(broken, piece, holes)
    if harm == DAMAGED:
        rubble(broken, 14, (side * high[0] * .8, 0, high[2] + .35), (.55, 0, .25), .13, chance)
    else:
        for foot, top, _ in bodies.values():
            if foot[1] < .5:
                heap(broken, foot, top, side, (house.wall_colour, TRIM, chance.choice(PAPERS)), chance)
        rubble(broken, 5, (0, 0, high[2] + .3), (high[0], 0, .25), .12, chance, (house.wall_colour, TRIM))
        broken.dusty(ground)
    return broken


def keep(model, piece):
    if piece.faces:
        model.pieces.append(piece)


def grouped(pieces):
    """Returns pieces in groups: those that were added together, like the parts of a water tank, and each
    other piece alone."""
    groups = {}
    for number, piece in enumerate(pieces):
        groups.setdefault(-number - 1 if piece.group is None else piece.group, []).append(piece)
    return groups.values()


def bounds(pieces):
    boxes = np.array([piece.box() for piece in pieces])
    return boxes[:, 0].min(0), boxes[:, 1].max(0)


def stands_on_roof(group, bodies):
    low, high = bounds(group)
    return len(group) > 1 and (high - low)[[0, 2]].max() < 1.6 and any(-.05 < low[1] - top[1] < .4 for _, top, _ in bodies)


def lost(group, holes):
    low, high = bounds(group)
    foot = np.array([(low[0] + high[0]) / 2, low[1] + .05, (low[2] + high[2]) / 2])
    return any(depth(foot, hole) < .1 for hole in holes)


def fall(model, group, at, chance):
    """Lays things that stood on the roof into the street."""
    low, high = bounds(group)
    foot = -np.array([(low[0] + high[0]) / 2, low[1], (low[2] + high[2]) / 2])
    lying = [piece.moved(foot).moved(tilt=chance.uniform(50, 70), turn=chance.uniform(-40, 40)) for piece in group]
    model.pieces += [piece.moved((at[0], -bounds(lying)[0][1] - .05, at[2])) for piece in lying]


def hole(size, at, colour=TRIM, **move):
    """Returns a box that stands on `at` and cuts a hole into a house. `colour` is for the walls of the hole;
    its floor and ceiling look like boards."""
    piece = box(size, paint(colour), chamfer=0)
    for face in piece.faces:
        if abs(face[0, 4]) > .9:        # the surfaces that point up or down
            face[:, 6:] = paint(FLOORING)
    return piece.moved(at, **move)


def rooms(low, high, floors, openings, chance):
    """Returns the rooms to cut out: one for each floor that has an opening, each with a wallpaper of its
    own."""
    result, first = [], chance.integers(len(PAPERS))
    for number, (foot, head) in enumerate(zip(floors, floors[1:])):
        size = (high[0] - low[0] - 2 * WALL, head - foot - SLAB, high[2] - low[2] - 2 * WALL)
        room = hole(size, ((low[0] + high[0]) / 2, foot + SLAB / 2, (low[2] + high[2]) / 2),
                    PAPERS[(number + first) % len(PAPERS)])
        if any(o.box()[0][1] < head - SLAB and o.box()[1][1] > foot + SLAB for o in openings):
            result.append(room)
    return result


def torn_corner(low, high, floors, side, chance):
    """Returns tilted boxes that cut off a front corner of the house. The hole is larger on higher floors.
    Smaller boxes make its edges irregular."""
    wide, deep, count, result = high[0] - low[0], high[2] - low[2], len(floors) - 1, []
    for number in range(min(1, count - 1), count):
        foot, head = floors[number] + SLAB / 2 + .02, floors[number + 1] - SLAB / 2
        if count == 1:
            foot += .5          # in a house with a single storey, the lowest part of the walls stays
        if number == count - 1:
            head += 1.2         # also cut the roof, otherwise the camera above would not see the hole
        share = .30 + .32 * (number + 1) / count + chance.uniform(-.07, .07)
        edge = (low[0] + high[0]) / 2 + side * wide * (.5 - share)
        back = high[2] - deep * share * .8
        size = (wide * share + 1, head - foot, deep * share * .8 + 1)
        result.append(hole(size, (edge + side * size[0] / 2, foot, back + size[2] / 2), lean=chance.uniform(-4, 4)))
        for _ in range(2):
            bite, y = chance.uniform(.3, .5), chance.uniform(foot + .1, floors[number + 1] - .5)
            result.append(hole((bite, bite, .5), (edge, y, high[2] - .1), lean=chance.uniform(25, 65)))
    return result


def crushed(low, high, side, chance):
    """Returns boxes that cut away everything but the foot of the walls and one corner at the back, where the room
    of the ground floor can still be seen."""
    middle, wide, deep = (low[0] + high[0]) / 2, *(high - low)[[0, 2]]
    if low[1] > .5:
        return [hole((wide + 3, 20, 9), (middle, low[1] - .1, 0))]
    return [hole((wide + 3, 20, 9), (middle, low[1] + chance.uniform(.95, 1.15), 0), lean=side * chance.uniform(0, 4)),
            hole((wide * 2, 2, 9), (middle + side * wide * (.1 - 1), low[1] + .35, 0), lean=side * chance.uniform(7, 12)),
            hole((wide + 3, 2, deep * 2), (middle, low[1] + .3, low[2] + deep * 1.5), tilt=-chance.uniform(7, 12))]


def heap(model, low, high, side, colours, chance):
    """Fills the ruin of a house with parts of its walls, and puts furniture into the corner that still stands."""
    middle, wide, deep = (low + high) / 2, *(high - low)[[0, 2]]
    model.box((wide - .2, .16, deep - .2), FLOORING, (middle[0], .02, middle[2]), chamfer=0, hide="-y")
    places = ((-.29, .22), (.08, .26), (-.25, -.16), (.31, .1)) if wide > 1.4 else ((-.1, .2),)
    for number, (x, z) in enumerate(places):
        part = Blocks().box((wide * .38, deep * .34, .13), colours[number % 2], chamfer=.03, hide="-z")
        part.plate((wide * .15, deep * .18), PANE, (0, deep * .18, .07), thick=0)
        model.add(part, (middle[0] + side * x * wide, .2 + .05 * number, middle[2] + (z + .17) * deep), tilt=chance.uniform(-94, -70),
                  turn=chance.uniform(-35, 35), lean=chance.uniform(-6, 6))
    rubble(model, round(2 * wide), (middle[0], .3, middle[2] + .1), (wide * .36, .2, deep * .34), .2, chance, colours)
    model.add(chance.choice(FURNITURE)(), (middle[0] + side * wide * .24, .2, low[2] + WALL + .4), turn=chance.uniform(-25, 25),
              lean=chance.uniform(-9, 9), scale=1.3)


def survive(model, piece, holes):
    """Adds a piece of the house that is no wall, such as a ledge, without the parts that lie in the holes. Small
    pieces stay whole or disappear. Long ones are cut, and the cut looks like solid wood."""
    low, high = piece.box()
    if (high - low).max() > 1.1 and piece.solid is not None and len(piece.faces) > 5:
        keep(model, cut(piece, [Piece([np.hstack([f[:, :6], np.tile(paint(FLOORING), (len(f), 1))]) for f in hole.faces],
                                      hole.solid) for hole in holes]))
    elif not any(depth((low + high) / 2, hole) < .08 for hole in holes):
        model.pieces.append(piece)


def depth(point, hole):
    return (hole.solid[:, :3] @ point - hole.solid[:, 3]).max()


def furnish(model, low, high, floors, side, holes, chance):
    """Puts a few small pieces of furniture into the opened rooms, near the back wall."""
    for foot in floors[:-1]:
        for place in (.0, .33) if high[0] - low[0] > 1.6 else (.12,):
            x = (low[0] + high[0]) / 2 + side * (high[0] - low[0]) * place
            spot = np.array([x, foot + SLAB / 2, low[2] + WALL + .35])
            if any(depth(spot + (0, .4, .6), hole) < .2 for hole in holes):
                model.add(chance.choice(FURNITURE)(), spot, turn=chance.uniform(-12, 12))


def bed():
    return (Blocks().box((.75, .16, .4), "#5C8FD6", (0, .08, 0), chamfer=.03).box((.2, .1, .34), CREAM, (-.24, .22, 0),
                                                                                  chamfer=.03)
            .box((.06, .42, .42), WOOD, (-.38, 0, 0), chamfer=0, hide="-y"))


def wardrobe():
    return Blocks().box((.42, .62, .26), RED, hide="-y", chamfer=.03).box((.02, .5, .02), CREAM, (0, .06, .13), chamfer=0)


def table():
    return (Blocks().box((.5, .05, .34), WOOD, (0, .26, 0), chamfer=0).box((.08, .26, .08), WOOD, chamfer=0, hide="-y")
            .turned([(.03, .3), (.03, .44), (.1, .44), (.05, .58)], LAMP, glow=.25, sides=6))


def armchair():
    return Blocks().box((.42, .2, .36), TEAL, chamfer=.04, hide="-y").box((.42, .46, .12), TEAL, (0, 0, -.14), chamfer=.04,
                                                                          hide="-y")


def bath():
    return Blocks().box((.7, .3, .36), CREAM, chamfer=.06, hide="-y").box((.56, .02, .24), "#8FE0F0", (0, .3, 0), chamfer=0)


FURNITURE = np.array([bed, wardrobe, table, armchair, bath])


def rubble(model, count, middle, spread, size, chance, colours=(PEACH, BRICK, RUST, TRIM, DARKWOOD, WOOD)):
    """Adds a heap of rubble that is higher in the middle."""
    for _ in range(count):
        x, z = chance.uniform(-1, 1, 2)
        piece = size * chance.uniform(.5, 1.4)
        high = spread[1] * (1 - max(abs(x), abs(z))) * chance.uniform(.3, 1)
        colour = chance.choice(colours)
        model.box((piece * 1.5, piece * .7, piece), colour, np.array(middle) + (x * spread[0], high, z * spread[2]),
                  chamfer=0, turn=chance.uniform(0, 180), lean=chance.uniform(-25, 25))
    return model
