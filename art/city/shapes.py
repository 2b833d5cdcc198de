"""The basic shapes: functions such as `box()`, which return one Piece in one colour.

The edges of chamfers have the normals of the flat faces beside them. So edges look round and need no
additional vertices."""
import itertools

import numpy as np

from city.solids import Piece, plane_of
from models.glb import linear


def paint(colour, glow=1.0):
    return linear(colour, glow) if isinstance(colour, str) else np.asarray(colour, float)


def face(points, normals, colour):
    points = np.asarray(points, float)
    return np.hstack([points, np.broadcast_to(normals, points.shape), np.tile(colour, (len(points), 1))])


def flat(points, colour):
    """Returns a flat polygon with the normal of its own plane. `points` run counter-clockwise seen from
    outside."""
    return face(points, plane_of(np.asarray(points, float))[:3], colour)


def box(size, colour, chamfer=.05, hide="", top=1.0):
    """Returns a box with chamfered edges. `hide` names sides that nobody sees, such as "-y" if it stands on
    something, or "-z" if it hangs on a wall. `top` below 1 makes the upper end narrower."""
    half = np.array(size, float) / 2
    chamfer = min(chamfer, half.min() * .8)
    hidden = {("xyz".index(name[1]), -1 if name[0] == "-" else 1) for name in hide.split()}
    axes = np.eye(3)

    def corner(signs, axis):
        inset = [0 if i == axis or (i, signs[i]) in hidden else chamfer for i in range(3)]
        return signs * (half - inset)

    def outward(points, normals):
        points, normals = np.array(points), np.array(normals)
        if plane_of(points)[:3] @ points.mean(0) < 0:
            points, normals = points[::-1], normals[::-1]
        points[:, [0, 2]] *= np.where(points[:, 1:2] > 0, top, 1)
        return face(points + [0, half[1], 0], normals, colour)

    faces = []
    for a, s in itertools.product(range(3), (-1, 1)):
        if (a, s) in hidden:
            continue
        b, c = (a + 1) % 3, (a + 2) % 3
        signs = [np.array(axes[a] * s + axes[b] * u + axes[c] * v) for u, v in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
        faces.append(outward([corner(g, a) for g in signs], [axes[a] * s] * 4))
        for t in (-1, 1):       # the chamfers between this side of the box and its two neighbours on axis `b`
            if chamfer and (b, t) not in hidden:
                ends = [np.array(axes[a] * s + axes[b] * t + axes[c] * w) for w in (-1, 1)]
                faces.append(outward([corner(ends[0], a), corner(ends[1], a), corner(ends[1], b), corner(ends[0], b)],
                                     [axes[a] * s, axes[a] * s, axes[b] * t, axes[b] * t]))
    for signs in map(np.array, itertools.product((-1., 1.), repeat=3)):
        if chamfer and not any((i, signs[i]) in hidden for i in range(3)):
            faces.append(outward([corner(signs, i) for i in range(3)], [axes[i] * signs[i] for i in range(3)]))
    slope = half[[0, 2]] * (1 - top) / (2 * half[1])
    solid = np.vstack([axes, -axes])
    solid[[0, 3], 1], solid[[2, 5], 1] = slope[0], slope[1]
    length = np.linalg.norm(solid, axis=1, keepdims=True)
    reach = [half[0], 2 * half[1], half[2], half[0], 0, half[2]]
    return Piece(faces, np.column_stack([solid, reach]) / length)


def plate(size, colour, thick=.05, bevel=None):
    """Returns a plate that hangs on a wall and faces +z, with slanting sides: ten triangles. With `thick` 0
    it is flat and has two."""
    w, h = size[0] / 2, size[1] / 2
    inset = min(thick if bevel is None else bevel, w * .5, h * .5)
    back = np.array([(-w, -h, 0), (w, -h, 0), (w, h, 0), (-w, h, 0)])
    front = np.array([(-w + inset, -h + inset, thick), (w - inset, -h + inset, thick), (w - inset, h - inset, thick),
                      (-w + inset, h - inset, thick)])
    faces = [face(front, (0, 0, 1), colour)]
    if thick:
        faces += [flat([back[i], back[(i + 1) % 4], front[(i + 1) % 4], front[i]], colour) for i in range(4)]
    return Piece(faces, np.array([(1, 0, 0, w), (-1, 0, 0, w), (0, 1, 0, h), (0, -1, 0, h), (0, 0, 1, thick), (0, 0, -1, 0.)]))


def frame(size, colour, rim=.07, thick=.07):
    """Returns a frame of four bars that faces +z: 24 triangles."""
    w, h = size[0] / 2, size[1] / 2
    ring = lambda inset, z: np.array([(-w + inset, -h + inset, z), (w - inset, -h + inset, z), (w - inset, h - inset, z),
                                      (-w + inset, h - inset, z)])
    loops = [ring(0, 0), ring(.02, thick), ring(rim, thick), ring(rim + .01, 0)]
    return Piece([flat([a[i], a[(i + 1) % 4], b[(i + 1) % 4], b[i]], colour) for a, b in zip(loops, loops[1:]) for i in range(4)])


def turned(profile, colour, sides=8, smooth=False):
    """Returns a shape that is turned as on a lathe, for wheels, lamps, domes and chimneys. `profile` lists
    (radius, height) from bottom to top. With `smooth`, only edges that bend by more than 50 degrees stay
    sharp."""
    angles = (np.arange(sides) + .5) / sides * 2 * np.pi
    circle = np.column_stack([np.sin(angles), np.zeros(sides), np.cos(angles)])
    profile, faces = np.array(profile, float), []
    ways = np.diff(profile, axis=0)[:, ::-1] * (1, -1)      # the normal of each band of the profile
    ways /= np.linalg.norm(ways, axis=1, keepdims=True)
    for band, ((r0, y0), (r1, y1)) in enumerate(zip(profile, profile[1:])):
        # The normals at this band's lower and upper edge. Each is the mean with the neighbouring band's
        # normal, unless the edge between them is sharp.
        bends = []
        for other in (band - 1, band + 1):
            meets = 0 <= other < len(ways) and ways[band] @ ways[other] > .64
            bends.append(ways[band] + ways[other] if meets else ways[band])
        for i in range(sides):
            a, b = circle[i], circle[(i + 1) % sides]
            keep = [0, 1, 2, 3] if r0 and r1 else [0, 1, 2] if r0 else [0, 2, 3]
            corners = np.array([a * r0 + [0, y0, 0], b * r0 + [0, y0, 0], b * r1 + [0, y1, 0], a * r1 + [0, y1, 0]])[keep]
            if smooth:
                normals = np.array([v * bend[0] + [0, bend[1], 0] for v,
                                    bend in zip((a, b, b, a), (bends[0], bends[0], bends[1], bends[1]))])[keep]
                faces.append(face(corners, normals / np.linalg.norm(normals, axis=1, keepdims=True), colour))
            else:
                faces.append(flat(corners, colour))
    for (r, y), up in ((profile[0], -1), (profile[-1], 1)):
        if r:
            faces.append(face((circle * r + [0, y, 0])[::up], (0, up, 0), colour))
    solid = np.vstack([np.column_stack([circle, np.full(sides, profile[:, 0].max())]),
                       [(0, 1, 0, profile[:, 1].max()), (0, -1, 0, -profile[:, 1].min())]])
    return Piece(faces, solid)


def slab(outline, colour, thick=.1, bevel=.03, side=None):
    """Returns a flat board that faces +z, for gables, stars, arrows and signs. `outline` is [(x, y), ...],
    counter-clockwise, and every corner must be visible from its middle. With `bevel` 0 it has half the
    triangles."""
    outline, side = np.array(outline, float), colour if side is None else side
    middle = outline.mean(0)
    inner = middle + (outline - middle) * (1 - bevel / np.linalg.norm(outline - middle, axis=1, keepdims=True))
    at = lambda points, z: np.column_stack([points, np.full(len(points), z)])
    loops = [at(inner, -thick / 2), at(outline, -thick / 2 + bevel), at(outline, thick / 2 - bevel), at(inner, thick / 2)]
    if not bevel:
        loops = loops[1:3]
    faces, count = [], len(outline)
    for a, b in zip(loops, loops[1:]):
        faces += [flat([a[i], a[(i + 1) % count], b[(i + 1) % count], b[i]], side) for i in range(count)]
    for i in range(count):
        j = (i + 1) % count
        faces.append(face([loops[-1][i], loops[-1][j], [*middle, thick / 2]], (0, 0, 1), colour))
        faces.append(face([loops[0][j], loops[0][i], [*middle, -thick / 2]], (0, 0, -1), colour))
    return Piece(faces)


def ring(radius, thick, colour, sides=12, section=6, squash=1.0):
    """Returns an upright ring that faces +z. `radius` reaches to the middle of the tube, and `thick` is the
    tube's own radius."""
    def point(i, j):
        a, b = 2 * np.pi * i / sides, 2 * np.pi * (j + .5) / section
        out = np.array([np.cos(a), np.sin(a), 0])
        normal = out * np.cos(b) + np.array([0, 0, np.sin(b)])
        return out * (radius + thick * np.cos(b)) + [0, 0, thick * squash * np.sin(b)], normal
    faces = []
    for i, j in itertools.product(range(sides), range(section)):
        points, normals = zip(*[point(i, j), point(i + 1, j), point(i + 1, j + 1), point(i, j + 1)])
        faces.append(face(points, np.array(normals), colour))
    return Piece(faces)


def blob(balls, colour, detail=2, soft=.25):
    """Returns balls (x, y, z, radius) that have grown together, for tree tops, clouds and smoke. All of the
    surface must be visible from the middle of the first ball."""
    balls = np.array(balls, float)

    def field(points):
        away = np.linalg.norm(points[:, None] - balls[:, :3], axis=2) - balls[:, 3]
        result = away[:, 0]
        for other in away.T[1:]:
            overlap = np.maximum(soft - abs(result - other), 0) / soft
            result = np.minimum(result, other) - overlap * overlap * soft / 4
        return result

    ways, triangles = sphere(detail)
    near, far = np.zeros(len(ways)), np.full(len(ways), np.abs(balls).sum())
    for _ in range(24):
        half = (near + far) / 2
        out = field(balls[0, :3] + ways * half[:, None]) > 0
        near, far = np.where(out, near, half), np.where(out, half, far)
    points = balls[0, :3] + ways * near[:, None]
    normals = np.column_stack([field(points + step) - field(points - step) for step in np.eye(3) * .02])
    normals /= np.linalg.norm(normals, axis=1, keepdims=True)
    return Piece([face(points[t], normals[t], colour) for t in triangles])


def sphere(detail):
    """Returns the corners (as directions) and triangles of a ball with 20 x 4^detail triangles, made from an
    icosahedron."""
    g = (1 + 5 ** .5) / 2
    tips = np.array([(-1, g, 0), (1, g, 0), (-1, -g, 0), (1, -g, 0), (0, -1, g), (0, 1, g),
                     (0, -1, -g), (0, 1, -g), (g, 0, -1), (g, 0, 1), (-g, 0, -1), (-g, 0, 1)])
    triangles = tips[np.array([(0, 11, 5), (0, 5, 1), (0, 1, 7), (0, 7, 10), (0, 10, 11), (1, 5, 9), (5, 11, 4),
                               (11, 10, 2), (10, 7, 6), (7, 1, 8), (3, 9, 4), (3, 4, 2), (3, 2, 6), (3, 6, 8),
                               (3, 8, 9), (4, 9, 5), (2, 4, 11), (6, 2, 10), (8, 6, 7), (9, 8, 1)])]
    for _ in range(detail):
        a, b, c = triangles.transpose(1, 0, 2)
        triangles = np.concatenate([np.stack(t, 1) for t in ((a, a + b, a + c), (a + b, b, b + c), (a + c, b + c, c),
                                                             (a + b, b + c, a + c))])
        triangles = triangles / np.linalg.norm(triangles, axis=2, keepdims=True)
    corners = (triangles / np.linalg.norm(triangles, axis=2, keepdims=True)).reshape(-1, 3)
    corners, index = np.unique(np.round(corners, 6), axis=0, return_inverse=True)
    return corners, index.reshape(-1, 3)
