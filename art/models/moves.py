"""The skeleton that monsters and foot soldiers share, and how the common clips are fitted to one body.

    bones, skin = skeleton(file, places)            # places: bone -> its joint in the resting body
    animate(file, bones, places, points, weights, Style(weight=1.2))

No bone is turned at rest, so the same poses fit everybody.
"""
from dataclasses import dataclass, field

import numpy as np

from models.clips import LOOPS, MOMENTS, SECONDS, SKILLS, pose_of

PARENTS = {"root": None, "hips": "root", "spine": "hips", "chest": "spine", "neck": "chest", "head": "neck", "jaw": "head", "lids": "head"}
for _side in "LR":
    PARENTS.update({f"arm{_side}": "chest", f"fore{_side}": f"arm{_side}", f"hand{_side}": f"fore{_side}",
                    f"leg{_side}": "hips", f"shin{_side}": f"leg{_side}", f"foot{_side}": f"shin{_side}"})
# Only bodies that have them:
PARENTS.update({"tail1": "hips", "tail2": "tail1", "tail3": "tail2", "earL": "head", "earR": "head",
                "wing1L": "chest", "wing1R": "chest", "wing2L": "chest", "wing2R": "chest"})


@dataclass
class Style:
    """What makes one body move unlike another."""
    weight: float = 1.0         # heavy ones sway wide and hop low
    arms: tuple = (0, 0, 0)     # added to both arms in clips that go round, to hold something
    reach: float = 1.0          # how far the arms rise: more for arms that hang straight down
    stride: float = 1.0         # how far the legs swing
    beat: float = 8.0           # how far the wings swing
    squash: float = 1.0         # how soft the body is
    holds: dict = field(default_factory=dict)           # "R" or "L": keeps a thing upright in that hand; how far it swings with the body
    clips: dict = field(default_factory=dict)           # in place of common ones: name -> (seconds, moment, keys)
    skills: tuple = ("slam", "rage", "slam")            # names of clips.py


def skeleton(file, places):
    """Adds the bones that `places` names. Returns their nodes and the skin."""
    bones = {}
    for bone, parent in PARENTS.items():
        if bone in places:
            bones[bone] = file.node(bone, parent=bones.get(parent), at=np.subtract(places[bone], places[parent] if parent else 0))
    return bones, file.skin(list(bones.values()))


def animate(file, bones, places, points, weights, style=Style()):
    """Adds all clips. `points` (n x 3) with `weights` (bone -> share for each point) are what must stand on the ground."""
    total = sum(weights.values())
    feet = sum(weights.get(bone + side, 0) for bone in ("leg", "shin", "foot") for side in "LR") / total > 0.5
    own = dict(zip(("skill", "skill2", "skill3"), (SKILLS[skill] for skill in style.skills))) | style.clips
    for clip in dict.fromkeys((*SECONDS, *own)):
        seconds, moment, keys = own.get(clip) or (SECONDS[clip], MOMENTS.get(clip), None)
        t = np.linspace(0, 1, int(np.ceil(seconds * 30)) + 1)
        pose = {bone: np.zeros((3, len(t))) for bone in (*PARENTS, "move")} | {"size": 1 + 0 * t} | pose_of(clip, t, keys)
        _fit(pose, clip, style)
        _follow(pose, clip, t, seconds, style)
        turns = {bone: quaternions(*pose[bone] * (((1,), (-1,), (-1,)) if bone.endswith("R") else 1)) for bone in bones}
        for side, swing in style.holds.items():
            arm = _product(turns["arm" + side], turns["fore" + side])
            turns["hand" + side] = _product(arm * (-1, -1, -1, 1), quaternions(swing * pose["chest"][0], 0 * t, 0 * t))
        size = 1 + (pose["size"] - 1) * style.squash
        sizes = np.stack([size ** -0.5, size, size ** -0.5], 1)
        lying = clip in ("death", "revive")             # else only the feet count: a club may swing through the ground
        standing = feet | lying
        shares = {bone: share[standing] / total[standing] for bone, share in weights.items()}
        moves = pose["move"].T.copy()
        moves[:, 1] -= _lowest(turns, sizes, places, points[standing], shares)
        keep = needed(t, turns, np.concatenate([moves, sizes], 1))
        file.clip(clip, t[keep] * seconds, {bones[bone]: turn[keep] for bone, turn in turns.items()},
                  {bones["root"]: moves[keep]}, {bones["root"]: sizes[keep]}, moment)


def _fit(pose, clip, style):
    """Bends the common pose to this body."""
    for side in "LR":
        if clip in LOOPS:
            pose["arm" + side] += np.reshape(style.arms, (3, 1))
        else:
            pose["arm" + side][1] *= style.reach
        if clip == "walk":
            pose["leg" + side][0] *= style.stride
            pose["foot" + side][0] *= style.stride
        elif not pose["foot" + side].any():             # soles stay level while the knees bend
            pose["foot" + side][0] = -sum(pose[bone][0] for bone in ("hips", "leg" + side, "shin" + side))
    if clip == "walk":
        pose["hips"][1] *= style.weight
    if clip not in ("enter", "exit"):
        pose["move"][1] /= style.weight


