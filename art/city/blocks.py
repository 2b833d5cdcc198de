"""Builds models from simple pieces with chamfered edges, such as boxes. They become one mesh with colours and shades.

    from city.blocks import Blocks

    hut = Blocks()
    hut.box((2, 1.6, 2), "#F5B98A")                          # width, height, depth; stands on `at`
    hut.plate((.5, .6), "#6F86A8", at=(0, 1, 1), glow=.75)   # flat, faces +z; `at` is its middle
    hut.turned([(.3, 0), (.2, .5), (0, .6)], "#FFC233", at=(0, 1.6, 0))      # (radius, height), as on a lathe
    hut.save("hut.glb")

What a piece is made of can stand after its colour: "#FFC233 tin", or YELLOW + " tin". Everything else is of painted wood, or
of the stuff that `save` names.

y is up, and a model looks along +z. Each shape can be moved when it is added: at, turn (to the left, seen from above),
tilt (forward), lean (to its right), scale. Angles are in degrees. shapes.py has the shapes, solids.py cuts them.
"""
import numpy as np

from city import shapes
from city.shapes import paint
from city.solids import Piece, inside, outside, split

from models.glb import Glb

# The colour of dark corners, multiplied with that of the surface: violet, never grey.
SHADE = np.array([.42, .30, .50])
BRIGHTNESS = np.array([.2126, .7152, .0722])    # how much red, green and blue add to how light a colour looks
MIDDLE = .2                             # the lightness that `calm` brings colours nearer to
DUST = np.array([.34, .29, .28])        # the tone of the dust on ruins


