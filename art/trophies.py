"""The trophies that each monster has for itself, such as horns, wings or a castle. They change its outline from tier to tier, also
from behind, where the player sees it.

The function of a monster returns what it wears in tier 2, 3 or 4: the pieces for each bone, in the places that they have on the model
at rest. In tier 5 it wears the same as in tier 4, and a crown."""
from functools import partial

import numpy as np

from bites import save
from models import souvenirs
from models.figure import ROOT
from models.pieces import block, faceted, gem, globe, join, lathe, plate, upright
from models.souvenirs import DARK, PAINT, RED, STEEL, YELLOW

THING = "thing"


def both(*pieces):
    """Returns the pieces and their mirror images."""
    return [*pieces, *(piece.mirrored() for piece in pieces)]


def horn(path, radii, colours, sides=8):
    """Returns a bent horn along three points: it begins at the first one, bends towards the second, and ends at the third.
    `radii` are those of its rings from the root to the tip. It is darker at its root, like teeth."""
    start, bend, end = np.array(path, float)
    share = np.linspace(0, 1, len(radii))[:, None]
    points = start * (1 - share) ** 2 + 2 * bend * share * (1 - share) + end * share ** 2
    ways = 2 * (bend - start) * (1 - share) + 2 * (end - bend) * share
    frame, rings = upright(ways[0]), []
    angle = np.arange(sides) / sides * 2 * np.pi
    for point, way, radius in zip(points, ways, radii):
        up = way / np.linalg.norm(way)
        side = frame[:, 0] - up * (frame[:, 0] @ up)
        side /= np.linalg.norm(side)
        frame = np.stack([side, up, np.cross(side, up)], 1)
        rings.append(point + np.stack([np.sin(angle), 0 * angle, np.cos(angle)], 1) * radius @ frame.T)
    polygons, paint, normals = [], [], []
    for band, (low, high) in enumerate(zip(rings, rings[1:])):
        out = (low - points[band]) / radii[band]
        for i in range(sides):
            after = (i + 1) % sides
            tip = radii[band + 1] == 0
            polygons.append([low[i], low[after], high[i]] if tip else [low[i], low[after], high[after], high[i]])
            normals += [out[i], out[after], out[i]] if tip else [out[i], out[after], out[after], out[i]]
            paint.append(colours if isinstance(colours, str) else colours[band % len(colours)])
    piece = faceted(THING, polygons, paint)
    piece.normals = np.array(normals)
    return rooted(piece, start, end)


def rooted(piece, base, tip):
    """Darkens a horn, plate or spike towards its root."""
    root = 1 - np.linalg.norm(piece.points - base, axis=1) / np.linalg.norm(np.subtract(tip, base))
    piece.colours[:, :3] *= 1 - np.clip(root, 0, 1)[:, None] * ROOT
    return piece


def dino(tier):
    """Traffic cones on its shoulders, then a row of thick plates along its spine, then horns of bent cones, and more on its tail."""
    def fin(at, size, **turn):
        """Returns a thick plate with round edges. `at` is a place in the body, where it is rooted."""
        ball = globe(THING, (0, 0, 0), 1, [(180, "#BC5418")], (0, 1, 0))
        half, taper = np.array((.33, 1.2, .6)) * size, .42
        normals = (ball.points + (0, taper / 2, 0)) / half
        ball.normals = normals / np.linalg.norm(normals, axis=1, keepdims=True)
        ball.points = ball.points.clip((-1, -.4, -1)) * half * (1 - taper * ball.points[:, 1:2] * (1, 0, 1))
        return rooted(ball, (0, 0, 0), (0, half[1], 0)).placed(at, **turn)

    def cone(at, size, **turn):
        """Returns a traffic cone for each side, without its square foot: corners of the foot would stick out of the body."""
        piece = souvenirs.cone(THING)
        piece.triangles = piece.triangles[piece.points[piece.triangles, 1].max(1) > .12]
        return both(piece.placed(at, size=size, **turn))
    size, high, tip = {2: (1.05, 2.3, 50), 3: (1.4, 2.3, 50), 4: (1.5, 2.03, 84)}[tier]  # in tier 4, they stay below the horns
    worn = {"chest": cone((.46, high, -.12), size, tip=tip, nod=-16)}
    if tier > 2:
        large = {3: 1, 4: 1.2}[tier]
        worn["chest"].append(fin((0, 2.15, -.55), large, nod=-48, tip=7))
        worn["hips"] = [fin((0, 1.4, -.75), large, nod=-53, tip=-7)]
        worn["tail1"] = [fin((0, .9, -1.2), large * .78, nod=-53, tip=7)]
    if tier > 3:
        worn["head"] = both(horn([(.85, 3.3, -.25), (2.3, 3.0, -.35), (2.05, 4.55, -.2)], np.array([.4, .37, .33, .27, .2, .12, 0]),
                                 [souvenirs.ORANGE, PAINT], 12))
        worn["tail3"] = [*both(souvenirs.cone(THING).placed((.1, .55, -2.15), tip=66, nod=-24)), souvenirs.cone(THING).placed((0, .6, -2.25), nod=-62)]
    return worn


