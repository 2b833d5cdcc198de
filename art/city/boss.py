"""Three officers, seven units high, who command the defenders. Under the coat they are all the same machine."""
import numpy as np

from city.blocks import Blocks
from city.house import disc, star
from city.machine import wind_up_key
from city.palette import *
from city.walkers import Walker, rod
from models.fields import ball, box
from models.figure import stand
from models.skills import OF as SKILLS


PLACES = stand(hips=1.35, chest=2.0, neck=3.1, head=3.15, jaw=(3.42, .55), eyes=(3.98, .74), arm=(1.3, 2.85, 0),
               fore=(1.62, 2.15, .1), hand=(1.66, 1.5, .25), leg=(.58, 1.2, 0), shin=(.6, .8, 0), foot=(.62, .4, .05),
               tail1=(0, 2.5, -1.1))


def officer(name, coat, front, hat, whiskers, arms, brows=CREAM):
    """`hat` stands on its own origin, `whiskers` and `arms` (bone: Blocks) where they belong in the whole figure."""
    him, places = Walker(PLACES, 1.4, weight=1.6, arms=(-14, -10, 0), skills=SKILLS[name]), PLACES
    him.shade = [ball((0, 2.4, 0), (1.2, 1.1, .95)), box((0, 3.85, 0), (.85, .6, .7), .15), box((0, 1.3, 0), (.8, .3, .6), .1)]

    chest = Blocks().turned([(.75, 1.5), (1.12, 1.85), (1.24, 2.45), (1.12, 2.95), (.75, 3.22), (0, 3.24)], coat, sides=16,
                            smooth=True)
    chest.repaint(front, (-.5, 1.6, .2), (.5, 3.1, 2))
    for y in (1.95, 2.3, 2.65):
        for x in (-.36, .36):
            chest.turned([(.1, 0), (.08, .07), (0, .09)], YELLOW, (x, y, 1.1 if y == 1.95 else 1.17 if y < 2.5 else 1.12),
                         sides=8, tilt=90)
    for i, colour in enumerate((RED, YELLOW, TEAL)):        # his medals
        chest.box((.16, .2, .05), colour, (.62 + i * .19, 2.62, 1.06 - i * .13), chamfer=0, turn=32 + i * 8)
        chest.slab(star(.13), YELLOW, (.63 + i * .19, 2.53, 1.1 - i * .13), thick=.06, bevel=.015, turn=32 + i * 8)
    him.wear("chest", chest)
    him.wear("tail1", Blocks().add(wind_up_key(1.7), places["tail1"], lean=90))
    belt = Blocks().turned([(.62, 1.0), (.82, 1.12), (.84, 1.5)], NIGHT, sides=12)
    belt.turned([(.88, 1.38), (.88, 1.56)], RUBBER, sides=12).box((.42, .32, .12), YELLOW, (0, 1.31, .84))
    him.wear("hips", belt)

    head = Blocks().box((1.62, .78, 1.25), STEEL, (0, 3.4, 0), chamfer=.16)
    head.box((1.4, .34, 1.15), STEEL, (0, 3.2, -.05), chamfer=.1)
    head.turned([(.2, -.95), (.24, -.84), (.24, .84), (.2, .95)], NIGHT, (0, 3.75, -.05), sides=10, lean=90)
    head.blob([(0, 3.68, .78, .2)], "#F2765A", detail=1)
    for x in (-1, 1):
        head.box((.56, .17, .2), brows, (x * .42, 4.2, .82), chamfer=.05, lean=x * 17)        # brows
    him.wear("head", head.add(whiskers).add(hat, (0, 4.16, -.08), tilt=-9))
    him.eyes(.36, .29, STEEL, look=(-.12, -.1, 1), slant=20, open_=20)
    jaw = Blocks().box((1.16, .3, .75), coat, (0, 3.1, .4), chamfer=.08)
    for x in (-.36, -.12, .12, .36):
        jaw.box((.2, .17, .1), CREAM, (x, 3.36, .68), chamfer=.02)
    him.wear("jaw", jaw)

    for side, name in ((1, "L"), (-1, "R")):
        arm, fore, leg, shin, foot = (places[bone + name] for bone in ("arm", "fore", "leg", "shin", "foot"))
        shoulder = Blocks().turned([(.5, -.12), (.52, .04), (.4, .26), (0, .36)], YELLOW, arm + (0, .1, 0), sides=12,
                                   smooth=True, lean=-side * 18)
        for angle in range(0, 360, 45):     # the fringe of his epaulettes
            x, z = np.sin(np.radians(angle)) * .44, np.cos(np.radians(angle)) * .44
            shoulder.box((.14, .2, .14), YELLOW, arm + (x, -.2, z), chamfer=.03)
        him.wear("arm" + name, shoulder.put(rod(arm, fore, .24, NIGHT)))
        him.wear("leg" + name, Blocks().put(rod(leg, shin, .36, NIGHT)))
        him.wear("shin" + name, Blocks().put(rod(shin, foot, .3, coat)).turned([(.38, 0), (.4, .16)], YELLOW, shin - (0, .1, 0), sides=10))
        boot = Blocks().box((.8, .5, 1.35), RUBBER, (foot[0], 0, .14), chamfer=.17)
        boot.box((.66, .2, .9), coat, (foot[0], .46, .08), chamfer=.06)
        for z in (-.26, .14, .54):
            boot.slab(disc(.16, 8), CREAM, (foot[0] + side * .4, .24, z), thick=.08, turn=90)
        him.wear("foot" + name, boot)
    for bone, part in arms.items():
        him.wear(bone, part)
    return him


