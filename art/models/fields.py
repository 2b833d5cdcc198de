"""What lives is modelled as distance fields: round shapes that melt into each other.

    body = Solid("#16A890", triangles=3000)
    body.add("hips", ball((0, 1.3, 0), (1, .9, .8)))
    body.add("legL", limb((.5, 1, 0), (.6, .3, 0), .5, .4), join=.3)      # the right leg comes by itself
    body.paint("#FFE0A8", ball((0, 1.5, 1), (.6, 1, .5)))                 # colours what lies inside the ball
    piece = body.mesh()

A shape is a function from points (n x 3) to distances: negative inside, zero on the surface.
"""
import numpy as np

from models import surface
from models.glb import linear
from models.pieces import Piece, rotation


def ball(at, size):
    """A ball, or with three sizes an ellipsoid."""
    size = np.broadcast_to(np.asarray(size, float), 3)

    def distance(points):
        near = (points - at) / size
        far = np.linalg.norm(near, axis=1)
        return far * (far - 1) / np.maximum(np.linalg.norm(near / size, axis=1), 1e-6)
    return distance


def limb(start, end, thick, thin=None):
    """A round cone: a ball `thick` at the start, another `thin` at the end, and the skin around both."""
    start, way = np.asarray(start, float), np.subtract(end, start)
    thin = thick if thin is None else thin
    length = np.linalg.norm(way)
    lean = np.clip((thick - thin) / length, -0.99, 0.99)
    upright = np.sqrt(1 - lean * lean)

    def distance(points):
        near = points - start
        along = near @ (way / length)
        across = np.sqrt(np.maximum((near ** 2).sum(1) - along ** 2, 0))
        slant = along * upright - across * lean         # how far along the slanted side the point lies
        return np.where(slant < 0, np.hypot(across, along) - thick,
                        np.where(slant > length * upright, np.hypot(across, along - length) - thin,
                                 across * upright + along * lean - thick))
    return distance


def box(at, half, round_=0.1):
    """A box with round edges; `half` counts from its middle to its sides."""
    half = np.asarray(half, float) - round_

    def distance(points):
        out = np.abs(points - at) - half
        return np.linalg.norm(np.maximum(out, 0), axis=1) + np.minimum(out.max(1), 0) - round_
    return distance


def drum(at, radius, half, round_=0.08, wide=1.0):
    """A short round bar that faces forward, like a pig's snout; `wide` stretches it sideways."""
    def distance(points):
        near = points - at
        out = np.stack([np.hypot(near[:, 0] / wide, near[:, 1]) - radius, np.abs(near[:, 2]) - half], 1) + round_
        return np.linalg.norm(np.maximum(out, 0), axis=1) + np.minimum(out.max(1), 0) - round_
    return distance


def beyond(point, direction):
    """Everything on that side of a plane; for colours."""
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
    """The smaller of two distances; where they are alike the surfaces flow together."""
    overlap = np.maximum(width - np.abs(a - b), 0) / width
    return np.minimum(a, b) - overlap * overlap * width / 4


class Solid:
    """One closed skin. Where two limbs hang close to each other, give each a Solid, or a web grows between."""

    def __init__(self, colour, triangles, even=True, grid=0.06):
        self.colours, self.areas = [linear(colour)], []
        self.triangles, self.even, self.grid = triangles, even, grid
        self.parts, self.twins, self.holes = [], [], []

    def add(self, bone, shape, join=0.2, both=None):
        """Melts a shape in. Shapes of a left bone, or with `both`, get a twin on the right."""
        left = bone.endswith("L")
        self.parts.append((bone, shape, join))
        self.twins.append((bone[:-1] + "R" if left else bone, mirrored(shape)) if both or left and both is None else None)
        return self

    def carve(self, shape, join=0.1):
        """Takes a shape away, with a round rim."""
        self.holes.append((shape, join))
        return self

    def paint(self, colour, area, fine=0.13):
        """Colours what lies inside `area`; later ones cover earlier ones. On even bodies both sides alike.
        `fine` is how long the edges along its line may be: less for small spots."""
        self.colours.append(linear(colour))
        self.areas.append((area, fine))
        return self

    def field(self, points):
        distance = None
        for (_, shape, join), twin in zip(self.parts, self.twins):
            part = shape(points)
            if twin:                                    # joined first, or the sides would not be alike to the last digit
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
            sides = area(points)[triangles]             # the corner farthest from the line knows best on which side it lies
            farthest = np.take_along_axis(sides, np.abs(sides).argmax(1)[:, None], 1)[:, 0]
            colour[np.where(np.abs(farthest) > 0.006, farthest, area(middle)) < 0] = number
        if self.even:
            points, triangles = surface.mirror(points, triangles)
            colour = np.tile(colour, 2)
        # A point where colours meet is needed once for each of them.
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
