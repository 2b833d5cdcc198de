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

// Where every part of a model lies in its parent, in the order of ModelFile::parts.
using Pose = std::vector<Placement>;

// A model as its .glb file holds it: parts that carry meshes or move other parts, and clips that move them.
// Nothing here needs a picture, so the length of a clip and the place of a muzzle are known without one.
class ModelFile {
 public:
  ModelFile() = default;                             // holds nothing
  explicit ModelFile(const std::filesystem::path&);  // throws what is wrong with the file
  ModelFile(const ModelFile&) = delete;

  struct Part {
    std::string name;
    int parent = -1;  // comes before its children
    Placement rest;
    int mesh = -1;
    bool skinned = false;  // its mesh follows the bones and not its own place
  };
  struct Bone {
    int part;
    Vector3 rest;  // where it lay when the mesh was bound to it; bones are not turned at rest
  };
  // How a part moves. Its numbers lie in the clip's lists, from these places on.
  struct Track {
    enum What { Move, Turn, Size } what;
    int part;
    uint32_t moments;        // how many it has
    uint32_t times, values;  // 3 values for each moment; of turns 4, in a list of their own
  };
  struct Clip {
    std::string name;
    float length = 0;
    float moment = 0;  // the share of the clip at which its blow lands; 0: it has none
    float stride = 0;  // how fast its planted foot goes back, in units a second at the model's own size
    std::vector<Track> tracks;
    std::vector<float> numbers;
    std::vector<int16_t> turns;  // 32767 stands for 1
  };

  // Columns of the file, one entry for each corner; what a mesh lacks is empty.
  struct Mesh {
    std::span<const float> positions, normals;  // 3 each
    std::span<const uint16_t> colours;          // 4, linear; opacity says who glows
    std::span<const uint8_t> bones, weights;    // 4 each; places in `bones` below
    std::span<const uint16_t> corners;          // 3 a triangle
    std::span<const uint32_t> manyCorners;      // instead, for meshes of more than 65535 corners
  };
  struct Corners {
    std::vector<Mesh> meshes;
    std::unique_ptr<char[]> bytes;  // the columns point into it
  };

  std::vector<Part> parts;
  std::vector<Bounds> meshes;  // how far each reaches
  std::vector<Bone> bones;
  std::vector<Clip> clips;
  Bounds bounds;  // of all meshes at rest

  int part(std::string_view name) const;          // -1 if there is none
  const Clip* clip(std::string_view name) const;  // none if there is none

  Pose rest() const;
  // Moves the pose towards the clip's at that time: weight 0 leaves it, 1 replaces what the clip moves. Times
  // outside the clip show its first or last moment.
  void apply(Pose&, const Clip&, float time, float weight = 1) const;
  // The part's place in the model, in this pose.
  Placement place(const Pose&, int part) const;
  // The same for all parts.
  std::vector<Placement> places(const Pose&) const;
  // How a bone moves the corners that follow it, given the places of all parts.
  Placement skinning(const std::vector<Placement>& places, size_t bone) const;

  // The meshes themselves, most of the file. They are only drawn, so they leave with whoever asks first.
  Corners takeCorners() const { return std::exchange(m_corners, {}); }

 private:
  class Reader;
  mutable Corners m_corners;
};
