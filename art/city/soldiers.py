"""Foot soldiers. They share the skeleton of the monsters.

Soldiers are modelled five units high, like a monster, so that the monsters' clips fit them. The finished file
is scaled down."""
import json
import struct

import numpy as np

from city.blocks import Blocks
from models import moves
from models.clips import pose
from models.fields import ball, box, turned
from models.figure import Figure, stand
from city.house import star
from city.machine import wind_up_key
from city.palette import *
from city.prints import straps
from models.pieces import Piece, rotation

HOLD = (-60, 0, -46)       # rotation of the arms that hold something with both hands: nod, tip, turn in degrees


AIM = pose(head=(4,), armL=HOLD, stepL=(0, 0, .3), stepR=(.05, 0, -.3), shift=(0, -.08, 0))
FIRE = .5, .05, {       # length in seconds, time of the shot, and the pose at each time, with the recoil
    0: AIM, .05: AIM,
    .12: pose(AIM, chest=(-16, 0, 8), head=(-10, 6, -6), armL=(-78, 0, -46), shift=(0, -.02, -.4), size=(.96,)),
    .3: pose(AIM, chest=(4,)), .5: AIM}
# ---- Skills of some soldiers
# They are built like FIRE, and take effect almost at once.
TURNS = pose(armL=HOLD, head=(-6,), stepR=(.1, .8, -.2), footR=(50,), size=(1.08,))
PIROUETTE = 1.1, .05, {0: pose(armL=HOLD), .08: pose(TURNS, root=(0, 0, 30)), 1.0: pose(TURNS, root=(0, 0, 1050)),
    1.1: pose(armL=HOLD, root=(0, 0, 1080))}
HELPS = .9, .1, {       # the medic holds up the syringe
    0: AIM, .1: pose(armL=(-150, 0, -40), chest=(-12,), head=(-16,), stepL=(.1, 0, 0), size=(1.1,)),
    .3: pose(armL=(-140, 0, -40), chest=(-6, 8), head=(-12, 8), size=(1.04,)),
    .5: pose(armL=(-140, 0, -40), chest=(-6, -8), head=(-12, -8), size=(1.04,)), .9: AIM}
BRACES = 1.4, .1, {     # the shield bearer bends its knees and lowers its head
    0: AIM, .1: pose(AIM, hips=(14,), chest=(8,), head=(6,), shift=(0, -.2, .3), stepL=(.1, 0, .5), stepR=(.1, 0, -.5), size=(.96,)),
    1.1: pose(AIM, hips=(12,), chest=(8,), head=(2,), shift=(0, -.18, .25), stepL=(.1, 0, .5), stepR=(.1, 0, -.5), size=(.97,)), 1.4: AIM}


def solid_piece(bone, blocks, **shading):
    """Turns blocks into a piece that does not bend and moves with one bone."""
    places, normals, colours, triangles = blocks.mesh(ground=0, **shading)
    return Piece(places, normals, colours, triangles, {bone: np.ones(len(places))})


def shrink(path, size):
    """Scales the model in a finished .glb file by `size`: adds a root node with this scale."""
    with open(path, "rb") as file:
        raw = file.read()
    end = 20 + struct.unpack("<I", raw[12:16])[0]
    tree = json.loads(raw[20:end])
    tree["nodes"].append({"name": "size", "scale": [size] * 3, "children": tree["scenes"][0]["nodes"]})
    tree["scenes"][0]["nodes"] = [len(tree["nodes"]) - 1]
    for notes in (clip["extras"] for clip in tree["animations"] if "stride" in clip.get("extras", {})):
        notes["stride"] = round(notes["stride"] * size, 4)
    text = json.dumps(tree, separators=(",", ":")).encode()
    text += b" " * (-len(text) % 4)
    with open(path, "wb") as file:
        file.write(struct.pack("<4sIII4s", b"glTF", 2, 20 + len(text) + len(raw) - end, len(text), b"JSON") + text + raw[end:])


class Toy(Figure):
    """A figure with rigid parts, such as a helmet. It is modelled five units high, like a monster, and scaled
    by the factor `size` when it is saved."""
    made_of = "tin"

    def __init__(self, places, size, **style):
        super().__init__(places, moves.Style(**style))
        self.size, self.worn = size, []

    def wear(self, bone, blocks):
        self.worn.append((bone, blocks))

    def save(self, path):
        self.add(*(solid_piece(bone, blocks, grid=0) for bone, blocks in self.worn))
        triangles = super().save(path)
        shrink(path, self.size)
        return triangles


