"""Builds a figure, such as a monster or a soldier, from its skeleton, round solids, rigid pieces and eyes, darkens
the corners, and writes the .glb file."""
import numpy as np

from models import moves
from models.fields import Solid, ball, box, limb
from models.glb import Glb
from models.pieces import gem, globe

EYE, PUPIL, TEETH, MOUTH, TONGUE = "#FFF3D2 glass", "#1C1030 glass", "#FFF0D0", "#8A1F3F", "#FF8C9C"
# The colour of dark corners, multiplied with that of the surface: violet, never grey.
CORNER = np.array((.42, .30, .50))
# How much less red, green and blue a tooth has at its root.
ROOT = np.array((.08, .2, .4))


def stand(hips=1.25, chest=2.1, neck=2.7, head=2.95, jaw=(2.85, .3), eyes=(3.7, .5), arm=(.8, 2.4, .05), fore=(1.2, 2.0, .15),
          hand=(1.5, 1.7, .3), leg=(.5, 1.05, 0), shin=(.58, .6, .05), foot=(.6, .25, .05), **more):
    """Returns the position of each joint. A number is the height of a joint in the middle of the body; a pair
    is (height, distance forward); three numbers are x, y and z. `more` are joints that only some bodies have:
    tail1-3, earL, wing1-2L."""
    places = {"root": 0, "hips": hips, "chest": chest, "neck": neck, "head": head, "jaw": jaw, "lids": eyes,
              "armL": arm, "foreL": fore, "handL": hand, "legL": leg, "shinL": shin, "footL": foot, **more}
    for bone, place in list(places.items()):
        place = (place,) if np.isscalar(place) else place
        places[bone] = np.array(place if len(place) == 3 else (0, *place, 0)[:3], float)
        if bone.endswith("L"):
            places[bone[:-1] + "R"] = places[bone] * (-1, 1, 1)
    places["spine"] = (places["hips"] + places["chest"]) / 2
    return places


NEXT = {"arm": "fore", "fore": "hand", "leg": "shin", "shin": "foot", "tail1": "tail2", "tail2": "tail3"}


