"""Machines of the defenders: a few stiff parts on a few bones, and the clips that move them all.

    jeep = Machine(body=(0, .4, 0), turret=(0, .8, -.2), barrel=(0, 1, -.2), key=(0, .6, -1), front=(0, .2, .7),
                   rear=(0, .2, -.7))
    jeep["body"].box(...)             # parts are Blocks, built where they stand in the whole machine
    jeep.save("jeep.glb")

A clip lists for each bone its keys: (share of the clip, nod, tip, turn, left, up, forward). Bones that a
machine lacks are left out, so one set of clips serves everything that rolls and another everything that flies.
The names are those of the monsters' clips, so that one animation graph moves everybody.
"""
import numpy as np

from city.blocks import Blocks, Glb
from models.moves import needed, quaternions
from city.palette import *

PARENTS = {"body": "root", "turret": "body", "barrel": "turret", "key": "body", "front": "root", "rear": "root",
           "rotor": "body", "tail": "body"}
SECONDS = {"idle": 1.2, "walk": .6, "ranged": .5, "skill": 1.2, "roar": 1.0, "hit": .3, "stun": 1.0, "enter": 1.0, "exit": .9,
           "death": 1.2, "thrown": .6}
MOMENTS = {"ranged": .1, "skill": .5, "roar": .4, "enter": .45, "death": .42}      # the share at which it counts
ROLLS = 2 * np.pi * .26 / SECONDS["walk"]       # units a second, on wheels like the jeep's
ALSO = {"walk": ("run",), "hit": ("landed", "rise", "stagger"), "ranged": ("attack", "attack2"), "roar": ("cheer", "skill2"),
        "skill": ("skill3",)}       # the same under other names

REST = (0, 0, 0, 0)
SPIN = {way: [REST, (1, *turn)] for way, turn in {"key": (0, 180, 0), "wheel": (360, 0, 0), "rotor": (0, 0, 1080)}.items()}
BOLT = {"body": [REST, (.3, -9, 7, 4, 0, .08, -.12), (.65, 3, -3, 0), (1, 0, 0, 0)],
        "turret": [REST, (.4, -4, 8, 6), (1, 0, 0, 0)]}
THROWN = {"root": [REST, (.2, -30, 60, 20, 0, .5), (.5, -20, 190, 40, 0, .9), (.8, 10, 310, 50, 0, .4), (1, 0, 360, 60)]}
DROP = [(0, 0, 0, 0, 0, 12), (.2, 0, 0, 0, 0, 7), (.45, 0, 0, 0)]

