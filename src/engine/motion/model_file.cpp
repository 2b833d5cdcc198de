#include "engine/motion/model_file.h"

#include <algorithm>
#include <cstring>
#include <fstream>
#include <iterator>
#include <limits>
#include <map>
#include <stdexcept>

#include "engine/formats/json.h"

namespace {
enum ComponentType { SignedByte = 5120, Byte, SignedShort, Short, Int = 5125, Float };

size_t bytesPerComponent(int64_t componentType) {
  return componentType <= Byte ? 1 : componentType <= Short ? 2 : 4;
}

template <class T>
constexpr int64_t componentTypeOf() {
  if constexpr (std::is_same_v<T, uint8_t>)
    return Byte;
  else if constexpr (std::is_same_v<T, int16_t>)
    return SignedShort;
  else if constexpr (std::is_same_v<T, uint16_t>)
    return Short;
  else if constexpr (std::is_same_v<T, uint32_t>)
    return Int;
  else
    return Float;
}
}  // namespace

// Reads a .glb file into a ModelFile.
class ModelFile::Reader {
 public:
  Reader(ModelFile& model, const std::filesystem::path& file) : m_model(model), m_file(file.string()) {
    read();
    readMeshes();
    readParts();
    readBones();
    measure();
    readClips();
  }

 private:
  [[noreturn]] void fail(const std::string& what) const { throw std::runtime_error(m_file + ": " + what); }

  void read() {
    std::ifstream in(m_file, std::ios::binary | std::ios::ate);
    if (!in) throw std::runtime_error("cannot read " + m_file);
    const auto size = size_t(in.tellg());
    uint32_t head[5] = {};
    in.seekg(0).read(reinterpret_cast<char*>(head), sizeof head);
    const size_t text = head[3], start = sizeof head + text + 8;
    if (std::memcmp(head, "glTF", 4) != 0 || start > size)
      fail("this is not a .glb file, or not a whole one");
    std::string description(text, '\0');
    in.read(description.data(), std::streamsize(text));
    m_json = readJson(description, m_file);
    m_model.m_corners.bytes = std::make_unique<char[]>(size - start);
    m_data = {m_model.m_corners.bytes.get(), size - start};
    in.seekg(std::streamoff(start)).read(m_data.data(), std::streamsize(m_data.size()));
  }

  const Json& list(std::string_view name) const {
    const Json* found = m_json.find(name);
    return found ? *found : m_none;
  }
  const Json& item(std::string_view list, int64_t index) const {
    const auto* items = this->list(list).as<Json::List>();
    if (!items || index < 0 || size_t(index) >= items->size())
      fail("it refers to " + std::string(list) + "[" + std::to_string(index) + "], which does not exist");
    return (*items)[size_t(index)];
  }
  static int64_t wholeNumber(const Json& from, std::string_view name, int64_t otherwise) {
    return from.get<int64_t>(name).value_or(otherwise);
  }
  static std::string text(const Json& from, std::string_view name) {
    return from.get<std::string>(name).value_or("");
  }
  template <class F>
  void each(const Json* list, F&& f) const {
    const auto* items = list ? list->as<Json::List>() : nullptr;
    for (size_t i = 0; items && i < items->size(); ++i) f(int(i), (*items)[i]);
  }

  // Returns the array that an accessor of the file describes, without copying it. Empty if the accessor is
  // -1.
  template <class T>
  std::span<const T> column(int64_t accessor) const {
    if (accessor < 0) return {};
    const Json& column = item("accessors", accessor);
    const Json& view = item("bufferViews", wholeNumber(column, "bufferView", -1));
    const std::string shape = text(column, "type");
    const int64_t width = shape == "SCALAR" ? 1
                          : shape == "VEC3" ? 3
                          : shape == "VEC4" ? 4
                          : shape == "MAT4" ? 16
                                            : 0;
    const int64_t component = wholeNumber(column, "componentType", 0),
                  count = wholeNumber(column, "count", 0) * width;
    const int64_t start = wholeNumber(column, "byteOffset", 0) + wholeNumber(view, "byteOffset", 0);
    if (component != componentTypeOf<T>())
      fail("accessor " + std::to_string(accessor) + " has another number type than this model format uses");
    if (wholeNumber(view, "byteStride", 0) != 0)
      fail("its vertex data is interleaved, which the game cannot read; export it as separate arrays");
    const bool inside = start >= 0 && count >= 0 && uint64_t(count) <= m_data.size() / sizeof(T) &&
                        uint64_t(start) <= m_data.size() - size_t(count) * sizeof(T);
    if (!inside || reinterpret_cast<uintptr_t>(m_data.data() + start) % alignof(T) != 0)
      fail("accessor " + std::to_string(accessor) + " reaches beyond the end of the file");
    return {reinterpret_cast<const T*>(m_data.data() + start), size_t(count)};
  }

