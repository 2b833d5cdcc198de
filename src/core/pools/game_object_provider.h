#pragma once
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/pools/object_pool.h"

// Copies of a template. In the pool they are switched off and lie below its parent; each comes back with the
// place, size and turn that the template gives it.
class GameObjectProvider : public IInstanceProvider<SceneObject> {
 public:
  // A resource that ends with a slash means every template in that folder, in turn.
  GameObjectProvider(std::string resource, SceneObject& poolParent, std::optional<Layer> = {});

  SceneObject& instantiate() override;
  void onReturn(SceneObject&) override;
  void onDestroy(SceneObject&) override;

 private:
  std::vector<std::string> m_resources;
  Ref<SceneObject> m_poolParent;
  std::optional<Layer> m_layer;
  size_t m_made = 0;
  std::unordered_map<const SceneObject*, Placement> m_places;
};

// The same for templates that are known by one of their components:
//   ObjectPool<PetCell> cells(std::make_unique<ComponentProvider<PetCell>>("Prefabs/UI/PetCell", parent), …);
template <class T>
class ComponentProvider : public IInstanceProvider<T> {
 public:
  ComponentProvider(std::string resource, SceneObject& poolParent, std::optional<Layer> layer = {})
      : m_objects(std::move(resource), poolParent, layer) {}

  T& instantiate() override {
    SceneObject& object = m_objects.instantiate();
    const Ref<T> found = object.find<T>();
    return found ? *found : object.add<T>();
  }
  void onReturn(T& component) override { m_objects.onReturn(component.object()); }
  void onDestroy(T& component) override { m_objects.onDestroy(component.object()); }

 private:
  GameObjectProvider m_objects;
};
