"""Writes binary glTF (.glb) from numpy arrays. Needs numpy only.

    from models.glb import Glb, linear

    file = Glb()
    box  = file.mesh(positions, normals, colours, triangles)      # arrays: n x 3, n x 3, n x 4, m x 3
    car  = file.node("car")                                       # a node without mesh groups others or marks a point
    key  = file.node("key", parent=car, at=(0, 0.6, -1), mesh=box)
    file.clip("drive", times, turns={key: quaternions})           # k times in seconds; k x 4 (x, y, z, w)
    file.save("car.glb")

A body with a skeleton: make the bones as nodes, then

    skin = file.skin([root, hips, ...])                           # `joints` below count in this list
    body = file.mesh(positions, normals, colours, triangles, joints, weights)     # both n x 4
    file.node("body", mesh=body, skin=skin)

- y is up, a model looks along +z, its left is +x. One unit is a soldier's height.
- Colours are linear, made by `linear("#16A890")`. Their alpha says who glows: 1 nothing,
  .75 windows A, .5 windows B, .25 lamps, 0 always: `linear("#FFD070", glow=.25)`.
- Triangles are counter-clockwise seen from outside. Each corner's normal is taken as given:
  a hard edge needs its vertices twice.
- A mesh may hang on many nodes; it is stored once.
- Nodes of a skeleton must not be turned or scaled at rest; their `at` counts from the parent.
"""
import json
import struct

import numpy as np

FLOAT, BYTE, SIGNED, SHORT, INT = 5126, 5121, 5122, 5123, 5125
KINDS = {FLOAT: np.float32, BYTE: np.uint8, SIGNED: np.int16, SHORT: np.uint16, INT: np.uint32}
SHAPES = {1: "SCALAR", 3: "VEC3", 4: "VEC4", 16: "MAT4"}


def linear(hex_colour, glow=1.0):
    """'#RRGGBB' as people write it -> linear red, green, blue and the alpha that says who glows."""
    value = np.array([int(hex_colour[i:i + 2], 16) for i in (1, 3, 5)]) / 255
    value = np.where(value <= 0.04045, value / 12.92, ((value + 0.055) / 1.055) ** 2.4)
    return np.append(value, glow)