def gorilla(tier):
    """The exhaust pipes of lorries on its back: two, four, then six."""
    chrome, bright, shield = "#8F9CBC tin", "#DCE4F0 tin", YELLOW + " tin"

    def exhaust(high, **turn):
        pipe = [(.13, -.4), (.13, high * .25), (.23, high * .3), (.23, high * .66), (.14, high * .71), (.14, high), (.2, high + .16), (.13, high + .16), (0, high - .1)]
        return lathe(THING, pipe, [chrome, shield, shield, shield, chrome, bright, DARK, DARK], 8).placed(**turn)
    pipes = {2: [exhaust(1.5, at=(.6, 2.7, -.72), tip=32, nod=-16)],
             3: [exhaust(1.6, at=(.42, 2.8, -.78), tip=17, nod=-16), exhaust(1.6, at=(.8, 2.5, -.72), tip=48, nod=-12)],
             4: [exhaust(1.6, at=(.42, 2.75, -.78), tip=20, nod=-12), exhaust(1.4, at=(.75, 2.55, -.72), tip=48, nod=-12), exhaust(1.2, at=(.9, 2.1, -.72), tip=78, nod=-10)]}
    return {"chest": both(*pipes[tier])}


def moth(tier):
    """Long tails on its lower wings, then larger upper wings with points."""
    night, pink = "#4A2A66 cloth", "#F4587E cloth"

    def layered(at, outline, spots=(), **turn):
        """Returns a wing of flat layers. The smaller a layer is, the thicker it is."""
        outline = np.array(outline)
        middle = outline.mean(0)
        layers = [plate(THING, outline, .05, night), plate(THING, middle + (outline - middle) * .76, .07, pink)]
        angle = np.arange(8) / 8 * 2 * np.pi
        layers += [plate(THING, np.stack([np.cos(angle), np.sin(angle)], 1) * size + (x, y), .1, YELLOW + " cloth") for x, y, size in spots]
        return join(THING, *layers).placed(at, **turn)
    large = {2: 1, 3: 1.1, 4: 1.2}[tier]
    tail = np.array([(-.16, 0), (-.12, -.7), (-.34, -1.25), (-.2, -1.62), (.08, -1.72), (.32, -1.5), (.36, -1.15), (.16, -.7), (.16, 0)]) * large
    parts = [layered((1.22, 1.2, -.98), tail, [(0, -1.38 * large, .17 * large)], tip=-56, turn=12)]
    if tier > 2:
        reach = {3: .75, 4: 1.15}[tier]
        for x, y, angle, size in ((1.75, .95, -104, 1), (1.86, 1.75, -78, 1.1), (1.55, 2.25, -50, 1)):      # points along the edge of the wing
            point = np.array([(-.46, -.5), (.46, -.5), (.34, .3), (0, 1.15), (-.34, .3)]) * size * reach
            parts.append(layered((x, y, 0), point, [(0, .3 * reach, .15 * reach)], tip=-angle).placed((.14, 2.25, -.74), turn=12, tip=-3))
    return {"wing1L": parts, "wing1R": [part.mirrored() for part in parts]}


