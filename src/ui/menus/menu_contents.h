#pragma once
#include <map>

#include "data/enums/menus.h"
#include "ui/menus/menu.h"

namespace PlayerView {
// The bodies of all popups. Each is made when it is first shown, and used again by whichever frame shows it
// next. Two frames that show the same at once have one each.
class MenuContentResources : public Component {
 public:
  // Stands in the frame from now on. None, and a line in the log, if there is no such template.
  Ref<MenuContent> show(data::MenuContentType, SceneObject& frame);

 private:
  std::multimap<data::MenuContentType, Ref<SceneObject>> m_sharedMenuContents;
};
}  // namespace PlayerView