ROLLING = {
    "idle": {
        "body": [REST, (.25, .6, .5, 0, 0, .012), (.5, 0, -.6, 0), (.75, -.5, .4, 0, 0, .012), (1, 0, 0, 0)],
        "turret": [REST, (.4, 0, 0, 5), (.8, 0, 0, -4), (1, 0, 0, 0)], "key": SPIN["key"]},
    "walk": {
        "body": [(0, 1, 0, 0), (.25, -1.5, 1.5, 0, 0, .04), (.5, 1, 0, 0), (.75, -1.5, -1.5, 0, 0, .04), (1, 1, 0, 0)],
        "turret": [REST, (.5, 1, 0, 0), (1, 0, 0, 0)], "key": SPIN["key"], "front": SPIN["wheel"], "rear": SPIN["wheel"]},
    "ranged": {
        "body": [REST, (.1, 0, 0, 0), (.24, -7, 0, 0, 0, .05, -.1), (.55, 2, 0, 0), (1, 0, 0, 0)],
        "barrel": [REST, (.1, 0, 0, 0), (.18, -4, 0, 0, 0, 0, -.26), (.8, 0, 0, 0), (1, 0, 0, 0)], "key": SPIN["key"]},
    "skill": {      # winds itself up, then one shot that throws it back
        "body": [REST, (.2, 4, 3, 0, 0, -.04), (.3, 4, -3, 0, 0, -.05), (.4, 5, 3, 0, 0, -.06), (.5, 5, 0, 0, 0, -.06),
                 (.58, -16, 0, 0, 0, .16, -.3), (.74, 4, 0, 0, 0, 0, -.1), (1, 0, 0, 0)],
        "barrel": [REST, (.5, 0, 0, 0, 0, 0, -.1), (.56, -8, 0, 0, 0, 0, -.4), (.9, 0, 0, 0), (1, 0, 0, 0)],
        "key": [REST, (1, 0, 900, 0)]},
    "roar": {       # rears and hops
        "body": [REST, (.2, 6, 0, 0, 0, -.05), (.4, -16, 0, 0, 0, .3), (.6, 2, 0, 0), (.76, -5, 0, 0, 0, .08), (1, 0, 0, 0)],
        "turret": [REST, (.3, 0, 0, -18), (.6, 0, 0, 18), (1, 0, 0, 0)], "key": SPIN["key"]},
    "hit": BOLT,
    "thrown": THROWN,
    "stun": {       # a spring has come loose
        "body": [REST, (.25, 3, 4, 0), (.5, 0, 0, 0), (.75, 3, -4, 0), (1, 0, 0, 0)],
        "turret": [(0, 8, 0, -12), (.25, 10, 5, 0), (.5, 8, 0, 12), (.75, 10, -5, 0), (1, 8, 0, -12)]},
    "enter": {      # falls from above
        "root": [*DROP, (.6, 0, 0, 0, 0, .5), (.74, 0, 0, 0), (1, 0, 0, 0)],
        "body": [REST, (.45, 0, 0, 0), (.52, 0, 0, 0, 0, -.12), (.7, -3, 2, 0), (1, 0, 0, 0)], "key": SPIN["key"]},
    "exit": {
        "root": [REST, (.4, 0, 0, 0), (.7, -12, 0, 0, 0, 5), (1, -20, 0, 0, 0, 13)],
        "body": [REST, (.36, 4, 0, 0, 0, -.1), (.5, 0, 0, 0), (1, 0, 0, 0)], "key": SPIN["key"]},
    "death": {      # jumps, lands crooked; turret and key fly off
        "root": [REST, (.2, -12, 8, 10, 0, .8), (.42, 0, 0, 16), (.52, 0, 5, 16, 0, .1), (.62, 0, 0, 16), (1, 0, 0, 16)],
        "body": [REST, (.42, 0, 0, 0), (.5, 8, 7, 0, 0, -.1), (1, 7, 6, 0, 0, -.1)],
        "turret": [REST, (.1, 0, 0, 0), (.36, 100, 40, 60, .5, 1.8, .2), (.7, 196, 20, 120, 1.3, -.2, .5),
                   (.78, 186, 12, 120, 1.4, 0, .5), (.86, 190, 12, 120, 1.4, -.2, .5), (1, 190, 12, 120, 1.4, -.2, .5)],
        "key": [REST, (.1, 0, 90, 0), (.4, 0, 500, 40, -.3, 2.2, -.6), (.8, 90, 800, 90, -.6, -.45, -1.1),
                (1, 90, 800, 90, -.6, -.45, -1.1)],
        "front": [REST, (.42, 200, 0, 0), (.5, 220, 0, 14), (1, 260, 0, 14)]},
}

FLYING = {
    "idle": {"root": [REST, (.5, 2, 3, 0, 0, .14), (1, 0, 0, 0)], "rotor": SPIN["rotor"], "tail": SPIN["wheel"], "key": SPIN["key"]},
    "walk": {"root": [(0, 16, 0, 0), (.5, 18, 3, 0, 0, .08), (1, 16, 0, 0)], "rotor": SPIN["rotor"], "tail": SPIN["wheel"],
             "key": SPIN["key"]},
    "ranged": {"root": [REST, (.1, 4, 0, 0), (.25, -9, 0, 0, 0, .05, -.2), (1, 0, 0, 0)], "rotor": SPIN["rotor"],
               "barrel": [REST, (.1, 0, 0, 0), (.2, 0, 0, 0, 0, 0, -.14), (1, 0, 0, 0)]},
    "skill": {"root": [REST, (.3, -8, 0, 0, 0, .5, -.3), (.5, 18, 0, 0, 0, 0, .3), (.6, -12, 0, 0, 0, .1, -.3), (1, 0, 0, 0)],
              "rotor": SPIN["rotor"], "barrel": [REST, (.5, 0, 0, 0), (.56, 0, 0, 0, 0, 0, -.2), (1, 0, 0, 0)]},
    "roar": {"root": [REST, (.4, -10, 12, 0, 0, .4), (.7, 4, -12, 0, 0, .2), (1, 0, 0, 0)], "rotor": SPIN["rotor"]},
    "stun": {"root": [(0, 6, 0, 0), (.25, 0, 9, 0), (.5, -6, 0, 0), (.75, 0, -9, 0), (1, 6, 0, 0)], "rotor": SPIN["wheel"]},
    "enter": {"root": [*DROP, (.6, 8, 0, 0, 0, -.3), (.8, -3, 0, 0, 0, .1), (1, 0, 0, 0)], "rotor": SPIN["rotor"]},
    "exit": {"root": [REST, (.3, -6, 0, 0, 0, -.3), (1, 14, 0, 0, 0, 13)], "rotor": SPIN["rotor"]},
    "hit": {"root": [REST, (.35, -14, 16, 10, 0, -.15, -.1), (1, 0, 0, 0)], "rotor": SPIN["rotor"]},
    "thrown": THROWN,
    "death": {      # spins down like a maple seed
        "root": [REST, (.15, -10, 14, 40), (.7, 24, 18, 620, 0, -1), (.78, 14, 10, 660, 0, -.92),
                 (.86, 18, 14, 680, 0, -1), (1, 18, 14, 680, 0, -1)],
        "rotor": [REST, (.7, 0, 0, 900), (1, 8, 0, 960)], "key": [REST, (.7, 0, 700, 0), (1, 0, 720, 0)]},
}