def sleeve(side, colour, thick=.36):
    return Blocks().put(rod(PLACES["fore" + side], PLACES["hand" + side], thick, colour))


def glove():
    """A boxing glove on a spring."""
    fore, hand = PLACES["foreL"], PLACES["handL"]
    spring = sleeve("L", RUBBER, .12)
    for share in (.1, .35, .6, .85):
        spring.ring(.22, .07, STEEL, fore + (hand - fore) * share, sides=10, section=4, tilt=90)
    fist = Blocks().blob([(0, -.2, .1, .52), (-.46, .0, .3, .2), (0, -.36, .28, .4)], RED, hand, soft=.12)
    return {"foreL": spring, "handL": fist.turned([(.36, 0), (.38, .22)], CREAM, hand + (0, .12, .02), sides=10)}


def three_barrels(coat=NAVY):
    hand = PLACES["handR"]
    gun = Blocks().turned([(.42, .12), (.46, -.1), (.46, -.3), (.3, -.36)][::-1], NIGHT, hand, sides=10)
    for angle in (0, 120, 240):
        x, z = np.sin(np.radians(angle)) * .2, np.cos(np.radians(angle)) * .2
        gun.turned([(.0, -.82), (.09, -.82), (.1, -.95), (.16, -.95), (.16, -.75), (.12, -.72), (.12, -.3)], STEEL,
                   hand + (x, 0, z), sides=8)
    return {"foreR": sleeve("R", coat), "handR": gun}


def anchor():
    """For a fist he has what he once forgot to lift."""
    hand = PLACES["handL"]
    iron = Blocks().turned([(.12, -1.1), (.12, .2)], STEEL, hand, sides=8).ring(.2, .08, STEEL, hand + (0, .36, 0), sides=10, section=5)
    iron.box((.9, .16, .16), STEEL, hand + (0, -.1, 0), chamfer=.05)
    for x in (-1, 1):
        hook = [(0, -1.25), (x * .5, -1.08), (x * .78, -.62), (x * .96, -.66), (x * .82, -.2), (x * .4, -.52), (x * .58, -.6), (x * .36, -.9), (0, -1.0)]
        iron.slab(hook[::x], STEEL, hand, thick=.24, bevel=.05)
    return {"foreL": sleeve("L", NIGHT), "handL": iron}


def ship_gun():
    hand = PLACES["handR"]
    gun = Blocks().turned([(0, -1.0), (.26, -1.0), (.28, -1.24), (.44, -1.24), (.44, -1.02), (.34, -.9), (.42, .1), (.3, .3)], RUBBER, hand, sides=12)
    for y in (-.7, -.2):
        gun.turned([(.43, y), (.44, y + .12)], YELLOW, hand, sides=12)
    return {"foreR": sleeve("R", NIGHT), "handR": gun}


def drill():
    """He wants to know what is under the town."""
    hand = PLACES["handR"]
    profile = [(.5, .15), (.54, -.05)]
    for turn in range(5):
        thick = .5 - turn * .095
        profile += [(thick, -.14 - turn * .26), (thick * .74, -.26 - turn * .26)]
    tip = Blocks().turned([*profile, (0, -1.6)][::-1], STEEL, hand, sides=10)
    return {"foreR": sleeve("R", RED), "handR": tip.turned([(.56, 0), (.56, .14)], YELLOW, hand, sides=10)}


def rocket_fist():
    """Comes off, comes back."""
    hand = PLACES["handL"]
    fist = Blocks().box((.84, .6, .74), STEEL, hand + (0, -.55, .06), chamfer=.14)
    for x in (-.3, -.1, .1, .3):
        fist.box((.19, .34, .3), STEEL, hand + (x, -.72, .3), chamfer=.07)
    fist.turned([(.44, 0), (.5, .34), (.3, .5)], RED, hand, sides=10)
    for turn in (45, 135, 225, 315):
        way = np.array((np.sin(np.radians(turn)), 0, np.cos(np.radians(turn))))
        fist.slab([(-.05, -.1), (.34, .3), (.34, .62), (0, .42)], YELLOW, hand + way * .4, thick=.08, bevel=.02, turn=turn - 90)
    return {"foreL": sleeve("L", RED, .26), "handL": fist}


