#pragma once
#include <map>
#include <string>

#include "ui/menus/menu.h"

namespace PlayerView {
// Returns the id of the menu content with this name.
MenuContentId menuContentNamed(const std::string&);

// Creates the contents of menus, and keeps them for later menus.
class MenuContentResources : public Component {
 public:
  // Puts the content into the frame and returns it; none if it has no template.
  Ref<MenuContent> show(const MenuContentId&, SceneObject& frame);
  bool canBuild(const MenuContentId&);

 private:
  SceneObject* make(const std::string& name);
  // The menu contents that have been created, keyed by the names of their templates.
  std::multimap<std::string, Ref<SceneObject>> m_sharedMenuContents;
};
}  // namespace PlayerView
