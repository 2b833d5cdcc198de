"""Things that the monsters took from the city and wear. Each function returns one Piece around the
origin. Most of them stand on y = 0."""
import numpy as np

from models.pieces import block, faceted, globe, join, lathe, plate

ORANGE, PAINT, STEEL, DARK, RUBBER, YELLOW, RED = "#FF7A2E", "#FFF3D8", "#B9C3D6 metal", "#37507A tin", "#332B45 rubber", "#FFC233", "#E0473C"
LIGHT = ("#FFE9A0", .25)


def cone(bone="head"):
    """A traffic cone, 1.1 units high."""
    profile = [(.33, .1), (.27, .3), (.215, .5), (.16, .7), (.105, .9), (.06, 1.05), (0, 1.08)]
    return join(bone, block(bone, (0, .05, 0), (.43, .06, .43), ORANGE, .04),
                lathe(bone, profile, [ORANGE, PAINT, ORANGE, PAINT, ORANGE, ORANGE], 12))


def tyre(bone):
    """A lorry's tyre, lying flat. Two rings, turned against each other, make the tread."""
    outside = [(.42, -.17), (.6, -.17), (.68, -.1), (.68, .1), (.6, .17), (.42, .17)]
    hole = lathe(bone, [(.42, .17), (.42, -.17)], RUBBER, 10)
    ring = lathe(bone, outside, ["#4A4060", RUBBER, RUBBER, RUBBER, "#4A4060"], 10)
    return join(bone, hole, ring, ring.placed(turn=18, size=.995))


def spare_wheel(bone):
    """A lorry's spare wheel, lying flat. Its rim has a star."""
    chrome, turn = "#DCE4F0 tin", np.radians(np.arange(10) * 36)
    star = np.stack([np.sin(-turn), np.cos(turn)], 1) * np.where(np.arange(10) % 2, .13, .3)[:, None]
    rim = lathe(bone, [(.46, .02), (.46, .15), (.38, .17), (.34, .1), (0, .12)], [chrome, chrome, RED + " tin", RED + " tin"], 16)
    tread = [block(bone, (np.sin(angle) * .68, 0, np.cos(angle) * .68), (.09, .15, .05), "#4A4060 rubber", .02, turn=np.degrees(angle)) for angle in np.arange(12) * np.pi / 6]
    return join(bone, lathe(bone, [(.42, -.17), (.6, -.17), (.68, -.1), (.68, .1), (.6, .17), (.42, .17), (.42, 0)], RUBBER, 16), rim, *tread,
                plate(bone, star, .08, YELLOW + " tin", at=(0, .15, 0), nod=-90))


def extinguisher(bone):
    """A fire extinguisher, 1.3 units high."""
    body = [(0, 0), (.26, .02), (.3, .1), (.3, .42), (.305, .42), (.305, .62), (.3, .62), (.3, .8), (.2, .98), (.09, 1.02), (.09, 1.14), (0, 1.16)]
    red, paper = RED + " tin", PAINT + " tin"
    return join(bone, lathe(bone, body, [red, red, red, paper, paper, paper, red, red, red, DARK, DARK], 12),
                block(bone, (0, 1.18, -.1), (.06, .05, .2), DARK, .02))


def ice_cream(bone):
    """The sign of an ice-cream parlour, 2.2 units high: a cone with three scoops."""
    wafer = lathe(bone, [(0, 0), (.16, .22), (.3, .56), (.44, .92), (.5, .94), (.5, 1.04), (0, 1.06)], [["#E8A04C", "#C87A34"], ["#C87A34", "#E8A04C"], ["#E8A04C", "#C87A34"], "#FFC878", "#FFC878", "#FFC878"], 12)
    scoops = [globe(bone, at, size, [(180, colour)], (0, 1, 0), 14) for at, size, colour in
              (((-.24, 1.24, 0), .36, "#FF78A8"), ((.26, 1.26, 0), .34, "#7CE0B8"), ((0, 1.66, 0), .36, "#FFF0B8"), ((.06, 2.06, 0), .13, RED))]
    return join(bone, wafer, *scoops)


def lamp(bone):
    """A street lamp, 3.7 units long."""
    post = lathe(bone, [(0, 0), (.24, 0), (.24, .14), (.13, .34), (.075, .5), (.07, 2.75), (.14, 2.85), (.14, 2.93)], DARK, 6)
    glass = lathe(bone, [(.16, 2.93), (.27, 3.35)], LIGHT, 6)
    cap = lathe(bone, [(.27, 3.33), (.4, 3.36), (.34, 3.46), (.16, 3.6), (0, 3.68)], DARK, 6)
    return join(bone, post, glass, cap)


