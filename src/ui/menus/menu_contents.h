#pragma once
#include <map>
#include <string>

#include "ui/menus/menu.h"

namespace PlayerView {
// Returns the id of the menu content with this name: a member of data::MenuContentType, or the name of a
// template.
MenuContentId toMenuContentId(const std::string& typeOrTemplate);

// Creates the contents of menus when they are first needed, and keeps them for later menus.
class MenuContentResources : public Component {
 public:
  // Shows this menu content in the frame and returns it. Returns none if the content cannot be created.
  Ref<MenuContent> show(const MenuContentId&, SceneObject& frame);
  bool ensureExists(const MenuContentId&);

 private:
  SceneObject* make(const std::string& name);
  // The created menu contents, by the name of their template. Closed ones are used again.
  std::multimap<std::string, Ref<SceneObject>> m_sharedMenuContents;
};
}  // namespace PlayerView