def tortoise(tier):
    """Its house grows into a castle."""
    wall, roof, stone = "#F0C878", "#6D4A78", PAINT

    def tower(at, high, wide=.34, **turn):
        profile = [(wide * .9, -.6), (wide, high), (wide * 1.25, high + .1), (wide * 1.25, high + .3), (wide * 1.05, high + .3)]
        parts = [lathe(THING, profile, [wall, stone, stone, stone], 8), lathe(THING, [(wide * 1.35, high + .28), (wide * .6, high + .9), (0, high + 1.5)], [roof, "#7E588C"], 8),
                 lathe(THING, [(0, high + 1.42), (.08, high + 1.5), (0, high + 1.62)], YELLOW, 5)]
        parts += [block(THING, (0, high * .55, -wide * .93), (.09, .16, .05), ("#FFD070", .75), 0)]
        return join(THING, *parts).placed(at, **turn)
    towers = [tower((1.12, 2.45, -.85), .5, tip=22, nod=-10)]
    if tier == 3:
        towers = both(tower((1.2, 2.35, -.85), .7, .38, tip=24, nod=-10))
    if tier == 4:
        towers = both(tower((1.2, 2.35, -.85), .95, .42, tip=24, nod=-10), tower((1.4, 1.55, -.75), .5, .32, tip=52, nod=-10))
    return {"chest": towers}


def dragon(tier):
    """Horns like a bull's, then larger wings with claws, then a mace at the end of its tail."""
    gold, dark, skin = "#FFC95C", "#E8963C", "#D9433F scales"
    large = {2: 1, 3: 1.15, 4: 1.3}[tier]
    horns = both(horn([(.55, 3.95, -.1), (.6 + 1.2 * large, 3.75, -.3), (.75 + 1.05 * large, 3.95 + 1.0 * large, -.2)],
                      np.array([.26, .25, .22, .17, .1, 0]) * large, [gold, dark]))
    worn = {"head": horns}
    if tier > 2:
        reach = {3: 1.2, 4: 1.42}[tier]
        tips = np.array([(1.95, 1.75), (1.9, .55), (1.3, -.3), (.45, -.55)]) * reach
        wrist = np.array((.85, 1.5)) * reach
        sail = [(0, -.2), tips[3], (.85 * reach, -.02), tips[2], (1.5 * reach, .3 * reach), tips[1], (1.75 * reach, 1.12 * reach), tips[0], wrist, (0, .45)]
        turn = dict(at=(.2, 2.15, -.7), turn=14, tip={3: -3, 4: 1}[tier])
        wing = [plate(THING, sail, .07, "#FFC95C cloth", "#E8963C cloth").placed(**turn)]
        for tip in [(0, .1), *tips]:
            way = np.append(np.subtract(tip, wrist), 0)
            wing.append(lathe(THING, [(0, -.08), (.1, 0), (.035, np.linalg.norm(way) + .08)], skin, 5, (*wrist, 0), way).placed(**turn))
        wing.append(gem(THING, (*wrist, 0), (*(wrist + (.1, .75)), 0), .15, gold).placed(**turn))
        worn |= {"wing1L": wing, "wing1R": [part.mirrored() for part in wing]}
    if tier > 3:
        worn["tail3"] = [globe(THING, (0, .72, -2.5), .36, [(180, "#8E2440")], sides=8),
                         *both(gem(THING, (.2, .72, -2.5), (.95, .95, -2.65), .2, gold), gem(THING, (.1, .8, -2.6), (.4, 1.45, -2.9), .2, gold)),
                         gem(THING, (0, .7, -2.6), (0, .75, -3.4), .2, gold)]
    return worn


def blob(tier):
    """It has swallowed a lamp, then a bus, then a house."""
    things = [souvenirs.lamp(THING).placed((-.1, 2.0, -.7), tip=52, nod=-14, size=1.05)]
    if tier > 2:
        red, glass = "#E0473C tin", "#6F86A8 glass"
        bus = [block(THING, (0, 0, 0), (2.1, .5, .42), red, .1), block(THING, (0, .5, 0), (2.05, .09, .36), PAINT + " tin", .05),
               block(THING, (0, .16, -.42), (1.85, .17, .03), glass, 0), block(THING, (2.1, .1, 0), (.03, .22, .3), glass, 0), block(THING, (-2.1, .1, 0), (.03, .22, .3), glass, 0)]
        bus += [lathe(THING, [(0, 0), (.24, 0), (.24, .14), (.12, .16), (0, .16)], [souvenirs.RUBBER] * 3 + [PAINT], 10, (x, -.46, -.36), (0, 0, -1)) for x in (-1.4, 1.4)]
        things.append(join(THING, *bus).placed((0, 2.0, -.78), tip=-24, nod=14, size=1.2))
    if tier > 3:
        house = [plate(THING, [(-.6, -.8), (.6, -.8), (.6, .55), (0, 1.15), (-.6, .55)], 1.0, "#F0C878"),
                 *(block(THING, (side * .38, .86, 0), (.56, .07, .62), "#6D4A78", .03, tip=side * 45) for side in (-1, 1)),
                 *(block(THING, (x, y, -.5), (.15, .2, .05), ("#FFD070", .75), 0) for x in (-.28, .28) for y in (.25, -.35))]
        things.append(join(THING, *house).placed((-1.15, 3.15, -.75), tip=-30, nod=10, size=1))
    return {"chest": things}


