#include "engine/content/object_path.h"

#include "engine/scene/scene_object.h"

SceneObject* findByPath(SceneObject& from, std::string_view path) {
  SceneObject* object = &from;
  bool anywhere = true;
  while (object && !path.empty()) {
    const auto name = path.substr(0, path.find('/'));
    path.remove_prefix(std::min(path.size(), name.size() + 1));
    if (name == ".") continue;
    if (name == "..")
      object = object->parent();
    else
      object = std::exchange(anywhere, false) ? object->findDescendant(name) : object->child(name);
  }
  return object;
}

std::vector<std::string_view> namesBelow(const SceneObject& object) {
  std::vector<std::string_view> names;
  for (auto& child : object.children()) {
    names.push_back(child->name);
    const auto below = namesBelow(*child);
    names.insert(names.end(), below.begin(), below.end());
  }
  return names;
}

std::string pathFrom(const SceneObject* top, const SceneObject& object) {
  if (&object == top || object.parent() == top || !object.parent()) return object.name;
  return pathFrom(top, *object.parent()) + "/" + object.name;
}
