#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/scene/bounds.h"

// The placement of each part of a model, relative to its parent. In the order of ModelFile::parts.
using Pose = std::vector<Placement>;

// A model from a .glb file: parts, and clips that move them. Needs no graphics: fights without a window use
// clips, too.
class ModelFile {
 public:
  ModelFile() = default;                             // an empty model
  explicit ModelFile(const std::filesystem::path&);  // throws if the file is damaged, and says how
  ModelFile(const ModelFile&) = delete;

  struct Part {
    std::string name;
    int parent = -1;  // index in `parts`, where parents come before their children; -1: none
    Placement rest;
    int mesh = -1;
    bool skinned = false;  // whether bones move the mesh; if not, the mesh moves with this model part
  };
  struct Bone {
    int part;
    Vector3 rest;  // position of the bone at rest, in the model; bones are not rotated then
  };
  // How a clip moves, turns or scales one part. The values are in Clip::numbers and Clip::turns.
  struct Track {
    enum What { Move, Turn, Size } what;
    int part;
    uint32_t moments;  // number of points in time for which the track has a value
    uint32_t times;    // index in Clip::numbers at which the list of the track's times begins
    // Index of the track's first value: in Clip::turns for rotations, otherwise in Clip::numbers.
    uint32_t values;
  };
  struct Clip {
    std::string name;
    float length = 0;
    // When the clip takes effect, for example when a blow lands, as a share of the clip's length; 0: never.
    float moment = 0;
    // Speed of the model, in metres a second at scale 1, at which its feet do not slide in this clip; 0: the
    // file names none.
    float stride = 0;
    std::vector<Track> tracks;
    std::vector<float> numbers;
    std::vector<int16_t> turns;  // quaternions, in which 32767 stands for 1
  };

  // The arrays of a mesh, as they are in the file. An array that the mesh lacks is empty.
  struct Mesh {
    std::span<const float> positions, normals;  // 3 numbers for each vertex
    // Linear red, green and blue of each vertex, then a number that says how the vertex glows: see toy.glsl.
    // 65535 stands for 1.
    std::span<const uint16_t> colours;
    std::span<const uint8_t> bones;     // the 4 bones that move each vertex: indices in ModelFile::bones
    std::span<const uint8_t> weights;   // for each entry of `bones`: how strongly this bone moves the vertex
    std::span<const uint16_t> corners;  // vertex indices, 3 for each triangle
    std::span<const uint32_t> manyCorners;  // used instead of `corners` if the file has indices of 32 bits
  };
  struct Corners {
    std::vector<Mesh> meshes;
    std::unique_ptr<char[]> bytes;  // the memory in which the arrays of `meshes` are
  };

  std::vector<Part> parts;
  std::vector<Bounds> meshes;  // box around each mesh, in the coordinates of its vertices
  std::vector<Bone> bones;
  std::vector<int> eyes;  // parts that Model::gaze turns: those whose names begin with "eye"
  int head = -1;          // the part that Model::headTurn turns; -1: none
  std::vector<Clip> clips;
  Bounds bounds;  // box around all meshes, at rest

  int part(std::string_view name) const;          // index in `parts`; -1 if there is none
  const Clip* clip(std::string_view name) const;  // null if there is no such clip

  Pose restPose() const;
  // Moves the pose towards that of the clip at `time`, in seconds. Weight 1 replaces all that the clip moves.
  void blendInClip(Pose&, const Clip&, float time, float weight = 1) const;
  // Returns the placement of a part in the model, for this pose.
  Placement placementOfPart(const Pose&, int part) const;
  // Returns the placements of all parts in the model, for this pose.
  std::vector<Placement> placementsOfParts(const Pose&) const;
  // Returns how the bone moves its vertices from the rest pose to a new pose. `places`: the result of
  // placementsOfParts() for the new pose.
  Placement skinning(const std::vector<Placement>& places, size_t bone) const;

  // Returns the vertices, and removes them from this object to free memory. Only the first caller gets them.
  Corners takeVertices() const { return std::exchange(m_corners, {}); }

 private:
  class Reader;
  mutable Corners m_corners;
};
