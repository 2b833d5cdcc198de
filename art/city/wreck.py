"""Opens a finished house like a dolls' house, or leaves only ruins of it.

    broken = wreck(house, DAMAGED)      # a front corner is torn off, from the roof down
    ruin   = wreck(house, DESTROYED)    # only the foot of the walls is left, with rubble inside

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
    openings = {number: torn_corner(*body, side, chance) if harm == DAMAGED else crushed(*body[:2], chance)
                for number, body in bodies.items()}
    holes = [hole for group in openings.values() for hole in group]
    broken = Blocks()
    for number, body in bodies.items():
        keep(broken, cut(house.pieces[number], rooms(*body, openings[number], chance) + holes))
        if harm == DAMAGED:
            furnish(broken, *body, side, holes, chance)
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
                # The heap fills the walls nearly to their edge: a dark hole would draw the eye away from the fight.
                middle, wide, deep = (foot + top) / 2, *(top - foot)[[0, 2]]
                broken.box((wide - .2, .48, deep - .2), DARKWOOD, (middle[0], .02, middle[2]), chamfer=.24, hide="-y", top=.8)
                rubble(broken, round(5 * wide), (middle[0], .28, middle[2]), (wide * .34, .2, deep * .34), .26, chance)
        rubble(broken, 8, (0, 0, high[2] + .3), (high[0], 0, .25), .12, chance)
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


def crushed(low, high, chance):
    """Returns boxes that cut away everything but the foot of the walls, with a crooked edge."""
    foot, wide = (.3 if low[1] < .5 else low[1] - 1), high[0] - low[0]
    result = [hole((wide + 3, 20, 9), ((low[0] + high[0]) / 2, foot + .3, 0))]
    for i in (-1, 0, 1):
        size = (wide / 3 + (0 if i == 0 else 1), 1.5, 9)
        middle = (low[0] + high[0]) / 2 + i * (wide / 3 + .5)
        result.append(hole(size, (middle, foot + chance.uniform(0, .25), 0), lean=chance.uniform(5, 12) * chance.choice([-1, 1]),
                           tilt=chance.uniform(-5, 5)))
    return result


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


def rubble(model, count, middle, spread, size, chance):
    """Adds a heap of rubble that is higher in the middle."""
    for _ in range(count):
        x, z = chance.uniform(-1, 1, 2)
        piece = size * chance.uniform(.5, 1.4)
        high = spread[1] * (1 - max(abs(x), abs(z))) * chance.uniform(.3, 1)
        colour = chance.choice([PEACH, BRICK, RUST, TRIM, DARKWOOD, WOOD])
        model.box((piece * 1.5, piece * .7, piece), colour, np.array(middle) + (x * spread[0], high, z * spread[2]),
                  chamfer=0, turn=chance.uniform(0, 180), lean=chance.uniform(-25, 25))
    return model