PLAYS = *"idle walk run ranged skill hit cheer stun thrown landed death".split(),


class Recruit(Toy):
    """A soldier without a weapon: overall, helmet, big eyes."""

    def __init__(self, cloth=NAVY, helmet=YELLOW, plays=PLAYS, **clips):
        places = stand(hips=1.45, chest=2.2, neck=2.75, head=2.95, jaw=(3.0, .3), eyes=(3.5, .72), arm=(.75, 2.4, 0),
                       fore=(1.15, 1.95, .1), hand=(1.35, 1.5, .25), leg=(.42, 1.15, 0), shin=(.45, .7, .02), foot=(.47, .3, .05))
        super().__init__(places, .2, build="soldier", pace=15, weight=1.3, arms=HOLD, clips={"ranged": FIRE} | clips, plays=plays)
        body = self.solid(cloth + " rubber", 190, grid=.09)
        body.add("hips", ball((0, 1.5, 0), (.82, .7, .66))).add("chest", ball((0, 2.15, 0), (.84, .72, .64)), .3)
        self.flesh(body, .15, legL=(.44, .4), shinL=(.4, .42), armL=(.38, .32), foreL=(.32, .3))
        # A belt across the chest; its mirrored copy makes a cross of it.
        body.paint(CREAM + " rubber", turned(box((0, 2.1, .7), (.13, 1.0, .7), .02), (0, 2.1, .7), tip=36), fine=.22)
        boots = self.solid("#3A2F4A", 48, grid=.09)
        boots.add("footL", ball((.48, .27, .16), (.42, .3, .6)))
        head = self.solid(SKIN, 116, grid=.09)
        head.add("head", ball((0, 3.4, 0), (.86, .78, .8))).add("head", ball((0, 3.22, .8), .17), .08)
        head.add("handL", ball((1.4, 1.4, .3), .33), .01)
        for side in (-1, 1):
            eye = Blocks().turned([(.2, 0), (.17, .05)], CREAM, (side * .32, 3.5, .74), sides=8, tilt=90, turn=side * 20,
                                  glow=.92)
            self.wear("head", eye.turned([(.1, .05), (.08, .08)], "#1C1030", (side * .3, 3.47, .74), sides=6, tilt=90,
                                         turn=side * 20))
        cap = Blocks().turned([(1.05, 0), (1.05, .07), (.92, .16), (.86, .5), (.55, .9), (0, 1.04)], helmet, (0, 3.68, -.04),
                              sides=16, tilt=-7)
        self.wear("head", cap.box((.2, .2, .9), helmet, (0, 4.52, -.1), chamfer=0, hide="-y"))
        pack = Blocks().box((1.0, 1.0, .5), NIGHT, (0, 1.75, -.82), chamfer=.12).add(wind_up_key(.8), (0, 2.25, -1.05))
        pack.add(straps(.64, .8), (0, 2.25, -1.085), turn=180)
        self.wear("chest", pack)

    def holds(self, blocks):
        """Puts a thing into both hands. Its origin is the right hand, and it points to +z."""
        nod, tip, turn = HOLD
        # The raised right arm will rotate the thing in its hand by `bent`. The loop applies the inverse of
        # this rotation (`@ bent`), so that the thing points to +z in the end.
        bent = rotation(nod, -tip, -turn)
        for piece in blocks.pieces:
            piece.faces = [np.hstack([face[:, :3] @ bent + self.places["handR"], face[:, 3:6] @ bent, face[:, 6:]]) for face in piece.faces]
            piece.solid = None
        self.wear("handR", blocks)


def soldier():
    # The clip `rise` is for the game's first scene, in which a soldier is thrown aside and gets up again.
    man = Recruit(plays=(*PLAYS, "rise"))
    gun = Blocks().box((.26, .34, 1.1), STEEL, (0, -.1, .1), chamfer=0)
    gun.turned([(.1, .6), (.1, 1.5), (.16, 1.55), (.16, 1.85)], STEEL, (0, .08, 0), sides=6, tilt=90)
    man.holds(gun.box((.2, .5, .24), RUBBER, (0, -.5, .35), chamfer=0).box((.22, .4, .6), WOOD, (0, -.2, -.65), chamfer=0))
    return man