class Figure:
    made_of = "vinyl"       # of what everything is made whose colour names no stuff

    def __init__(self, places, style=moves.Style()):
        self.places, self.style = places, style
        self.solids, self.pieces, self.sprays = [], [], []
        self.shade = []      # shapes that are not drawn and only darken corners, for bodies made of rigid pieces

    def solid(self, colour, triangles, **options):
        self.solids.append(Solid(colour, triangles, **options))
        return self.solids[-1]

    def spray(self, colour, area, soft=.5, strength=1, on=None):
        """Tints the surface as with an airbrush: with full strength inside `area`, and less and less up to the distance
        `soft` from it. With `on`, tints only what has this colour. Both colours are linear red, green and blue."""
        self.sprays.append((colour, area, soft, strength, on))

    def flesh(self, solid, join=0.2, **bones):
        """Adds a round limb from each named joint to the next one: armL=(radius at armL, radius at foreL).
        The right side is added too."""
        for bone, (thick, thin) in bones.items():
            after = NEXT[bone.rstrip("LR")] + ("L" if bone.endswith("L") else "")
            solid.add(bone, limb(self.places[bone], self.places[after], thick, thin), join)

    def jaw(self, colour, at, half, inside=MOUTH, tongue=TONGUE):
        """Adds a lower jaw with its inside and a tongue. `at` is (height, distance forward), and `half` is half
        of its width, height and length. Its underside has the same colour: in another one, it would look like a collar."""
        (up, forward), (x, y, z) = at, half
        jaw = self.solid(colour, 700)
        jaw.add("jaw", box((0, up, forward), half, y * .9))
        jaw.paint(inside, box((0, up + y + .04, forward), (x - .17, .14, z - .17), .05))
        self.solid(tongue, 180).add("jaw", ball((0, up + y - .01, forward + .1), (x * .42, .09, z * .6)))

    def teeth(self, bone, *rows, colour=TEETH):
        """Adds pairs of teeth or horns. Each row is (base, tip, radius) of the left one."""
        for base, tip, radius in rows:
            tooth = gem(bone, base, tip, radius, colour)
            root = 1 - np.linalg.norm(tooth.points - base, axis=1) / np.linalg.norm(np.subtract(tip, base))
            tooth.colours[:, :3] *= 1 - np.clip(root, 0, 1)[:, None] * ROOT
            self.add(tooth, both=True)

    def claws(self, bone, base, tip, radius, apart, colour=TEETH):
        """Adds three claws to a left foot or hand, and mirrored ones to the right. `apart` is the distance
        from one claw to the next."""
        for side in (-apart, 0, apart):
            self.teeth(bone, (np.add(base, (side, 0, 0)), np.add(tip, (side * 1.3, 0, 0)), radius), colour=colour)

    def add(self, *pieces, both=False):
        """Adds rigid pieces, each of which moves with one bone. With `both`, also adds their mirror images on the
        right."""
        self.pieces += pieces
        if both:
            self.pieces += [piece.mirrored() for piece in pieces]

    def eyes(self, apart, size, lid, look=(-.16, -.08, 1), slant=22, open_=24, pupil=.42, white=EYE, right=None, iris=None):
        """Adds two eyeballs at the joint `lids`, or a single one if `apart` is 0. `slant` is by how many
        degrees the lids fall towards the nose: angry above 0, sleepy below. `open_` is how far they are
        tilted back, `look` the direction in which the left eye looks at rest, and `right` the radius of the
        right eyeball if it differs. With `iris`, a ring of this colour lies around the pupil. Each eyeball has a bone of its own,
        which the game turns."""
        tilt, lean = np.radians((slant, open_))
        edge = np.degrees(np.arcsin(pupil))
        for side, radius in ((1, size), (-1, right or size))[:2 if apart else 1]:
            bone = "eye" if not apart else "eyeL" if side > 0 else "eyeR"
            at = self.places[bone] = self.places["lids"] + (apart * side, 0, 0)
            gaze = np.array((look[0] * side, *look[1:])) / np.linalg.norm(look)
            pole = (-np.sin(tilt) * side, np.cos(tilt) * np.cos(lean), -np.sin(lean))
            rings = [(edge * .62, PUPIL), (edge, iris)] if iris else [(edge, PUPIL)]
            # The back of an eyeball is always inside the head.
            eyeball = globe(bone, at, radius, [*rings, (150, (white, .92))], gaze, 18)
            # Darken the eyeball upwards, as if the lid cast a shadow on it: that makes it look deep.
            eyeball.colours[:, :3] *= 1 - np.clip((eyeball.points - at) @ (0, 1, .2) / radius + .1, 0, 1)[:, None] * (.6, .66, .5)
            self.shade.append(ball(at, radius * 1.02))
            self.add(eyeball, globe(bone, at, radius * 1.012, [(edge * 0.36, ("#FFFFFF", 0))], gaze + (.2, .26, 0), 8),
                     globe(bone, at, radius * 1.012, [(edge * 0.18, ("#FFFFFF", 0))], gaze + (-.16, -.2, 0), 6),
                     globe("lids", at, radius * 1.16, [(88, lid)], pole, 18, rim=.2))

    def save(self, path):
        pieces = [solid.mesh() for solid in self.solids] + self.pieces
        points, normals, colours = (np.concatenate([getattr(piece, name) for piece in pieces]) for name in ("points", "normals", "colours"))
        plain = colours.copy()
        start = np.cumsum([0] + [len(piece.points) for piece in pieces])
        triangles = np.concatenate([piece.triangles + first for piece, first in zip(pieces, start)])
        weights = {bone: np.zeros(len(points)) for bone in self.places}
        for piece, first in zip(pieces, start):
            for bone, share in piece.weights.items():
                weights[bone][first:first + len(piece.points)] += share
        for colour, area, soft, strength, on in self.sprays:
            share = np.clip(1 - area(points) / soft, 0, 1)
            share = share * share * (3 - 2 * share) * strength
            if on is not None:
                share *= np.abs(plain[:, :3] - on).max(1) < 1e-6
            colours[:, :3] += (colour - colours[:, :3]) * share[:, None]
        colours[:, :3] *= self._shade(points, normals)

        file = Glb(self.made_of)
        bones, skin = moves.skeleton(file, self.places)
        table = np.stack(list(weights[bone] for bone in bones), 1)
        joints = np.argsort(-table, 1)[:, :4]
        shares = np.take_along_axis(table, joints, 1)
        shares /= shares.sum(1, keepdims=True)
        shares[shares < 0.02] = 0
        joints[shares == 0] = 0
        file.node("body", mesh=file.mesh(points, normals, colours, triangles, joints, shares), skin=skin)
        moves.animate(file, bones, self.places, points, weights, self.style)
        file.save(path)
        return len(triangles)

    def _shade(self, points, normals):
        """Returns a factor for the colour of each point. It is lower in corners, so that they are darker."""
        closed, shapes = 0, [solid.field for solid in self.solids] + self.shade
        for reach in (0.08, 0.16, 0.3, 0.5):
            free = np.min([shape(points + normals * reach) for shape in shapes], 0)
            closed = closed + np.clip((reach - free) / reach, 0, 1) / 4
        return 1 - (1 - CORNER) * np.clip(closed * 1.2, 0, 1)[:, None]