class Glb:
    def __init__(self):
        self.data, self.stored, self.curves = bytearray(), {}, -1
        self.json = {"asset": {"version": "2.0"}, "scene": 0, "scenes": [{"nodes": []}], "nodes": [],
                     "meshes": [], "materials": [{"pbrMetallicRoughness": {"metallicFactor": 0, "roughnessFactor": 0.6}}],
                     "skins": [], "animations": [], "accessors": [], "bufferViews": []}

    def mesh(self, positions, normals, colours, triangles, joints=None, weights=None):
        """Adds a mesh, returns its number for `node`."""
        attributes = {"POSITION": self._store(positions, FLOAT, bounds=True),
                      "NORMAL": self._store(normals, FLOAT),
                      "COLOR_0": self._store(_whole(colours, 65535), SHORT, normalized=True)}
        if joints is not None:
            attributes["JOINTS_0"] = self._store(joints, BYTE)
            attributes["WEIGHTS_0"] = self._store(_whole_weights(weights), BYTE, normalized=True)
        corners = np.asarray(triangles).reshape(-1)
        indices = self._store(corners, SHORT if len(positions) < 65535 else INT, target=34963)
        return self._add("meshes", {"primitives": [{"attributes": attributes, "indices": indices, "material": 0}]})

    def node(self, name, parent=None, at=(0, 0, 0), turn=None, size=None, mesh=None, skin=None):
        """Adds a node, returns its number. `turn` is a quaternion (x, y, z, w), `size` a scale for x, y, z."""
        node = {"name": name}
        for key, value in (("translation", at), ("rotation", turn), ("scale", size)):
            if value is not None and np.any(value):
                node[key] = [round(float(v), 6) for v in value]
        if mesh is not None:
            node["mesh"] = mesh
        if skin is not None:
            node["skin"] = skin
        number = self._add("nodes", node)
        family = self.json["scenes"][0]["nodes"] if parent is None else self.json["nodes"][parent].setdefault("children", [])
        family.append(number)
        return number

    def skin(self, bones):
        """Makes a skeleton of nodes, parents before children; returns its number for `node`."""
        nodes, place = self.json["nodes"], {}
        parent = {child: number for number, node in enumerate(nodes) for child in node.get("children", [])}
        for number in range(len(nodes)):        # a parent is always made before its children
            place[number] = np.array(nodes[number].get("translation", (0, 0, 0))) + place.get(parent.get(number), 0)
        unbind = np.tile(np.eye(4), (len(bones), 1, 1))
        unbind[:, 3, :3] = [-place[bone] for bone in bones]         # columns one after the other
        matrices = self._store(unbind.reshape(-1, 16), FLOAT)
        return self._add("skins", {"joints": list(bones), "skeleton": bones[0], "inverseBindMatrices": matrices})

    def clip(self, name, times, turns={}, moves={}, sizes={}, moment=None):
        """Adds an animation. Each of the three maps a node to an array with one row for each time.
        `moment` notes the share of the clip at which its blow lands."""
        clock = self._store(times, FLOAT, bounds=True, curve=True)
        ends = self._store([times[0], times[-1]], FLOAT, bounds=True, curve=True)
        samplers, channels = [], []
        for path, tracks in (("rotation", turns), ("translation", moves), ("scale", sizes)):
            for node, values in tracks.items():
                values = np.asarray(values)
                still = np.ptp(values, axis=0).max() < 1e-4         # keeps its place, but must say so
                values = values[[0, -1]] if still else values
                turning = path == "rotation"
                output = self._store(np.rint(values * 32767) if turning else values, SIGNED if turning else FLOAT, normalized=turning, curve=True)
                channels.append({"sampler": len(samplers), "target": {"node": node, "path": path}})
                samplers.append({"input": ends if still else clock, "output": output})
        note = {"extras": {"moment": moment}} if moment else {}
        self._add("animations", {"name": name, "samplers": samplers, "channels": channels, **note})

    def save(self, path):
        tree = {key: value for key, value in self.json.items() if value != []}
        tree["buffers"] = [{"byteLength": len(self.data)}]
        text = json.dumps(tree, separators=(",", ":")).encode()
        text += b" " * (-len(text) % 4)
        with open(path, "wb") as out:
            out.write(struct.pack("<4sII", b"glTF", 2, 28 + len(text) + len(self.data)))
            out.write(struct.pack("<I4s", len(text), b"JSON") + text)
            out.write(struct.pack("<I4s", len(self.data), b"BIN\0") + self.data)

    def _add(self, kind, thing):
        self.json[kind].append(thing)
        return len(self.json[kind]) - 1

    def _store(self, values, kind, bounds=False, normalized=False, target=None, curve=False):
        """Appends an array and returns its accessor; what is already there is used again."""
        values = np.ascontiguousarray(values, KINDS[kind])
        raw = values.tobytes()
        key = (raw, kind, values.shape, bounds, normalized, target)
        if key not in self.stored:
            views, start = self.json["bufferViews"], len(self.data)
            if not (curve and self.curves == len(views) - 1):       # curves are many and short: they share a view
                views.append({"buffer": 0, "byteOffset": start} | ({"target": target} if target else {}))
                self.curves = len(views) - 1 if curve else -1
            views[-1]["byteLength"] = start + len(raw) - views[-1]["byteOffset"]
            width = 1 if values.ndim == 1 else values.shape[1]
            accessor = {"bufferView": len(views) - 1, "componentType": kind, "count": len(values), "type": SHAPES[width]}
            if start > views[-1]["byteOffset"]:
                accessor["byteOffset"] = start - views[-1]["byteOffset"]
            if bounds:
                rows = values.reshape(len(values), width)
                accessor["min"], accessor["max"] = rows.min(0).tolist(), rows.max(0).tolist()
            if normalized:
                accessor["normalized"] = True
            self.data += raw + bytes(-len(raw) % 4)
            self.stored[key] = self._add("accessors", accessor)
        return self.stored[key]


def _whole(values, top):
    return np.rint(np.clip(values, 0, 1) * top)


def _whole_weights(weights):
    """Bytes that still sum to exactly 255, else the skin would shrink a little."""
    weights = np.asarray(weights, float)
    whole = _whole(weights / weights.sum(1, keepdims=True), 255)
    strongest = whole.argmax(1)
    whole[np.arange(len(whole)), strongest] += 255 - whole.sum(1)
    return whole
