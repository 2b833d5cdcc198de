#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/scene.h"

// The scenes that are loaded by name: "Empty" is the template Scenes/Empty. They stand side by side below the
// root. What stands elsewhere survives their coming and going.
class Scenes : public Component {
 public:
  // To await or to start. A scene is there in the frame after, and gone at once.
  Routine<> load(std::string name);       // beside the others; an unknown one fails
  Routine<> loadAlone(std::string name);  // in place of the others
  Routine<> unload(std::string name);

  SceneObject* find(std::string_view name) const;  // none while it is not loaded
  bool isLoaded(std::string_view name) const { return find(name); }

  // Where the game puts what has no other place: the scene that was made active, else the first one, else the
  // root.
  SceneObject& active() const;
  void setActive(std::string_view name);  // fails if it is not loaded

 private:
  std::vector<Ref<SceneObject>> m_loaded;
  Ref<SceneObject> m_active;
};

Scenes& scenesOf(Scene&);