def colonel():
    whiskers = Blocks()
    for x in (-1, 1):       # a moustache like two brooms
        outline = [(0, .1), (.3, .16), (.62, .09), (.95, .3), (.84, -.06), (.5, -.24), (.12, -.2)]
        whiskers.slab([(x * a, b) for a, b in outline][::-x], CREAM, (x * .02, 3.5, .78), thick=.24, bevel=.06, turn=x * 10)
    cap = Blocks().turned([(.86, 0), (.86, .24)], NIGHT, sides=14).turned([(.88, .06), (.88, .16)], YELLOW, sides=14)
    cap.turned([(.86, .24), (1.16, .5), (1.1, .6), (0, .74)], NAVY, sides=14, smooth=True)
    cap.slab(star(.26), YELLOW, (0, .42, 1.06), thick=.12, tilt=-24)
    cap.box((1.2, .07, .5), RUBBER, (0, -.04, .86), chamfer=.03, tilt=14)
    return officer("colonel", NAVY, CREAM, cap, whiskers, {**glove(), **three_barrels()})


def admiral():
    """Has never seen the sea, but the harbour pond."""
    beard = Blocks()
    for x, low in ((-.72, 3.0), (-.5, 2.72), (-.26, 2.5), (0, 2.4), (.26, 2.5), (.5, 2.72), (.72, 3.0)):
        beard.slab([(-.17, .4), (-.2, 0), (0, -.32), (.2, 0), (.17, .4)], "#F0813A", (x, low + .4, .84 - abs(x) * .3), thick=.24, bevel=.06,
                   turn=x * 40)
    for x in (-1, 1):
        beard.box((.7, .2, .26), "#F0813A", (x * .34, 3.42, .86), chamfer=.07, lean=x * 14, turn=x * 10)
    hat = Blocks().turned([(.84, 0), (.84, .2)], NIGHT, sides=14)
    outline = [(-1.5, .1), (-.9, .02), (0, -.04), (.9, .02), (1.5, .1), (1.2, .5), (.62, 1.0), (0, 1.2), (-.62, 1.0), (-1.2, .5)]
    hat.slab(outline, NIGHT, (0, .1, .34), thick=.2, bevel=.05).slab([(x * .96, y * .94) for x, y in outline], NIGHT, (0, .1, -.3), thick=.6, bevel=.05)
    hat.slab([(x * 1.05, y * 1.05 - .02) for x, y in outline], YELLOW, (0, .1, .22), thick=.12, bevel=.03)
    hat.ring(.2, .07, CREAM, (0, .62, .48), sides=10, section=5).box((.1, .5, .08), CREAM, (0, .3, .46), chamfer=.02)
    return officer("admiral", NIGHT, STEEL, hat, beard, {**anchor(), **ship_gun()}, brows="#F0813A")


def general():
    """The last of them, and the loudest."""
    whiskers = Blocks()
    for x in (-1, 1):       # waxed, and wider than his head
        outline = [(0, .12), (.4, .1), (.9, .0), (1.2, .26), (1.16, .62), (1.4, .3), (1.3, -.12), (.9, -.3), (.4, -.24), (0, -.14)]
        whiskers.slab([(x * a, b) for a, b in outline][::-x], "#4A3F5C", (x * .02, 3.46, .82), thick=.22, bevel=.05, turn=x * 6)
    whiskers.ring(.36, .05, YELLOW, (.37, 3.98, 1.0), sides=12, section=5)      # his monocle
    helmet = Blocks().turned([(1.12, -.02), (1.1, .08), (.9, .14), (.86, .5), (.62, .84), (.2, .98)], RUBBER, sides=14, smooth=True)
    helmet.turned([(.9, .12), (.9, .22)], YELLOW, sides=14).turned([(.26, .94), (.3, 1.06), (.12, 1.14), (.1, 1.3), (0, 2.0)], YELLOW, sides=8)
    helmet.slab([(-.5, .1), (-.16, -.1), (0, -.3), (.16, -.1), (.5, .1), (.2, .14), (0, .34), (-.2, .14)], YELLOW, (0, .5, .84), thick=.14,
                bevel=.03, tilt=-14)
    him = officer("general", RED, NIGHT, helmet, whiskers, {**rocket_fist(), **drill()}, brows="#4A3F5C")
    cape = Blocks().slab([(-1.15, 0), (-1.5, -2.2), (-.75, -2.0), (0, -2.3), (.75, -2.0), (1.5, -2.2), (1.15, 0)], NIGHT, (0, 3.1, -1.2),
                         thick=.1, bevel=.03, tilt=8)
    him.wear("chest", cape)
    return him
