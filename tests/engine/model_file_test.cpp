#include "engine/motion/model_file.h"

#include <cstring>
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/content/resources.h"
#include "engine/motion/model.h"

namespace {
// A glTF model: the triangle "arm" on a "body" of scale 2. The clip "wave" turns the arm by 90 degrees and
// lifts the body.
const char* const description =
    R"({"nodes":[{"name":"arm","mesh":0,"translation":[0,1,0]},{"name":"body","scale":[2,2,2],"children":[0]}],
"meshes":[{"primitives":[{"attributes":{"POSITION":0,"NORMAL":0},"indices":1}]}],
"animations":[{"name":"wave","extras":{"moment":0.5},"samplers":[{"input":2,"output":3},{"input":2,"output":4}],
 "channels":[{"sampler":0,"target":{"node":0,"path":"rotation"}},{"sampler":1,"target":{"node":1,"path":"translation"}}]}],
"accessors":[{"bufferView":0,"componentType":5126,"count":3,"type":"VEC3"},
 {"bufferView":0,"byteOffset":36,"componentType":5123,"count":3,"type":"SCALAR"},
 {"bufferView":0,"byteOffset":44,"componentType":5126,"count":2,"type":"SCALAR"},
 {"bufferView":0,"byteOffset":52,"componentType":5122,"count":2,"type":"VEC4","normalized":true},
 {"bufferView":0,"byteOffset":68,"componentType":5126,"count":2,"type":"VEC3"}],
"bufferViews":[{"buffer":0,"byteLength":92}]})";

template <class T>
void add(std::string& bytes, std::initializer_list<T> values) {
  for (T value : values) bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

std::filesystem::path write(std::string json, size_t cut = 0) {
  std::string data;
  add<float>(data, {0, 0, 0, 1, 0, 0, 0, 1, 0});
  add<uint16_t>(data, {0, 1, 2, 0});
  add<float>(data, {0, 2});
  add<int16_t>(data, {0, 0, 0, 32767, 0, 0, 23170, 23170});
  add<float>(data, {0, 0, 0, 0, 4, 0});
  json.append((4 - json.size() % 4) % 4, ' ');
  std::string file = "glTF";
  add<uint32_t>(file, {2, uint32_t(28 + json.size() + data.size()), uint32_t(json.size())});
  file += "JSON" + json;
  add<uint32_t>(file, {uint32_t(data.size())});
  file += std::string("BIN\0", 4) + data;
  file.resize(file.size() - cut);
  const auto path = std::filesystem::path(testing::TempDir()) / ("arm-" + std::to_string(getpid()) + ".glb");
  std::ofstream(path, std::ios::binary) << file;
  return path;
}

void expectNear(Vector3 a, Vector3 b) { EXPECT_LT(distance(a, b), 1e-3f) << a.x << "," << a.y << "," << a.z; }
}  // namespace

TEST(ModelFile, ReadsPartsBoundsAndClips) {
  const ModelFile model(write(description));
  ASSERT_EQ(model.parts.size(), 2u);
  EXPECT_EQ(model.parts[0].name, "body") << "parents must come before their children";
  expectNear(model.bounds.low, {0, 2, 0});
  expectNear(model.bounds.high, {2, 4, 0});
  ASSERT_TRUE(model.clip("wave"));
  EXPECT_FALSE(model.clip("walk"));
  EXPECT_FLOAT_EQ(model.clip("wave")->length, 2);
  EXPECT_FLOAT_EQ(model.clip("wave")->moment, 0.5f);
}

TEST(ModelFile, HandsOutItsVerticesOnce) {
  const ModelFile model(write(description));
  const auto corners = model.takeVertices();
  ASSERT_EQ(corners.meshes.size(), 1u);
  EXPECT_EQ(corners.meshes[0].positions[3], 1);
  EXPECT_EQ(corners.meshes[0].corners[2], 2);
  EXPECT_TRUE(model.takeVertices().meshes.empty());
  expectNear(model.meshes.at(0).high, {1, 1, 0});
}

TEST(ModelFile, IsReloadedWhenItsFileChangesWhileItIsShown) {
  const auto file = write(description), folder = file.parent_path() / file.stem();
  std::filesystem::create_directory(folder);
  std::filesystem::copy_file(file, folder / "arm.glb");
  resources().addFolder(folder);
  resources().clearCacheIfFilesChanged();
  const auto shown = sharedModel("arm");
  EXPECT_EQ(sharedModel("arm"), shown);
  std::string other = description;
  std::filesystem::copy_file(write(other.replace(other.find("wave"), 4, "nods")), folder / "arm.glb",
                             std::filesystem::copy_options::overwrite_existing);
  EXPECT_TRUE(resources().clearCacheIfFilesChanged());
  EXPECT_TRUE(sharedModel("arm")->clip("nods"));
  std::filesystem::remove_all(folder);
}

TEST(ModelFile, InterpolatesPosesWithinAClipAndKeepsTheLastOneAfterIt) {
  const ModelFile model(write(description));
  const auto& wave = *model.clip("wave");
  const int arm = model.part("arm");
  const auto tip = [&](float time, float weight) {
    Pose pose = model.restPose();
    model.blendInClip(pose, wave, time, weight);
    return model.placementOfPart(pose, arm).toParent({1, 0, 0});
  };
  expectNear(tip(0, 1), {2, 2, 0});
  expectNear(tip(1, 1), {std::sqrt(2.0f), 4 + std::sqrt(2.0f), 0});
  expectNear(tip(2, 1), {0, 8, 0});
  expectNear(tip(9, 1), {0, 8, 0});
  expectNear(tip(-1, 1), {2, 2, 0});
  expectNear(tip(2, 0.5f), {std::sqrt(2.0f), 4 + std::sqrt(2.0f), 0});
  expectNear(tip(2, 0), {2, 2, 0});
}

TEST(ModelFile, RejectsDamagedFiles) {
  const auto with = [](std::string_view from, std::string_view to) {
    std::string json = description;
    json.replace(json.find(from), from.size(), to);
    return json;
  };
  EXPECT_THROW(ModelFile("/no/such.glb"), std::runtime_error);
  EXPECT_THROW(ModelFile(write(description, 8)), std::runtime_error) << "the file is cut off";
  EXPECT_THROW(ModelFile(write(with("\"mesh\":0", "\"mesh\":7"))), std::runtime_error);
  EXPECT_THROW(ModelFile(write(with("\"children\":[0]", "\"children\":[0,0]"))), std::runtime_error);
  EXPECT_THROW(ModelFile(write(with("\"byteOffset\":36", "\"byteOffset\":48"))), std::runtime_error)
      << "an index leads to a vertex that does not exist";
  EXPECT_THROW(ModelFile(write(with("\"node\":1", "\"node\":2"))), std::runtime_error);
}