def grenadier():
    """A soldier with a mortar, and shells on its chest."""
    man = Recruit(NIGHT, ORANGE)
    tube = Blocks().turned([(.3, -.7), (.34, -.5), (.32, 1.1), (.44, 1.15), (.46, 1.4), (.3, 1.4), (.28, 1.2), (0, 1.2)], STEEL,
                           (0, .2, 0), sides=10, tilt=90)
    man.holds(tube.turned([(.37, .2), (.37, .42)], YELLOW, (0, .2, 0), sides=10, tilt=90))
    for x in (-.45, 0, .45):
        man.wear("chest", Blocks().turned([(.16, 0), (.17, .35), (.1, .55), (0, .62)], RED, (x, 1.5, .72), sides=8))
    return man


def shield_bearer():
    """A soldier behind a shield as large as a door."""
    man = Recruit(NAVY, CREAM, skill=BRACES)
    shield = Blocks().box((2.2, 2.9, .2), NAVY, (.45, -1.9, .3), chamfer=.09)
    shield.box((1.8, 2.5, .12), NIGHT, (.45, -1.7, .4), chamfer=.05)
    shield.slab(star(.72), YELLOW, (.45, -.55, .52), thick=.16, bevel=.04)
    shield.box((1.2, .3, .1), "#B8DCE8", (.45, .35, .44), chamfer=.03)
    shield.turned([(.1, 0), (.1, .9), (.17, .94), (.17, 1.2), (.08, 1.2), (0, 1.1)], STEEL, (0, -.25, .3), sides=8, tilt=90)
    man.holds(shield)
    return man


def medic():
    """A medic with red crosses on the helmet and a very large syringe."""
    man = Recruit(CREAM, CREAM, skill=HELPS)
    for turn in (0, 90, -90):
        at = np.array((np.sin(np.radians(turn)) * .93, 4.12, np.cos(np.radians(turn)) * .88 - .04))
        for size in ((.2, .56, .1), (.56, .2, .1)):
            man.wear("head", Blocks().box(size, RED, at - (0, size[1] / 2, 0), chamfer=.02, turn=turn, tilt=-14))
    syringe = Blocks().turned([(.36, -.6), (.36, 1.0), (.14, 1.16), (.14, 1.3), (.05, 1.3), (.03, 2.1)], "#DFF3F4", sides=10, tilt=90)
    syringe.turned([(.375, -.2), (.375, .9)], "#FF78A8", sides=10, tilt=90)
    syringe.turned([(.44, -.7), (.44, -.56)], STEEL, sides=8, tilt=90).turned([(.1, -1.3), (.1, -.6)], STEEL, sides=6, tilt=90)
    man.holds(syringe.turned([(.34, -1.4), (.34, -1.26)], STEEL, sides=8, tilt=90))
    return man


def blade_dancer():
    """A dancer like the one in a music box, with scissors as a weapon."""
    man = Recruit(PINK, YELLOW, skill=PIROUETTE)
    points = []
    for number in range(16):
        angle, far = number / 16 * 2 * np.pi, (1.75, 1.45)[number % 2]
        points.append((np.cos(angle) * far, np.sin(angle) * far))
    for high, size, colour in ((1.62, 1.0, CREAM), (1.82, .84, "#FF5C9E")):
        man.wear("hips", Blocks().slab([(a * size, b * size) for a, b in points], colour, (0, high, 0), thick=.14, bevel=.05, tilt=-82))
    scissors = Blocks()
    for side in (-1, 1):
        scissors.slab([(-.13, 0), (.17, 0), (.11, 1.2), (0, 2.1), (-.1, 1.2)], STEEL, (side * .04, 0, .2), thick=.1, bevel=.03,
                      tilt=90, turn=side * 11)
        scissors.ring(.32, .1, RED, (side * -.34, 0, -.42), sides=12, section=5, tilt=90)
    man.holds(scissors.turned([(.13, 0), (.13, .18)], YELLOW, (0, -.08, .24), sides=8))
    return man