def _follow(pose, clip, t, seconds, style):
    """Tail, ears and wings are never posed: they lag behind the body that carries them."""
    second, around = 1 / seconds, 1 if clip in LOOPS else None
    lean = sum(pose[bone] for bone in ("root", "hips", "spine", "chest"))
    lift = pose["move"][1] * 6

    def lag(ago):
        """How far the body has turned and risen since a moment ago."""
        before = t - ago * second
        turned = np.stack([np.interp(before, t, axis, period=around) for axis in lean]) - lean
        return turned, np.clip(lift - np.interp(before, t, lift, period=around), -18, 18)
    wave = 2 * np.pi * t * (2 if clip in ("roar", "cheer") or clip.startswith("skill") else 1)
    for number in (1, 2, 3):
        (nod, tip, turn), drop = lag(0.06 * number)
        pose[f"tail{number}"] = np.stack([0.5 * nod - drop, 0.3 * tip, 0.5 * turn + 7 * np.sin(wave - 0.8 * number)])
    (nod, tip, turn), drop = lag(0.08)
    for side, way in (("L", 1), ("R", -1)):
        pose["ear" + side] = np.stack([0.8 * nod - drop + 2 * np.sin(wave), 0.8 * tip * way + 2 * np.sin(wave + 1), 0 * t])
        for pair in (1, 2):
            flap = style.beat * np.sin((2 if clip in ("idle", "walk") else 4) * 2 * np.pi * t - 0.5 * pair)
            pose[f"wing{pair}{side}"] = np.stack([0 * t, 0.25 * flap, flap + 0.3 * turn * way])


def quaternions(nod, tip, turn):
    """(x, y, z, w) for: first nod, then tip, then turn."""
    (sx, sz, sy), (cx, cz, cy) = np.sin(np.radians((nod, -tip, turn)) / 2), np.cos(np.radians((nod, -tip, turn)) / 2)
    x, y, z, w = sx * cz, sx * sz, cx * sz, cx * cz     # nod and tip together
    return np.stack([cy * x + sy * z, cy * y + sy * w, cy * z - sy * x, cy * w - sy * y], -1)


def _product(a, b):
    """The turn b, and then a."""
    (ax, ay, az, aw), (bx, by, bz, bw) = a.T, b.T
    return np.stack([aw * bx + ax * bw + ay * bz - az * by, aw * by - ax * bz + ay * bw + az * bx,
                     aw * bz + ax * by - ay * bx + az * bw, aw * bw - ax * bx - ay * by - az * bz], -1)


def _matrices(turns):
    x, y, z, w = turns.T
    return np.stack([np.stack([1 - 2 * (y * y + z * z), 2 * (x * y - z * w), 2 * (x * z + y * w)], -1),
                     np.stack([2 * (x * y + z * w), 1 - 2 * (x * x + z * z), 2 * (y * z - x * w)], -1),
                     np.stack([2 * (x * z - y * w), 2 * (y * z + x * w), 1 - 2 * (x * x + y * y)], -1)], -2)


def _lowest(turns, sizes, places, points, weights):
    """The height of the lowest point in each frame, as the skin puts it."""
    frames, worlds, height = len(sizes), {}, 0
    for bone in turns:                                  # parents come first
        local = np.tile(np.eye(4), (frames, 1, 1))
        local[:, :3, :3] = _matrices(turns[bone])
        parent = PARENTS[bone]
        local[:, :3, 3] = np.subtract(places[bone], places[parent] if parent else 0)
        if parent:
            worlds[bone] = worlds[parent] @ local
        else:
            local[:, :3, :3] *= sizes[:, None, :]
            worlds[bone] = local
        if bone in weights:
            world = worlds[bone]
            height = height + (world[:, 1, :3] @ (points - places[bone]).T + world[:, 1, 3:]) * weights[bone]
    return height.min(1)


def needed(t, turns, others, slack=0.014):
    """The frames that are needed so that straight lines between them stay close to the curves."""
    curves = np.concatenate([*turns.values(), others * 0.3], 1)
    keep = [0]
    while keep[-1] < len(t) - 1:
        start, end = keep[-1], keep[-1] + 1
        while end + 1 < len(t):
            share = ((t[start:end + 2] - t[start]) / (t[end + 1] - t[start]))[:, None]
            line = curves[start] + (curves[end + 1] - curves[start]) * share
            if np.abs(line - curves[start:end + 2]).max() > slack:
                break
            end += 1
        keep.append(end)
    return np.array(keep)
