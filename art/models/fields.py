"""Builds living bodies from round shapes that melt into each other (distance fields).

    body = Solid("#16A890", triangles=3000)
    body.add("hips", ball((0, 1.3, 0), (1, .9, .8)))
    body.add("legL", limb((.5, 1, 0), (.6, .3, 0), .5, .4), join=.3)      # the right leg is added too
    body.paint("#FFE0A8", ball((0, 1.5, 1), (.6, 1, .5)))                 # colours the surface inside this ball
    piece = body.mesh()

A shape is a function that returns the distance from its surface for each of n points (n x 3). Inside it is negative.
"""
import numpy as np

from models import surface
from models.pieces import Piece, rotation, tint


def ball(at, size):
    """A ball. With three radii in `size`, an ellipsoid."""
    size = np.broadcast_to(np.asarray(size, float), 3)

    def distance(points):
        near = (points - at) / size
        far = np.linalg.norm(near, axis=1)
        return far * (far - 1) / np.maximum(np.linalg.norm(near / size, axis=1), 1e-6)
    return distance


def limb(start, end, thick, thin=None):
    """A limb with round ends: radius `thick` at the start, `thin` at the end."""
    start, way = np.asarray(start, float), np.subtract(end, start)
    thin = thick if thin is None else thin
    length = np.linalg.norm(way)
    lean = np.clip((thick - thin) / length, -0.99, 0.99)
    upright = np.sqrt(1 - lean * lean)

    def distance(points):
        near = points - start
        along = near @ (way / length)
        across = np.sqrt(np.maximum((near ** 2).sum(1) - along ** 2, 0))
        slant = along * upright - across * lean       # distance from the start, measured along the slanted side
        return np.where(slant < 0, np.hypot(across, along) - thick,
                        np.where(slant > length * upright, np.hypot(across, along - length) - thin,
                                 across * upright + along * lean - thick))
    return distance


def box(at, half, round_=0.1):
    """A box with round edges. `half` is the distance from its middle to its sides."""
    half = np.asarray(half, float) - round_

    def distance(points):
        out = np.abs(points - at) - half
        return np.linalg.norm(np.maximum(out, 0), axis=1) + np.minimum(out.max(1), 0) - round_
    return distance


def drum(at, radius, half, round_=0.08, wide=1.0):
    """A short cylinder with round edges that points forward, like a pig's snout. `wide` stretches it
    sideways."""
    def distance(points):
        near = points - at
        out = np.stack([np.hypot(near[:, 0] / wide, near[:, 1]) - radius, np.abs(near[:, 2]) - half], 1) + round_
        return np.linalg.norm(np.maximum(out, 0), axis=1) + np.minimum(out.max(1), 0) - round_
    return distance


def beyond(point, direction):
    """The half of space on the side of `point` to which `direction` points."""
    direction = surface.unit(np.asarray(direction, float))
    return lambda points: (np.asarray(point) - points) @ direction


def turned(shape, about, nod=0, tip=0, turn=0):
    matrix = rotation(nod, tip, turn)
    return lambda points: shape((points - about) @ matrix + about)


def mirrored(shape):
    return lambda points: shape(points * (-1, 1, 1))


def union(*shapes):
    return lambda points: np.min([shape(points) for shape in shapes], 0)


def common(a, b):
    return lambda points: np.maximum(a(points), b(points))


def without(shape, hole):
    return lambda points: np.maximum(shape(points), -hole(points))


def melt(a, b, width):
    """Joins two shapes with a smooth transition of this `width`. `a`, `b` and the result are distances of points
    from the surface."""
    overlap = np.maximum(width - np.abs(a - b), 0) / width
    return np.minimum(a, b) - overlap * overlap * width / 4


class Solid:
    """One closed mesh of round shapes that melt into each other. Give limbs that hang close together a Solid
    each; otherwise they are joined by a web."""

    def __init__(self, colour, triangles, even=True, grid=0.06):
        self.colours, self.areas = [tint(colour)], []
        self.triangles, self.even, self.grid = triangles, even, grid
        self.parts, self.twins, self.holes = [], [], []

    def add(self, bone, shape, join=0.2, both=None):
        """Melts a shape into the solid. Shapes of a left bone get a mirrored copy on the right. `both` changes
        this: True makes the copy for any bone, and False for none."""
        left = bone.endswith("L")
        self.parts.append((bone, shape, join))
        self.twins.append((bone[:-1] + "R" if left else bone, mirrored(shape)) if both or left and both is None else None)
        return self

    def carve(self, shape, join=0.1):
        """Cuts a shape out, with a round rim as wide as `join`."""
        self.holes.append((shape, join))
        return self

    def paint(self, colour, area, fine=0.13):
        """Colours the surface inside `area`. Later colours cover earlier ones. On symmetrical bodies both
        sides are coloured. `fine` is the greatest length of triangle edges along the colour's border: use
        less for small spots."""
        self.colours.append(tint(colour))
        self.areas.append((area, fine))
        return self

    def field(self, points):
        distance = None
        for (_, shape, join), twin in zip(self.parts, self.twins):
            part = shape(points)
            # Join a shape with its mirrored copy before anything else, so that both sides are exactly equal.
            if twin:
                part = melt(part, twin[1](points), join)
            distance = part if distance is None else melt(distance, part, join)
        for shape, join in self.holes:
            distance = -melt(-distance, shape(points), join)
        return distance

    def mesh(self):
        low, high = self._bounds()
        points, triangles = surface.nets(self.field, low, high, self.grid, self.even)
        points = surface.pull(self.field, points, self.even, 2)
        points, triangles = surface.thin(points, triangles, self.triangles // (2 if self.even else 1), self.even)
        points = surface.pull(self.field, points, self.even)
        for area, fine in self.areas:
            points, triangles = surface.cut(self.field, points, triangles, area, self.even, fine)
        colour, middle = np.zeros(len(triangles), int), points[triangles].mean(1)
        for number, (area, _) in enumerate(self.areas, 1):
            # The corner farthest from the border says on which side the triangle lies: the others may lie on
            # the border itself.
            sides = area(points)[triangles]
            farthest = np.take_along_axis(sides, np.abs(sides).argmax(1)[:, None], 1)[:, 0]
            colour[np.where(np.abs(farthest) > 0.006, farthest, area(middle)) < 0] = number
        if self.even:
            points, triangles = surface.mirror(points, triangles)
            colour = np.tile(colour, 2)
        # A vertex has one colour: where colours meet, add one vertex for each of them.
        keys, corners = np.unique(triangles * len(self.colours) + colour[:, None], return_inverse=True)
        points = points[keys // len(self.colours)]
        return Piece(points, surface.unit(surface.slope(self.field, points)), np.array(self.colours)[keys % len(self.colours)],
                     corners.reshape(-1, 3), self._weights(points))

    def _bounds(self):
        step = 0.25
        axes = [np.arange(*span, step) for span in ((-4, 4), (-1, 8), (-5, 4))]
        grid = np.stack(np.meshgrid(*axes, indexing="ij"), -1).reshape(-1, 3)
        inside = grid[self.field(grid) < step]
        return inside.min(0) - 1.5 * step, inside.max(0) + 1.5 * step

    def _weights(self, points):
        weights = {}
        for bone, shape in [part[:2] for part in self.parts] + [twin for twin in self.twins if twin]:
            weights[bone] = weights.get(bone, 0) + np.exp(-np.clip(shape(points), -1, 2) / 0.1)
        return weights
