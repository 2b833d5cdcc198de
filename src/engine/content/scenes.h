#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/scene.h"

// Loads and unloads scenes by name: "Street" is the template Scenes/Street. Loaded scenes are children of the
// root.
class Scenes : public Component {
 public:
  // The routines load(), loadAsOnlyScene() and unload() do their work at once, and end one frame later.
  Routine<> load(std::string name);  // adds a scene to the loaded ones; throws if it does not exist
  // Unloads all loaded scenes, and loads this one; throws if it does not exist.
  Routine<> loadAsOnlyScene(std::string name);
  Routine<> unload(std::string name);

  // Returns the loaded scene with this name; null if it is not loaded.
  SceneObject* findLoaded(std::string_view name) const;
  bool isLoaded(std::string_view name) const { return findLoaded(name); }

  // Returns the scene that setActive() chose, or else the first loaded one. Only tests call this yet.
  SceneObject& active() const;
  // Makes active() return the loaded scene with this name; throws if it is not loaded.
  void setActive(std::string_view name);

 private:
  std::vector<Ref<SceneObject>> m_loaded;
  Ref<SceneObject> m_active;
};

Scenes& scenesIn(Scene&);
