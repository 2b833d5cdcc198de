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

// The placement of each entry of ModelFile::parts, relative to its parent.
using Pose = std::vector<Placement>;

// A model from a .glb file. Fights without a window use its clips, too.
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
    bool skinned = false;  // true: the bones move the mesh; false: this part moves it
  };
  struct Bone {
    int part;
    Vector3 rest;  // position of the bone at rest, in the model; bones are not rotated then
  };
  // How a clip moves, turns or scales one part of the model.
  struct Track {
    enum What { Move, Turn, Size } what;
    int part;
    uint32_t moments;  // number of points in time for which the track has a value
    uint32_t times;    // index in Clip::numbers of the first point in time
    // Index of the first value, in Clip::numbers or, for Turn, in Clip::turns.
    uint32_t values;
  };
  struct Clip {
    std::string name;
    float length = 0;
    // When the first blow or shot happens, as a share of the length; 0: never.
    float moment = 0;
    // Speed in metres a second, at scale 1, at which feet do not slide; 0: unknown.
    float stride = 0;
    std::vector<Track> tracks;
    std::vector<float> numbers;
    std::vector<int16_t> turns;  // quaternions, in which 32767 stands for 1
  };

  // The arrays of a mesh; those that the file lacks are empty.
  struct Mesh {
    std::span<const float> positions, normals;  // 3 numbers for each vertex
    // Linear RGBA of each vertex; an opacity below 1 makes it glow (see toy.glsl).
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
  std::vector<Clip> clips;
  Bounds bounds;  // box around all meshes, at rest

  int part(std::string_view name) const;          // index in `parts`; -1 if there is none
  const Clip* clip(std::string_view name) const;  // null if there is no such clip

  Pose restPose() const;
  // Moves the pose towards that of the clip at this time, by `weight` from 0 to 1.
  void blendInClip(Pose&, const Clip&, float time, float weight = 1) const;
  // Returns the placement of a part in the model, for this pose.
  Placement placementOfPart(const Pose&, int part) const;
  // Returns the placements of all parts in the model, for this pose.
  std::vector<Placement> placementsOfParts(const Pose&) const;
  // Returns how a bone moves its vertices; `places` comes from placementsOfParts().
  Placement skinning(const std::vector<Placement>& places, size_t bone) const;

  // Removes the vertices to free memory: only the first caller gets them.
  Corners takeVertices() const { return std::exchange(m_corners, {}); }

 private:
  class Reader;
  mutable Corners m_corners;
};
