"""Rigid pieces, for machines, houses, eyes, teeth and claws.

Most functions return a Piece that belongs to one bone. `colour` is '#RRGGBB', or a pair with its glow:
('#FFD070', .25)."""
from dataclasses import dataclass

import numpy as np

from models.glb import linear


@dataclass
class Piece:
    points: np.ndarray
    normals: np.ndarray
    colours: np.ndarray
    triangles: np.ndarray
    weights: dict               # bone -> how much it moves each point, compared with the other bones

    def placed(self, at=(0, 0, 0), nod=0, tip=0, turn=0, size=1):
        """Returns a copy that is scaled, then turned, then moved."""
        matrix = rotation(nod, tip, turn)
        return Piece(self.points * size @ matrix.T + at, self.normals @ matrix.T, self.colours, self.triangles, self.weights)

    def mirrored(self):
        """Returns a mirrored copy for the right side. Weights of a left bone go to the right one."""
        flip = np.array([-1, 1, 1])
        weights = {bone[:-1] + "R" if bone.endswith("L") else bone: share for bone, share in self.weights.items()}
        return Piece(self.points * flip, self.normals * flip, self.colours, self.triangles[:, ::-1], weights)


def rotation(nod, tip, turn):
    """Returns the rotation matrix for three angles in degrees: nod forward, then tip to the model's left,
    then turn to its left. y is up, and the model looks along +z."""
    (cx, cy, cz), (sx, sy, sz) = np.cos(np.radians((nod, turn, -tip))), np.sin(np.radians((nod, turn, -tip)))
    x = np.array([[1, 0, 0], [0, cx, -sx], [0, sx, cx]])
    y = np.array([[cy, 0, sy], [0, 1, 0], [-sy, 0, cy]])
    z = np.array([[cz, -sz, 0], [sz, cz, 0], [0, 0, 1]])
    return y @ z @ x


def upright(direction):
    """Returns a rotation that turns the y axis into this direction."""
    up = np.asarray(direction, float) / np.linalg.norm(direction)
    side = np.cross(up, (0, 0, 1) if abs(up[2]) < 0.9 else (0, 1, 0))
    side /= np.linalg.norm(side)
    return np.stack([side, up, np.cross(side, up)], 1)


def tint(colour):
    return linear(*colour) if isinstance(colour, tuple) else linear(colour)


def join(bone, *pieces):
    """Joins pieces to one, which belongs to one bone."""
    start = np.cumsum([0] + [len(piece.points) for piece in pieces])
    return Piece(*(np.concatenate([getattr(piece, name) for piece in pieces]) for name in ("points", "normals", "colours")),
                 np.concatenate([piece.triangles + first for piece, first in zip(pieces, start)]), {bone: np.ones(start[-1])})


def faceted(bone, polygons, colours):
    """Returns flat polygons as a Piece. Each polygon is a list of its corners, counter-clockwise seen from
    outside. `colours` is one colour for all, or a list with one for each."""
    if not isinstance(colours, list):
        colours = [colours] * len(polygons)
    points, normals, paint, triangles = [], [], [], []
    for polygon, colour in zip(polygons, colours):
        polygon = np.asarray(polygon, float)
        normal = np.cross(polygon - polygon[0], np.roll(polygon, -1, 0) - polygon[0]).sum(0)
        first = len(points)
        triangles += [(first, first + i, first + i + 1) for i in range(1, len(polygon) - 1)]
        points += list(polygon)
        normals += [normal / max(np.linalg.norm(normal), 1e-9)] * len(polygon)
        paint += [tint(colour)] * len(polygon)
    return Piece(np.array(points), np.array(normals), np.array(paint), np.array(triangles), {bone: np.ones(len(points))})


