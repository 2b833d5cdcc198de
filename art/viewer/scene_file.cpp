#include "scene_file.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>
#include <stdexcept>

namespace {

filament::math::float3 triple(const std::string& text) {
  filament::math::float3 v;
  if (std::sscanf(text.c_str(), "%f,%f,%f", &v.x, &v.y, &v.z) != 3)
    throw std::runtime_error("three numbers expected, not '" + text + "'");
  return v;
}

std::string find(const std::string& model, const std::filesystem::path& beside) {
  if (auto file = beside / (model + ".glb"); std::filesystem::exists(file)) return file.string();
  // Several folders have a model called "crossing" or "dino": Monsters and City come first.
  std::vector<std::filesystem::path> folders{MODELS "/Monsters", MODELS "/City"};
  const std::set<std::filesystem::path> all(std::filesystem::directory_iterator(MODELS), {});
  folders.insert(folders.end(), all.begin(), all.end());
  for (const auto& folder : folders)
    if (auto file = folder / (model + ".glb"); std::filesystem::exists(file)) return file.string();
  return "";
}

}  // namespace

SceneFile SceneFile::read(const std::string& path) {
  SceneFile scene;
  scene.add(path);
  return scene;
}

void SceneFile::add(const std::string& path) {
  std::ifstream in(path);
  if (!in) throw std::runtime_error("cannot read " + path);
  const auto home = std::filesystem::path(path).parent_path();
  std::string line;
  for (int number = 1; std::getline(in, line); ++number) try {
      std::istringstream words(line.substr(0, line.find('#')));
      std::string name, word;
      if (!(words >> name)) continue;
      Thing thing;
      while (words >> word) {
        const size_t equals = word.find('=');
        const std::string key = equals == word.npos ? "" : word.substr(0, equals),
                          value = word.substr(equals + 1);
        if (key == "" && name == "mood")
          mood = word;
        else if (key == "" && name == "floor")
          floor = word == "yes";
        else if (key == "" && name == "like")
          add((home / word).string());
        else if (key == "" && name == "camera")
          eye = triple(word);
        else if (key == "look")
          look = triple(value);
        else if (key == "view")
          view = std::stof(value);
        else if (key == "at")
          thing.at = triple(value);
        else if (key == "turn")
          thing.turn = std::stof(value);
        else if (key == "tilt")
          thing.tilt = std::stof(value);
        else if (key == "tint")
          thing.tint = triple(value);
        else if (key == "scale")
          thing.scale = std::stof(value);
        else if (key == "flat")
          thing.flat = std::stof(value);
        else if (key == "clip")
          thing.clip = value;
        else if (key == "time")
          thing.time = std::stof(value);
        else
          throw std::runtime_error("'" + word + "' is no setting of " + name + "; scene_file.h lists them");
      }
      if (name == "mood" || name == "like" || name == "camera" || name == "floor") continue;
      thing.model = find(name, home);
      if (thing.model.empty())
        std::fprintf(stderr, "%s:%d: no model %s.glb, left out\n", path.c_str(), number, name.c_str());
      else
        things.push_back(thing);
    } catch (const std::exception& error) {
      throw std::runtime_error(path + ":" + std::to_string(number) + ": " + error.what());
    }
}