  void readMeshes() {
    each(&list("meshes"), [&](int, const Json& json) {
      int count = 0;
      each(json.find("primitives"), [&](int, const Json& primitive) {
        if (++count > 1) fail("a mesh has several primitives; only one is allowed");
        const Json* attributes = primitive.find("attributes");
        if (!attributes) fail("the mesh '" + text(json, "name") + "' has no vertices");
        const auto at = [&](std::string_view name) { return wholeNumber(*attributes, name, -1); };
        const int64_t corners = wholeNumber(primitive, "indices", -1);
        Mesh mesh;
        mesh.positions = column<float>(at("POSITION"));
        mesh.normals = column<float>(at("NORMAL"));
        mesh.colours = column<uint16_t>(at("COLOR_0"));
        mesh.bones = column<uint8_t>(at("JOINTS_0"));
        mesh.weights = column<uint8_t>(at("WEIGHTS_0"));
        if (bytesPerComponent(wholeNumber(item("accessors", corners), "componentType", 0)) == 2)
          mesh.corners = column<uint16_t>(corners);
        else
          mesh.manyCorners = column<uint32_t>(corners);
        check(mesh);
        Bounds& bounds = m_model.meshes.emplace_back();
        for (size_t i = 0; i + 2 < mesh.positions.size(); i += 3) {
          bounds.include(Vector3{mesh.positions[i], mesh.positions[i + 1], mesh.positions[i + 2]});
        }
        m_model.m_corners.meshes.push_back(mesh);
      });
      if (!count) fail("the mesh '" + text(json, "name") + "' is empty");
    });
  }

  void check(const Mesh& mesh) const {
    const size_t count = mesh.positions.size() / 3;
    const auto fits = [&](size_t size, size_t width) { return size == 0 || size == count * width; };
    const auto inside = [&](auto corner) { return corner < count; };
    if (!count || mesh.normals.size() != count * 3 || !fits(mesh.colours.size(), 4) ||
        !fits(mesh.bones.size(), 4) || mesh.weights.size() != mesh.bones.size() ||
        !std::ranges::all_of(mesh.corners, inside) || !std::ranges::all_of(mesh.manyCorners, inside)) {
      fail("the arrays of a mesh differ in length, or name vertices that do not exist");
    }
  }

  static Vector3 vector(const Json& from, std::string_view name, Vector3 otherwise) {
    const Json* found = from.find(name);
    const auto* n = found ? found->as<Json::List>() : nullptr;
    if (!n || n->size() != 3) return otherwise;
    return {float((*n)[0].number().value_or(0)), float((*n)[1].number().value_or(0)),
            float((*n)[2].number().value_or(0))};
  }

  // Adds all parts, parents before their children. In the file they can have any order.
  void readParts() {
    m_partOf.assign(list("nodes").as<Json::List>() ? list("nodes").as<Json::List>()->size() : 0, -1);
    std::vector<bool> isChild(m_partOf.size());
    each(&list("nodes"), [&](int, const Json& node) {
      each(node.find("children"), [&](int, const Json& child) {
        const auto number = child.nearestWholeNumber().value_or(-1);
        if (number < 0 || size_t(number) >= isChild.size() || isChild[size_t(number)])
          fail("the node " + std::to_string(number) + " does not exist, or has two parents");
        isChild[size_t(number)] = true;
      });
    });
    for (size_t i = 0; i < isChild.size(); ++i) {
      if (!isChild[i]) readPart(int(i), -1);
    }
  }