class Blocks:
    def __init__(self):
        self.pieces = []

    def put(self, piece, at=(0, 0, 0), **move):
        self.pieces.append(piece.moved(at, **move))
        return self

    def add(self, other, at=(0, 0, 0), **move):
        """Adds copies of all pieces of another model, moved to `at`. They get the same group, so that wreck.py
        lets them stand or fall together."""
        group = len(self.pieces)
        for piece in other.pieces:
            self.put(piece, at, **move)
            self.pieces[-1].group = group
        return self

    def box(self, size, colour, at=(0, 0, 0), glow=1.0, chamfer=.05, hide="", top=1.0, **move):
        return self.put(shapes.box(size, paint(colour, glow), chamfer, hide, top), at, **move)

    def plate(self, size, colour, at=(0, 0, 0), glow=1.0, thick=.05, bevel=None, **move):
        return self.put(shapes.plate(size, paint(colour, glow), thick, bevel), at, **move)

    def panel(self, points, colour, glow=1.0):
        """Adds one flat polygon. `points` run counter-clockwise seen from outside."""
        return self.put(Piece([shapes.flat(points, paint(colour, glow))]))

    def frame(self, size, colour, at=(0, 0, 0), rim=.07, thick=.07, **move):
        return self.put(shapes.frame(size, paint(colour), rim, thick), at, **move)

    def turned(self, profile, colour, at=(0, 0, 0), glow=1.0, sides=8, smooth=None, **move):
        """Adds a shape that is turned as on a lathe. It looks round if it has more than six sides, unless `smooth` says
        otherwise."""
        return self.put(shapes.turned(profile, paint(colour, glow), sides, sides > 6 if smooth is None else smooth), at, **move)

    def slab(self, outline, colour, at=(0, 0, 0), glow=1.0, thick=.1, bevel=.03, side=None, **move):
        return self.put(shapes.slab(outline, paint(colour, glow), thick, bevel, None if side is None else paint(side, glow)), at,
                        **move)

    def ring(self, radius, thick, colour, at=(0, 0, 0), sides=12, section=6, squash=1.0, **move):
        return self.put(shapes.ring(radius, thick, paint(colour), sides, section, squash), at, **move)

    def blob(self, balls, colour, at=(0, 0, 0), glow=1.0, detail=2, soft=.25, **move):
        return self.put(shapes.blob(balls, paint(colour, glow), detail, soft), at, **move)

    def repaint(self, colour, low, high, glow=1.0):
        """Colours a part of the piece that was added last: what lies in the box between the corners `low` and
        `high`. For stripes and windows."""
        piece, solid = self.pieces[-1], np.vstack([np.column_stack([np.eye(3), high]),
                                                   np.column_stack([-np.eye(3), -np.array(low, float)])])
        rest = [left for face in piece.faces for left in outside(face, solid)]
        inner = [part for part in (inside(face, solid) for face in piece.faces) if part is not None]
        piece.faces = rest + [np.hstack([part[:, :6], np.tile(paint(colour, glow), (len(part), 1))]) for part in inner]
        return self

    def recoloured(self, old, new):
        """Replaces one colour by another in all pieces. They stay of the same stuff."""
        old, new = paint(old)[:4], paint(new)[:4]
        for piece in self.pieces:
            for face in piece.faces:
                face[(np.abs(face[:, 6:10] - old) < 1e-6).all(1), 6:10] = new
        return self

    def dusty(self, ground, share=1.0):
        """Covers the model with dust, so that it does not draw attention from the fight: all colours become
        similar, and nearly as light as the ground. Nothing glows any more."""
        dust = dust_on(ground)
        for piece in self.pieces:
            for face in piece.faces:
                light = np.maximum(face[:, 6:9] @ BRIGHTNESS, .001)[:, None]
                own = face[:, 6:9] / light * (dust @ BRIGHTNESS)
                colour = np.clip(dust + (own - dust) * .62, 0, 1) * (light / .3) ** .12
                face[:, 6:9] += (np.clip(colour, 0, 1) - face[:, 6:9]) * share
                face[:, 9] = 1
        return self

    def mesh(self, ground=2.0, grid=1.1, among=(), calm=0):
        """Returns positions, normals, colours and triangles. The model becomes darker towards the ground over
        the lowest `ground` units. Large blocks are first cut every `grid` units, so that the shade has
        vertices where it changes; 0 cuts nothing. `among` are pieces of other models that also darken the
        corners of this one. `calm` is for scenery: from 0 to 1, it makes light and dark colours more alike, so
        that characters have the strongest contrast in the picture. Hues stay."""
        faces = [face for piece in self.pieces for face in (sliced(piece, grid) if grid and piece.solid is not None else piece.faces)]
        rows, triangles, count = np.vstack(faces), [], 0
        for corners in map(len, faces):
            triangles += [(count, count + i, count + i + 1) for i in range(1, corners - 1)]
            count += corners
        rows[:, 3:6] /= np.linalg.norm(rows[:, 3:6], axis=1, keepdims=True) + 1e-9
        _, first, where = np.unique(np.round(rows, 4), axis=0, return_index=True, return_inverse=True)
        rows, triangles = rows[first], where.reshape(-1)[np.array(triangles)]
        a, b, c = rows[triangles][:, :, :3].transpose(1, 0, 2)
        triangles = triangles[np.linalg.norm(np.cross(b - a, c - a), axis=1) > 1e-7]
        places, normals, colours = rows[:, :3], rows[:, 3:6], rows[:, 6:].copy()
        closed = occlusion([*self.pieces, *among], places, normals)[:, None]
        dull = colours[:, 3:4] > .9      # true for vertices that do not glow: only these are darkened
        colours[:, :3] *= np.where(dull, 1 + (SHADE - 1) * closed, 1)
        if ground:
            low = np.clip(1 - places[:, 1:2] / ground, 0, 1) ** 2
            colours[:, :3] *= np.where(dull, 1 + (SHADE - 1) * low * .55, 1)
        light = np.maximum(colours[:, :3] @ BRIGHTNESS, .01)[:, None]
        colours[:, :3] *= np.where(dull, (MIDDLE / light) ** calm, 1)
        return places, normals, colours, triangles

    def save(self, path, name="model", made_of="wood", **shading):
        file = Glb(made_of)
        mesh = self.mesh(**shading)
        file.node(name, mesh=file.mesh(*mesh))
        file.save(path)
        return len(mesh[3])


def dust_on(ground):
    """Returns the linear colour of dust that lies on ground of this colour."""
    colour = paint(ground)[:3]
    return .66 * (.35 * colour + .65 * (colour @ BRIGHTNESS) * DUST / (DUST @ BRIGHTNESS))


def sliced(piece, grid):
    faces = piece.faces
    low, high = piece.box()
    for axis in range(3):
        steps = int((high[axis] - low[axis]) / grid)
        for place in np.linspace(low[axis], high[axis], steps + 2)[1:-1] if steps else ():
            plane = np.append(np.eye(3)[axis], place)
            faces = [part for face in faces for part in split(face, plane) if part is not None]
    return faces


def occlusion(pieces, places, normals):
    """Returns how much the pieces around each vertex shade it, from 0 in the open to 1."""
    solids = [(piece, *piece.box()) for piece in pieces if piece.solid is not None]
    closed = np.zeros(len(places))
    for reach, weight in ((.12, .30), (.30, .40), (.60, .30)):
        probes, nearest = places + normals * reach, np.full(len(places), reach)
        for piece, low, high in solids:
            close = np.flatnonzero(((probes > low - reach) & (probes < high + reach)).all(1))
            if len(close):
                nearest[close] = np.minimum(nearest[close], piece.distance(probes[close]))
        closed += weight * np.clip(1 - nearest / reach, 0, 1)
    return closed