class Machine:
    """`height` is how high the game flies it: so far it falls when it dies."""

    def __init__(self, clips=ROLLING, height=0, **joints):
        self.joints = {"root": np.zeros(3), **{name: np.array(at, float) for name, at in joints.items()}}
        self.parts = {name: Blocks() for name in self.joints}
        self.clips, self.height = clips, height

    def __getitem__(self, bone):
        return self.parts[bone]

    def save(self, path):
        file, nodes, meshes, corners = Glb(), {}, [], 0
        for number, (bone, at) in enumerate(self.joints.items()):
            parent = parent_of(bone, nodes)
            if self.parts[bone].pieces:
                others = [piece for name, part in self.parts.items() if name != bone for piece in part.pieces]
                *columns, triangles = self.parts[bone].mesh(ground=1, among=others)
                joints = np.tile((number, 0, 0, 0), (len(columns[0]), 1))
                meshes.append((*columns, triangles + corners, joints, np.tile((1., 0, 0, 0), joints.shape[:1] + (1,))))
                corners += len(joints)
            nodes[bone] = file.node(bone, nodes.get(parent), at - self.joints.get(parent, 0))
        # One skin for all its parts: so it is drawn at once.
        whole = [np.concatenate(column) for column in zip(*meshes)]
        file.node("whole", mesh=file.mesh(*whole), skin=file.skin(list(nodes.values())))
        for clip, keys in self.clips.items():
            t = np.linspace(0, 1, int(SECONDS[clip] * 30) + 1)
            turns, moves = {}, {}
            for bone in self.joints:        # bones without keys are reset, or they would keep the last clip's pose
                values = eased(keys.get(bone, [(0,)]), t)
                if clip == "death" and self.height and bone == "root":
                    values[:, 4] *= self.height
                turns[nodes[bone]] = quaternions(*values[:, :3].T)
                moves[nodes[bone]] = values[:, 3:] + self.joints[bone] - self.joints.get(parent_of(bone, nodes), 0)
            keep = needed(t, turns, np.concatenate(list(moves.values()), 1))

            def enter(name, order, moment):
                file.clip(name, np.abs(t[order] - t[order[0]]) * SECONDS[clip], {node: turn[order] for node, turn in turns.items()},
                          {node: move[order] for node, move in moves.items()}, moment=moment,
                          stride=ROLLS if clip == "walk" and self.clips is ROLLING else None)
            for name in (clip, *ALSO.get(clip, ())):
                enter(name, keep, MOMENTS.get(clip))
            if clip == "death":
                enter("revive", keep[::-1], None)
        file.save(path)
        return len(whole[3])


def parent_of(bone, nodes):
    parent = PARENTS.get(bone)
    while parent and parent not in nodes:
        parent = PARENTS.get(parent)
    return parent


def eased(keys, t):
    """Values at the moments t; soft starts and ends between the keys, steady speed where a part only spins."""
    rows = np.array([[*key, *[0] * (7 - len(key))] for key in keys], float)
    if len(rows) < 2:
        return np.zeros((len(t), 6))
    place = np.clip(np.searchsorted(rows[:, 0], t, "right") - 1, 0, len(rows) - 2)
    share = (t - rows[place, 0]) / (rows[place + 1, 0] - rows[place, 0])
    if len(rows) > 2:
        share = share * share * (3 - 2 * share)
    return rows[place, 1:] + (rows[place + 1, 1:] - rows[place, 1:]) * share[:, None]


def wind_up_key(size=.3):
    """Sticks out backwards (-z); turns about that axis."""
    key = Blocks().turned([(size * .16, 0), (size * .16, size * .8)], KEY, sides=6, tilt=-90)
    for side in (-1, 1):
        key.ring(size * .42, size * .15, KEY, (side * size * .52, 0, -size * .95), sides=8, section=4)
    return key