def alien(tier):
    """Solar panels like those of a space station, as wings."""
    cell, frame = "#3F78D8 glass", PAINT + " tin"

    def wing(at, count, wide, **turn):
        parts = [lathe(THING, [(.06, 0), (.06, count * .78 + .35)], STEEL, 6, (0, 0, 0), (1, 0, 0))]
        for number in range(count):
            x = .62 + number * .78
            parts += [block(THING, (x, 0, 0), (.36, wide, .05), frame, .03),
                      *(block(THING, (x, y * wide, 0), (.3, wide * .4, .07), cell, 0) for y in (-.46, .46))]
        return join(THING, *parts).placed(at, **turn)
    panels = [wing((.45, 2.2, -.45), 1, .55, tip=-30, turn=18)]
    if tier == 3:
        panels = [wing((.3, 2.1, -.5), 2, .5, tip=-26, turn=18)]
    if tier == 4:
        panels = [wing((.2, 2.1, -.5), 2, .52, tip=-34, turn=18), wing((.2, 1.7, -.5), 2, .45, tip=16, turn=18)]
    return {"chest": both(*panels)}


def plant(tier):
    """More heads on thin necks."""
    skin, lips, leaf = "#5FB24A leaf", "#D93B5A", "#3A8A4E leaf"

    def head(at, size, **turn):
        """Returns a head like a flytrap: two lobes with teeth, open at the top."""
        lobe, parts = np.array([(-.34, -.1), (.34, -.1), (.56, .3), (.4, .72), (-.4, .72), (-.56, .3)]), []
        for side in (-1, 1):
            half = [plate(THING, lobe, .16, skin, leaf), plate(THING, lobe * .78 + (0, .07), .1, lips, at=(0, 0, -side * .06)),
                    *(gem(THING, (x, .66, 0), (x * 1.15, 1.05, -side * .2), .09, "#FFF0D0", 4) for x in (-.3, 0, .3))]
            parts.append(join(THING, *half).placed(nod=side * 32, turn=90))
        return join(THING, *parts).placed(at, size=size, **turn)

    def neck(*path, thick=.13):
        return horn(path, [thick * 1.3, thick, thick, thick, thick * 1.1], [skin, leaf])
    grown = [neck((.4, 1.7, -.3), (1.5, 1.6, -.5), (1.7, 2.6, -.45)), head((1.7, 2.5, -.45), .8, tip=10)]
    if tier > 2:
        grown = [neck((.4, 1.7, -.3), (1.7, 1.5, -.5), (1.85, 2.9, -.45), thick=.16), head((1.85, 2.8, -.45), 1.2, tip=10)]
    if tier > 3:
        grown += [neck((.3, 1.6, -.4), (1.5, .6, -1.0), (2.0, 1.5, -1.0)), head((2.0, 1.4, -1.0), 1.05, tip=28)]
    return {"chest": both(*grown)}


def robodino(tier):
    """Cogwheels on its shoulders, then a large one behind its back."""
    def wheel(at, radius, teeth, hole, **turn):
        """Returns a cogwheel that faces along z. Its hole is so large as this share of its radius."""
        angle = np.arange(teeth * 4) / teeth / 4 * 2 * np.pi
        way = np.stack([-np.sin(angle), np.cos(angle)], 1) * radius
        edge, inner = way * np.where(np.arange(teeth * 4) % 4 < 2, 1, .82)[:, None], way * hole
        polygons, paint = [], []
        for a, b in zip(range(teeth * 4), np.roll(range(teeth * 4), -1)):
            front = [(*point, .1) for point in (inner[a], edge[a], edge[b], inner[b])]
            back = [(x, y, -.1) for x, y, _ in front]
            polygons += [front, back[::-1], [front[1], back[1], back[2], front[2]], [front[3], back[3], back[0], front[0]]]
            paint += [YELLOW + " tin"] * 2 + ["#E8912A tin"] * 2
        hub = lathe(THING, [(0, -.16), (radius * hole * .5, -.16), (radius * hole * .5, .16), (0, .16)], "#5E6C92 tin", 8, (0, 0, 0), (0, 0, 1))
        spokes = [block(THING, (0, 0, 0), (radius * hole, .09, .07), STEEL, 0, tip=angle) for angle in (0, 60, 120)]
        return join(THING, faceted(THING, polygons, paint), hub, *spokes).placed(at, **turn)
    wheels = both(wheel((1.1, 2.85, -.3), {2: .72, 3: .72, 4: .8}[tier], 7, .5, turn=20, tip=10))
    if tier > 2:
        wheels.append(wheel((0, 2.45, -.95), {3: 1.75, 4: 2.15}[tier], 12, .72, nod=-8))
    return {"chest": wheels}