  void readPart(int node, int parent) {
    const Json& json = item("nodes", node);
    Part part;
    part.name = text(json, "name");
    part.parent = parent;
    part.mesh = int(wholeNumber(json, "mesh", -1));
    part.skinned = json.find("skin");
    part.rest.position = vector(json, "translation", {});
    part.rest.scale = vector(json, "scale", {1, 1, 1});
    const Json* turn = json.find("rotation");
    if (const auto* n = turn ? turn->as<Json::List>() : nullptr; n && n->size() == 4) {
      const auto at = [&](size_t i) { return float((*n)[i].number().value_or(0)); };
      part.rest.rotation = {at(0), at(1), at(2), at(3)};
    }
    if (part.mesh >= int(m_model.meshes.size())) fail(part.name + " has a mesh that does not exist");
    const int number = m_partOf[size_t(node)] = int(m_model.parts.size());
    if (part.name.starts_with("eye")) m_model.eyes.push_back(number);
    if (part.name == "head") m_model.head = number;
    m_model.parts.push_back(std::move(part));
    each(json.find("children"),
         [&](int, const Json& child) { readPart(int(*child.nearestWholeNumber()), number); });
  }

  int partOf(int64_t node) const {
    if (node < 0 || size_t(node) >= m_partOf.size() || m_partOf[size_t(node)] < 0)
      fail("a skin or clip refers to node " + std::to_string(node) + ", which is not in the scene");
    return m_partOf[size_t(node)];
  }

  void readBones() {
    each(&list("skins"), [&](int number, const Json& skin) {
      if (number > 0) fail("it has several skins; only one is allowed");
      const auto matrices = column<float>(wholeNumber(skin, "inverseBindMatrices", -1));
      each(skin.find("joints"), [&](int i, const Json& joint) {
        // Bones are not rotated at rest, so only the last column of a bone's matrix counts.
        const size_t moved = size_t(i) * 16 + 12;
        if (moved + 3 > matrices.size()) fail("its skin has fewer matrices than bones");
        m_model.bones.push_back({partOf(joint.nearestWholeNumber().value_or(-1)),
                                 {-matrices[moved], -matrices[moved + 1], -matrices[moved + 2]}});
      });
    });
    for (const Mesh& mesh : m_model.m_corners.meshes) {
      if (std::ranges::any_of(mesh.bones, [&](uint8_t bone) { return bone >= m_model.bones.size(); }))
        fail("a vertex follows a bone that does not exist");
    }
  }

  void measure() {
    const auto places = m_model.placementsOfParts(m_model.restPose());
    for (size_t i = 0; i < places.size(); ++i) {
      const Part& part = m_model.parts[i];
      if (part.mesh < 0) continue;
      const Bounds& mesh = m_model.meshes[size_t(part.mesh)];
      m_model.bounds.include(
          mesh.placed(part.skinned && !m_model.bones.empty() ? m_model.skinning(places, 0) : places[i]));
    }
  }

  template <class T>
  static uint32_t append(std::vector<T>& all, std::span<const T> values) {
    all.insert(all.end(), values.begin(), values.end());
    return uint32_t(all.size() - values.size());
  }

  void readClips() {
    each(&list("animations"), [&](int, const Json& json) {
      // Where each list of times begins in Clip::numbers, so that tracks can share a list. Key: the list's
      // accessor in the .glb file.
      std::map<int64_t, uint32_t> clocks;
      Clip clip;
      clip.name = text(json, "name");
      if (const Json* extras = json.find("extras")) {
        clip.moment = extras->get<float>("moment").value_or(0);
        clip.stride = extras->get<float>("stride").value_or(0);
      }
      const Json* samplers = json.find("samplers");
      const auto* curves = samplers ? samplers->as<Json::List>() : nullptr;
      each(json.find("channels"), [&](int, const Json& channel) {
        const Json* target = channel.find("target");
        const auto curve = wholeNumber(channel, "sampler", -1);
        if (!target || !curves || curve < 0 || size_t(curve) >= curves->size())
          fail(clip.name + " has a channel without target or sampler");
        const std::string path = text(*target, "path");
        Track track;
        track.what = path == "rotation" ? Track::Turn : path == "scale" ? Track::Size : Track::Move;
        track.part = partOf(wholeNumber(*target, "node", -1));
        const int64_t input = wholeNumber((*curves)[size_t(curve)], "input", -1);
        const int64_t output = wholeNumber((*curves)[size_t(curve)], "output", -1);
        const auto times = column<float>(input);
        const auto [clock, isNew] = clocks.try_emplace(input);
        if (isNew) clock->second = append(clip.numbers, times);
        track.times = clock->second;
        track.moments = uint32_t(times.size());
        const auto keep = [&](auto& all, auto values, size_t width) {
          if (times.empty() || values.size() != times.size() * width)
            fail("a curve of the clip '" + clip.name + "' does not have one value for each of its times");
          return append(all, values);
        };
        track.values = track.what == Track::Turn ? keep(clip.turns, column<int16_t>(output), 4)
                                                 : keep(clip.numbers, column<float>(output), 3);
        clip.length = std::max(clip.length, times.back());
        clip.tracks.push_back(track);
      });
      clip.tracks.shrink_to_fit();
      clip.numbers.shrink_to_fit();
      clip.turns.shrink_to_fit();
      m_model.clips.push_back(std::move(clip));
    });
  }

