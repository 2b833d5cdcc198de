#pragma once
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/pools/object_pool.h"

// Creates the objects of a pool by copying a template. Unused copies are switched off, and are children of
// `poolParent`.
class GameObjectProvider : public IInstanceProvider<SceneObject> {
 public:
  // If `resource` ends with a slash, the copies are made from all templates in that folder in turn.
  GameObjectProvider(std::string resource, SceneObject& poolParent, std::optional<Layer> = {});

  SceneObject& instantiate() override;
  void onReturn(SceneObject&) override;
  void onDestroy(SceneObject&) override;

 private:
  std::vector<std::string> m_resources;
  Ref<SceneObject> m_poolParent;
  std::optional<Layer> m_layer;
  size_t m_createdCount = 0;
  std::unordered_map<const SceneObject*, Placement> m_places;
};

// Like GameObjectProvider, but gives out a component of each copy instead of the object:
//   ObjectPool<PetCell> cells(std::make_unique<ComponentProvider<PetCell>>("Prefabs/UI/PetCell", parent), …);
template <class T>
class ComponentProvider : public IInstanceProvider<T> {
 public:
  ComponentProvider(std::string resource, SceneObject& poolParent, std::optional<Layer> layer = {})
      : m_objects(std::move(resource), poolParent, layer) {}

  T& instantiate() override {
    SceneObject& object = m_objects.instantiate();
    const Ref<T> found = object.findHere<T>();
    return found ? *found : object.add<T>();
  }
  void onReturn(T& component) override { m_objects.onReturn(component.object()); }
  void onDestroy(T& component) override { m_objects.onDestroy(component.object()); }

 private:
  GameObjectProvider m_objects;
};