def yeti(tier):
    """Crystals of ice on its shoulders and back."""
    ice, deep = "#6FCBFF glass", "#3F9FE8 glass"

    def crystal(base, tip, radius):
        way, length = np.subtract(tip, base), np.linalg.norm(np.subtract(tip, base))
        return lathe(THING, [(radius * .7, -.1), (radius, length * .55), (0, length)], [deep, ice], 6, base, way)
    large = {2: 1.15, 3: 1.4, 4: 1.65}[tier]
    base = np.array((.75, 2.75, -.4))
    ways = [((.95, .8, -.25), .26), ((.3, .75, -.5), .2)]
    if tier > 2:
        ways += [((1.05, .2, -.45), .24)]
    if tier > 3:
        ways += [((.85, -.45, -.6), .22)]
    return {"chest": both(*(crystal(base - np.array(way) * .1, base + np.array(way) * large, radius * large) for way, radius in ways))}


def pig(tier):
    """A knight's armour: lids of dustbins on its shoulders, then a cape, then two lances with flags."""
    worn = both(souvenirs.lid(THING).placed((1.3, 2.75, -.1), turn=104, nod=-38, size={2: 1.35, 3: 1.45, 4: 1.6}[tier]))
    if tier > 2:
        wide, low = {3: 2.3, 4: 2.9}[tier], {3: .6, 4: .3}[tier]
        polygons, paint, folds = [], [], 8

        def corner(number, row):
            x, fold = number * 2 / folds - 1, number % 2
            return np.array([(x * .85, 2.8, -.78 + abs(x) * .3), (x * (wide / 2 + .45), 1.7, -1.22 + abs(x) * .32 - .06 * fold),
                             (x * wide, low + .16 * fold, -1.62 + abs(x) * .3 - .12 * fold)][row])
        for number in range(folds):
            for row in (0, 1):
                sheet = [corner(number, row), corner(number + 1, row), corner(number + 1, row + 1), corner(number, row + 1)]
                polygons += [sheet[::-1], [point + (0, 0, .05) for point in sheet]]
                paint += [(RED, "#C8284A")[number % 2] + " cloth"] * 2
        worn.append(faceted(THING, polygons, paint))
    if tier > 3:
        lance = join(THING, lathe(THING, [(.07, -.5), (.07, 2.1), (.1, 2.1), (0, 2.6)], ["#C87442 wood", STEEL, STEEL], 6),
                     plate(THING, [(.05, 2.05), (.05, 1.25), (1.2, 1.65)], .06, YELLOW + " cloth"))
        worn += both(lance.placed((.7, 2.3, -.95), tip=36, nod=-10, size=1.35))
    return {"chest": worn}


def rabbit(tier):
    """More bollards on its back, like a fan of carrots: two, four, then six. Their leaves reach beyond the ears and arms."""
    angles = {2: (40,), 3: (38, 72), 4: (34, 64, 94)}[tier]  # between the ear and the foot, so that the head stays free
    large = {2: 1.1, 3: 1.2, 4: 1.35}[tier]
    carrot = souvenirs.bollard(THING)
    fan = [carrot.placed((np.sin(np.radians(angle)) * .5, 1.85 + np.cos(np.radians(angle)) * .5, -.8), tip=angle, nod=-14, size=large) for angle in angles]
    return {"chest": both(*fan)}


MONSTERS = {make.__name__: make for make in (dino, gorilla, moth, tortoise, blob, dragon, alien, plant, robodino, yeti, pig, rabbit)}


def grown(monster, tier, bone, path):
    return save(join(THING, *MONSTERS[monster](tier)[bone]), path)


MODELS = {f"Trophies/{name}-{tier}" + f"-{bone}" * (bone != "chest"): partial(grown, name, tier, bone)
          for name, make in MONSTERS.items() for tier in (2, 3, 4) for bone in make(tier)}