def roof(bone):
    """A dome of overlapping rows of roof tiles, with its hollow side down."""
    tiles, wood = ["#C9614B wood", "#D46E54 wood"], "#8E5266 wood"
    rows = [(1.44, 0), (1.3, .3), (1.08, .56), (.8, .77), (.48, .92), (.14, 1.0)]
    profile, colours = [(0, .06), (1.2, .06), (1.24, -.1), (1.4, -.1)], [wood, wood, "#FFF0D2", "#FFF0D2"]
    for (radius, high), (inner, above) in zip(rows, rows[1:]):
        # The lower edge of each row of tiles stands out a little over the row below.
        profile += [(radius, high), (inner - .09, above - .03)]
        colours += [tiles, "#7A3048"]
    return lathe(bone, profile + [(.14, 1.0), (0, 1.08)], colours + ["#FFF0D2"], 20, squash=1.12)


def chimney(bone):
    return join(bone, block(bone, (0, .35, 0), (.2, .42, .2), "#E98E74", .03), block(bone, (0, .82, 0), (.27, .08, .27), "#FFF0D2", .03),
                lathe(bone, [(.12, .88), (.14, 1.08), (.08, 1.08), (0, 1.0)], "#6D4A78", 8))


def dormer(bone):
    """A small lit window that stands out of a roof."""
    gable = plate(bone, [(-.3, .2), (.3, .2), (0, .5)], .5, "#FFF0D2", "#6D4A78")
    return join(bone, block(bone, (0, .05, 0), (.24, .2, .22), "#F0C878", .02), gable,
                block(bone, (0, .05, .2), (.15, .13, .05), ("#FFD070", .75), .01), block(bone, (0, .05, .24), (.015, .13, .03), "#FFF0D2", .005))


def car(bone, paint="#3F8FC8 tin"):
    """A car, 2 units long, facing along z."""
    parts = [block(bone, (0, .4, 0), (.46, .17, 1.0), paint, .08), block(bone, (0, .72, -.12), (.37, .2, .5), PAINT + " tin", .1),
             block(bone, (0, .7, -.12), (.385, .11, .38), "#6F86A8 glass", 0), block(bone, (0, .7, -.12), (.3, .11, .515), "#6F86A8 glass", 0),
             block(bone, (0, .3, 1.0), (.44, .07, .06), STEEL, .03), block(bone, (0, .3, -1.0), (.44, .07, .06), STEEL, .03)]
    for side in (-1, 1):
        parts.append(lathe(bone, [(0, 0), (.1, 0), (.1, .05), (0, .05)], LIGHT, 8, (side * .3, .45, .97), (0, 0, 1)))
        parts.append(block(bone, (side * .34, .45, -1.0), (.08, .05, .03), ("#FF4A3A", .9), 0))
        for z in (-.6, .6):
            wheel = [(0, 0), (.22, 0), (.22, .14), (.12, .16), (0, .16)]
            parts.append(lathe(bone, wheel, [RUBBER, RUBBER, RUBBER, PAINT], 10, (side * .38, .22, z), (side, 0, 0)))
    return join(bone, *parts)


def hydrant(bone, paint=YELLOW + " tin", cap="#E8F0F4 tin"):
    """A fire hydrant, 1.5 units high."""
    barrel = [(0, 0), (.34, 0), (.34, .12), (.25, .16), (.25, .95), (.33, .98), (.33, 1.08), (.26, 1.1), (.2, 1.3), (.08, 1.38), (.08, 1.5), (0, 1.5)]
    outlet = [(.15, .2), (.15, .4), (.19, .4), (.19, .5), (.07, .52), (0, .52)]
    return join(bone, lathe(bone, barrel, [paint, paint, paint, paint, cap, cap, cap, paint, paint, cap, cap], 8),
                *(lathe(bone, outlet, [paint, cap, cap, cap, cap], 6, (0, .7, 0), (side, 0, 0)) for side in (-1, 1)))


def dish(bone):
    """A satellite dish that faces up, with its receiver on three arms."""
    bowl = [(0, 0), (.45, .06), (.82, .24), (1.06, .5)]
    outside = lathe(bone, bowl + [(1.1, .56)], ["#D6DEEA"] * 3 + [PAINT], 14)
    inside = lathe(bone, [(1.1, .56), (1.02, .56), (.8, .3), (.45, .12), (0, .07)], [PAINT, "#F4F7FF", "#E04A9A", "#C9D6F0"], 14)
    parts = [outside, inside, globe(bone, (0, 1.05, 0), .13, [(180, ("#FF5A4A", 0))], sides=8)]
    for angle in (0, 2.1, 4.2):
        foot = np.array((np.sin(angle) * .8, .3, np.cos(angle) * .8))
        parts.append(lathe(bone, [(.03, 0), (.03, 1)], DARK, 4, foot, (0, 1.0, 0) - foot))
    return join(bone, *parts)


