#pragma once
#include <map>
#include <string>

#include "ui/menus/menu.h"

namespace PlayerView {
MenuContentId menuContentNamed(
    const std::string&);  // a member of the enumeration if there is one, else a template

// The bodies of all popups. Each is made when it is first shown, and used again by whichever frame shows it
// next. Two frames that show the same at once have one each.
class MenuContentResources : public Component {
 public:
  // Stands in the frame from now on. None, and a line in the log, if it is not built yet.
  Ref<MenuContent> show(const MenuContentId&, SceneObject& frame);
  bool isBuilt(const MenuContentId&);

 private:
  SceneObject* make(const std::string& name);
  std::multimap<std::string, Ref<SceneObject>> m_sharedMenuContents;  // by the names of their templates
};
}  // namespace PlayerView
