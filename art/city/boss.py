"""The Colonel: seven units of wind-up officer. He walks and roars with the monsters' own clips."""
import numpy as np

from city.blocks import Blocks
from city.shapes import paint, turned
from models import moves
from models.fields import ball, box
from models.figure import Figure, stand
from city.house import disc, star
from city.machine import wind_up_key
from city.palette import *
from city.soldiers import shrink, solid_piece

HEIGHT = 1.4        # modelled like a monster of five units


def colonel():
    places = stand(hips=1.35, chest=2.0, neck=3.1, head=3.15, jaw=(3.42, .55), eyes=(3.98, .74), arm=(1.3, 2.85, 0),
                   fore=(1.62, 2.15, .1), hand=(1.66, 1.5, .25), leg=(.58, 1.2, 0), shin=(.6, .8, 0), foot=(.62, .4,
                                                                                                            .05), tail1=(0, 2.5,
                                                                                                                         -1.1))
    him = Boss(places, moves.Style(weight=1.6, arms=(-14, -10, 0), stride=.9, squash=.3))
    him.shade = [ball((0, 2.4, 0), (1.2, 1.1, .95)), box((0, 3.85, 0), (.85, .6, .7), .15), box((0, 1.3, 0), (.8, .3, .6), .1)]

    chest = Blocks().turned([(.75, 1.5), (1.12, 1.85), (1.24, 2.45), (1.12, 2.95), (.75, 3.22), (0, 3.24)], NAVY, sides=16,
                            smooth=True)
    chest.repaint(CREAM, (-.5, 1.6, .2), (.5, 3.1, 2))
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
    for x in (-1, 1):       # a moustache like two brooms
        outline = [(0, .1), (.3, .16), (.62, .09), (.95, .3), (.84, -.06), (.5, -.24), (.12, -.2)]
        head.slab([(x * a, b) for a, b in outline][::-x], CREAM, (x * .02, 3.5, .78), thick=.24, bevel=.06, turn=x * 10)
        head.box((.56, .17, .2), CREAM, (x * .42, 4.2, .82), chamfer=.05, lean=x * 17)       # brows
    cap = Blocks().turned([(.86, 0), (.86, .24)], NIGHT, sides=14).turned([(.88, .06), (.88, .16)], YELLOW, sides=14)
    cap.turned([(.86, .24), (1.16, .5), (1.1, .6), (0, .74)], NAVY, sides=14, smooth=True)
    cap.slab(star(.26), YELLOW, (0, .42, 1.06), thick=.12, tilt=-24)
    cap.box((1.2, .07, .5), RUBBER, (0, -.04, .86), chamfer=.03, tilt=14)
    him.wear("head", head.add(cap, (0, 4.16, -.08), tilt=-9))
    him.eyes(.36, .29, STEEL, look=(-.12, -.1, 1), slant=20, open_=20)
    jaw = Blocks().box((1.16, .3, .75), NAVY, (0, 3.1, .4), chamfer=.08)
    for x in (-.36, -.12, .12, .36):
        jaw.box((.2, .17, .1), CREAM, (x, 3.36, .68), chamfer=.02)
    him.wear("jaw", jaw)

    for side, name in ((1, "L"), (-1, "R")):
        arm, fore, hand, leg, shin, foot = (places[bone + name] for bone in ("arm", "fore", "hand", "leg", "shin", "foot"))
        shoulder = Blocks().turned([(.5, -.12), (.52, .04), (.4, .26), (0, .36)], YELLOW, arm + (0, .1, 0), sides=12,
                                   smooth=True, lean=-side * 18)
        for angle in range(0, 360, 45):     # the fringe of his epaulettes
            x, z = np.sin(np.radians(angle)) * .44, np.cos(np.radians(angle)) * .44
            shoulder.box((.14, .2, .14), YELLOW, arm + (x, -.2, z), chamfer=.03)
        him.wear("arm" + name, shoulder.put(link(arm, fore, .24, NIGHT)))
        if side > 0:        # a boxing glove on a spring
            spring = Blocks()
            for share in (.1, .35, .6, .85):
                spring.ring(.22, .07, STEEL, fore + (hand - fore) * share, sides=10, section=4, tilt=90)
            him.wear("foreL", spring.put(link(fore, hand, .12, RUBBER)))
            glove = Blocks().blob([(0, -.2, .1, .52), (-.46, .0, .3, .2), (0, -.36, .28, .4)], RED, hand, soft=.12)
            him.wear("handL", glove.turned([(.36, 0), (.38, .22)], CREAM, hand + (0, .12, .02), sides=10))
        else:               # three barrels
            him.wear("foreR", Blocks().put(link(fore, hand, .36, NAVY)))
            gun = Blocks().turned([(.42, .12), (.46, -.1), (.46, -.3), (.3, -.36)][::-1], NIGHT, hand, sides=10)
            for angle in (0, 120, 240):
                x, z = np.sin(np.radians(angle)) * .2, np.cos(np.radians(angle)) * .2
                gun.turned([(.0, -.82), (.09, -.82), (.1, -.95), (.16, -.95), (.16, -.75), (.12, -.72), (.12, -.3)], STEEL,
                           hand + (x, 0, z), sides=8)
            him.wear("handR", gun)
        him.wear("leg" + name, Blocks().put(link(leg, shin, .36, NIGHT)))
        him.wear("shin" + name, Blocks().put(link(shin, foot, .3, NAVY)).turned([(.38, 0), (.4, .16)], YELLOW, shin - (0, .1, 0),
                                                                                sides=10))
        boot = Blocks().box((.8, .5, 1.35), RUBBER, (foot[0], 0, .14), chamfer=.17)
        boot.box((.66, .2, .9), NAVY, (foot[0], .46, .08), chamfer=.06)
        for z in (-.26, .14, .54):
            boot.slab(disc(.16, 8), CREAM, (foot[0] + side * .4, .24, z), thick=.08, turn=90)
        him.wear("foot" + name, boot)
    return him


class Boss(Figure):
    def wear(self, bone, blocks):
        self.add(solid_piece(bone, blocks))

    def save(self, path):
        triangles = super().save(path)
        shrink(path, HEIGHT)
        return triangles


def link(start, end, thick, colour):
    """A round rod between two joints."""
    way = np.subtract(start, end)
    long = np.linalg.norm(way)
    rod = turned([(thick * .9, -.08), (thick, 0), (thick, long), (thick * .9, long + .08)], paint(colour), 10, True)
    return rod.moved(end, tilt=np.degrees(np.arctan2(way[2], way[1])), lean=-np.degrees(np.arcsin(way[0] / long)))