def tank(bone):
    """The lower half of a wooden water tank, open at the top and filled with earth like a flower pot."""
    wood, hoop, edge = ["#C87442 wood", "#B5623A wood"], STEEL, "#E09A5C wood"
    profile = [(0, 0), (1.0, 0), (1.03, .16), (1.07, .16), (1.08, .28), (1.05, .28), (1.1, .78), (1.14, .78),
               (1.15, .9), (1.12, .9), (1.14, 1.1), (1.0, 1.1), (.98, .95), (0, 1.0)]
    return lathe(bone, profile, [edge, wood, hoop, hoop, hoop, wood, hoop, hoop, hoop, wood, edge, edge, "#5A3A48"], 16)


def traffic_light(bone):
    """A traffic light, 1.16 units high, facing along z."""
    parts = [block(bone, (0, .58, 0), (.25, .58, .13), RUBBER, .06)]
    for high, colour in ((.94, "#FF4A3A"), (.58, "#FFC233"), (.22, "#3FD98A")):
        parts.append(globe(bone, (0, high, .09), .15, [(90, (colour, 0))], (0, 0, 1), 10))
        parts.append(lathe(bone, [(.19, 0), (.19, .16), (.17, .16), (.17, 0)], RUBBER, 8, (0, high, .1), (0, 0, 1)))
    return join(bone, *parts)


def awning(bone, inner, outer, drop, panels=16, colours=(RED + " cloth", PAINT + " cloth")):
    """A striped shop awning, laid around a neck: it falls by `drop` from the radius `inner` to `outer`, and
    has a scalloped hem."""
    polygons, paint = [], []
    for number in range(panels):
        def at(share, radius, high):
            angle = (number + share) / panels * 2 * np.pi
            return np.array((np.sin(angle) * radius, high, np.cos(angle) * radius))
        sheet = [at(0, inner, 0), at(0, outer, -drop), at(1, outer, -drop), at(1, inner, 0)]
        low = -drop - .2
        hem = [at(0, outer, -drop), at(.1, outer * 1.02, low), at(.5, outer * 1.03, low - .07), at(.9, outer * 1.02, low), at(1, outer, -drop)]
        for polygon in (sheet, hem):
            polygons += [polygon, [corner * (.97, 1, .97) for corner in polygon[::-1]]]
            paint += [colours[number % 2]] * 2
    return faceted(bone, polygons, paint)


def dustbin(bone):
    """A dustbin upside down, worn as a helmet: its rim is at the bottom."""
    staves, bright = [STEEL, "#94A0BC metal"], "#DCE4F0 tin"
    profile = [(.9, .1), (.94, 0), (1.02, 0), (1.04, .1), (.98, .13), (.94, .55), (.98, .57), (.97, .66), (.92, .68),
               (.86, 1.08), (.8, 1.14), (0, 1.1)]
    colours = [DARK, bright, bright, bright, staves, bright, bright, bright, staves, bright, "#A3AEC4"]
    handles = [block(bone, (side * 1.0, .36, 0), (.08, .05, .2), DARK, .03) for side in (-1, 1)]
    return join(bone, lathe(bone, profile, colours, 16), *handles)


def lid(bone):
    """The dustbin's lid, carried as a shield. It faces along z."""
    profile = [(0, 0), (.62, 0), (.66, .06), (.6, .12), (.3, .2), (.12, .2), (.12, .3), (0, .32)]
    return lathe(bone, profile, [DARK, STEEL, "#D6DEEA tin", RED + " tin", "#FFF3D8 tin", DARK, DARK], 12, direction=(0, 0, 1))


def bollard(bone):
    """A traffic bollard with leaves, which looks like a carrot. Its tip points down, and it is 2.2 units long."""
    body = lathe(bone, [(0, 0), (.1, .08), (.2, .5), (.235, .7), (.27, .95), (.3, 1.2), (.33, 1.45), (.3, 1.55), (0, 1.6)],
                 [ORANGE, ORANGE, PAINT, ORANGE, PAINT, ORANGE, "#E8622A", "#E8622A"], 10)
    leaves = [lathe(bone, [(0, 0), (.09, .25), (0, .62)], "#5FB24A", 4, (0, 1.55, 0), (np.sin(angle) * .55, 1, np.cos(angle) * .55))
              for angle in (0, 1.3, 2.5, 3.8, 5)]
    return join(bone, body, *leaves)


def key(bone):
    """A wind-up key. Its shaft points along y."""
    ring = [(.12, -.05), (.27, -.05), (.27, .05), (.12, .05), (.12, -.05)]
    return join(bone, lathe(bone, [(.07, 0), (.07, .5)], YELLOW, 6),
                *(lathe(bone, ring, YELLOW, 8, (side * .25, .66, 0), (0, 0, 1)) for side in (-1, 1)))