def lathe(bone, profile, colours, sides=8, start=(0, 0, 0), direction=(0, 1, 0), squash=1):
    """Turns a profile around an axis, as on a lathe. The profile is [(radius, height), ...] from bottom to
    top. `colours` is one colour, or a list with one for each band between two points of the profile. If a
    band's colour is itself a list, its colours alternate around the axis, like staves or tiles.

    With more than six sides, the shape looks round: only edges of the profile that bend by more than 50 degrees stay sharp."""
    profile = np.asarray(profile, float)
    angle = np.arange(sides) / sides * 2 * np.pi
    circle = np.stack([np.sin(angle), np.zeros(sides), np.cos(angle) * squash], 1)
    outward = circle / (1, 1, squash ** 2)
    outward /= np.linalg.norm(outward, axis=1, keepdims=True)
    rings = profile[:, :1, None] * circle + profile[:, 1:, None] * (0, 1, 0)
    bands = len(profile) - 1
    colours = colours if isinstance(colours, list) else [colours] * bands
    polygons, paint, normals = [], [], []
    slant = np.diff(profile, axis=0)[:, ::-1] * (1, -1)         # the normal of each band: outwards, upwards
    slant /= np.linalg.norm(slant, axis=1, keepdims=True) + 1e-9
    for band in range(bands):
        low, high = (slant[band] + slant[other] if 0 <= other < bands and slant[band] @ slant[other] > .64 else slant[band]
                     for other in (band - 1, band + 1))
        for side in range(sides):
            after = (side + 1) % sides
            corners = [(rings[band, side], side, low), (rings[band, after], after, low), (rings[band + 1, after], after, high), (rings[band + 1, side], side, high)]
            if profile[band, 0] == 0:
                corners = corners[1:]
            elif profile[band + 1, 0] == 0:
                corners = corners[:3]
            polygons.append([corner for corner, _, _ in corners])
            shades = colours[band] if isinstance(colours[band], list) else [colours[band]]
            paint.append(shades[(side + band // 2) % len(shades)])
            normals += [outward[i] * out + (0, up, 0) for _, i, (out, up) in corners]
    piece = faceted(bone, polygons, paint)
    if sides > 6:
        piece.normals = np.array(normals) / np.linalg.norm(normals, axis=1, keepdims=True)
    matrix = upright(direction)
    piece.points, piece.normals = piece.points @ matrix.T + start, piece.normals @ matrix.T
    return piece


def gem(bone, base, tip, radius, colour="#FFF0D0", sides=5, squash=1):
    """Returns a tooth, claw or spike: a little thicker above its base, with a sharp tip. A `squash` below 1
    makes it flat like a blade."""
    length = np.linalg.norm(np.subtract(tip, base))
    return lathe(bone, [(radius * 0.8, 0), (radius, length * 0.35), (0, length)], colour, sides, base, np.subtract(tip, base), squash=squash)


def block(bone, at, half, colour, chamfer=0.05, edge=None, **turn):
    """Returns a box with chamfered edges. Give small or flat boxes sharp edges, with `chamfer` 0. `edge` is the colour of the
    chamfers, if it differs."""
    half = np.asarray(half, float)
    inner = half - chamfer
    polygons, colours = [], []
    for axis in range(3):
        u, v = (axis + 1) % 3, (axis + 2) % 3
        for side in (-1, 1):
            face = np.zeros((4, 3))
            face[:, axis] = side * half[axis]
            face[:, u] = inner[u] * np.array([-1, 1, 1, -1])
            face[:, v] = inner[v] * np.array([-1, -1, 1, 1])
            polygons.append(face[::side])
            colours.append(colour)
        for su in (-1, 1) if chamfer else ():           # the chamfers of the four edges that run along this axis
            for sv in (-1, 1):
                rim = np.zeros((4, 3))
                rim[:, axis] = inner[axis] * np.array([-1, 1, 1, -1])
                rim[:, u] = su * np.array([half[u], half[u], inner[u], inner[u]])
                rim[:, v] = sv * np.array([inner[v], inner[v], half[v], half[v]])
                polygons.append(rim[::-su * sv])
                colours.append(edge or colour)
    for signs in np.array(np.meshgrid((-1, 1), (-1, 1), (-1, 1))).T.reshape(-1, 3) if chamfer else ():
        corner = (inner + np.eye(3) * chamfer) * signs
        polygons.append(corner[::int(signs.prod())])
        colours.append(edge or colour)
    return faceted(bone, polygons, colours).placed(at, **turn)


def plate(bone, outline, thick, colour, rim=None, at=(0, 0, 0), **turn):
    """Returns an upright flat plate. `outline` is [(x, y), ...], counter-clockwise seen from the front.
    Straight lines from the mean of its corners to each corner must stay inside it."""
    outline = np.asarray(outline, float)
    front = np.concatenate([outline, np.full((len(outline), 1), thick / 2)], 1)
    back = front * (1, 1, -1)
    middle = front.mean(0)
    # A polygon is split into triangles that meet in its first point. Begin with the middle, so that the
    # outline may have dents.
    polygons = [[middle, *front, front[0]], [middle * (1, 1, -1), back[0], *back[::-1]]]
    polygons += [(front[j], front[i], back[i], back[j]) for i, j in enumerate(np.roll(np.arange(len(outline)), -1))]
    colours = [colour] * 2 + [rim or colour] * len(outline)
    return faceted(bone, polygons, colours).placed(at, **turn)


def globe(bone, at, radius, bands, direction=(0, 0, 1), sides=16, rim=0):
    """Returns a smooth ball, or a part of one. `direction` points to its pole. `bands` is [(degrees, colour),
    ...]: each colour ends at these degrees from the pole, where the next one begins. `rim` adds a ring
    that reaches from the open edge inwards, by this share of the radius."""
    points, normals, paint, triangles = [], [], [], []
    angle = np.arange(sides) / sides * 2 * np.pi

    def circle(degrees, size=1.0):
        flat, high = np.sin(np.radians(degrees)), np.cos(np.radians(degrees))
        return np.stack([np.sin(angle) * flat, np.full(sides, high), np.cos(angle) * flat], 1) * size

    def strip(upper, lower, upper_normals, lower_normals, colour):
        first = sum(map(len, points))
        points.extend((upper, lower))
        normals.extend((upper_normals, lower_normals))
        paint.append(np.tile(tint(colour), (2 * sides, 1)))
        for i in range(sides):
            a, b = first + i, first + (i + 1) % sides
            triangles.extend([(a, a + sides, b + sides), (a, b + sides, b)])
    start = 0
    for end, colour in bands:
        steps = max(1, round((end - start) / 26))
        for step in range(steps):
            upper, lower = (circle(start + (end - start) * (step + more) / steps) for more in (0, 1))
            strip(upper, lower, upper, lower, colour)
        start = end
    if rim:
        edge = circle(start)
        facing = np.tile((0, -1.0, 0), (sides, 1))
        strip(edge, edge * (1 - rim), facing, facing, colour)
    matrix = upright(direction)
    triangles = np.array(triangles)
    points = np.concatenate(points)
    a, b, c = points[triangles.T]
    # Leave out triangles without area, which lie at the pole.
    triangles = triangles[np.linalg.norm(np.cross(b - a, c - a), axis=1) > 1e-9]
    return Piece(points * radius @ matrix.T + at, np.concatenate(normals) @ matrix.T, np.concatenate(paint), triangles, {bone: np.ones(len(points))})