  ModelFile& m_model;
  std::string m_file;
  Json m_json;
  const Json m_none{Json::List{}};
  std::span<char> m_data;     // the binary part of the file, after the JSON
  std::vector<int> m_partOf;  // for each node of the file, the index of its part in `parts`; -1: none yet
};

ModelFile::ModelFile(const std::filesystem::path& file) { Reader(*this, file); }

int ModelFile::part(std::string_view name) const {
  const auto found = std::ranges::find(parts, name, &Part::name);
  return found == parts.end() ? -1 : int(found - parts.begin());
}

const ModelFile::Clip* ModelFile::clip(std::string_view name) const {
  const auto found = std::ranges::find(clips, name, &Clip::name);
  return found == clips.end() ? nullptr : &*found;
}

Pose ModelFile::restPose() const {
  Pose pose;
  pose.reserve(parts.size());
  for (const Part& part : parts) pose.push_back(part.rest);
  return pose;
}

void ModelFile::blendInClip(Pose& pose, const Clip& clip, float time, float weight) const {
  for (const Track& track : clip.tracks) {
    const auto times = std::span(clip.numbers).subspan(track.times, track.moments);
    const auto after = std::ranges::upper_bound(times, time);
    const size_t to = std::min(size_t(after - times.begin()), times.size() - 1);
    const size_t from = after == times.begin() ? 0 : size_t(after - times.begin()) - 1;
    const float way = times[to] > times[from] ? (time - times[from]) / (times[to] - times[from]) : 0;
    Placement& place = pose[size_t(track.part)];
    if (track.what == Track::Turn) {
      const auto at = [&](size_t moment) {
        const int16_t* n = &clip.turns[track.values + moment * 4];
        return Quaternion{n[0] / 32767.f, n[1] / 32767.f, n[2] / 32767.f, n[3] / 32767.f};
      };
      const Quaternion turn = slerp(at(from), at(to), way);
      place.rotation = weight >= 1 ? turn : slerp(place.rotation, turn, weight);
    } else {
      const float* values = &clip.numbers[track.values];
      const float *a = values + from * 3, *b = values + to * 3;
      Vector3& value = track.what == Track::Move ? place.position : place.scale;
      value = lerp(value, lerp(Vector3{a[0], a[1], a[2]}, Vector3{b[0], b[1], b[2]}, way), weight);
    }
  }
}

Placement ModelFile::placementOfPart(const Pose& pose, int part) const {
  Placement place = pose[size_t(part)];
  for (int above = parts[size_t(part)].parent; above >= 0; above = parts[size_t(above)].parent) {
    place = place.combinedWith(pose[size_t(above)]);
  }
  return place;
}

std::vector<Placement> ModelFile::placementsOfParts(const Pose& pose) const {
  std::vector<Placement> places = pose;
  for (size_t i = 0; i < places.size(); ++i) {
    if (parts[i].parent >= 0) places[i] = places[i].combinedWith(places[size_t(parts[i].parent)]);
  }
  return places;
}

Placement ModelFile::skinning(const std::vector<Placement>& places, size_t bone) const {
  const Placement& now = places[size_t(bones[bone].part)];
  return {now.toParent(-bones[bone].rest), now.rotation, now.scale};
}
