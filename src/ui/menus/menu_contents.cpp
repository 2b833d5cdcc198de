#include "ui/menus/menu_contents.h"

#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"

namespace PlayerView {
Ref<MenuContent> MenuContentResources::show(data::MenuContentType type, SceneObject& frame) {
  Ref<SceneObject>& made = m_sharedMenuContents[type];
  if (!made) {
    const std::string path = "Prefabs/UI/MenuContents/" + std::string(nameOf(type));
    made = resources().has(path) ? resources().instantiate(path, frame) : nullptr;
    if (!made || !made->find<MenuContent>()) {
      logError("there is no " + path + " with a MenuContent");
      return {};
    }
  }
  made->setParent(frame, SceneObject::Keep::Local);
  made->setActive(true);
  return made->find<MenuContent>();
}
}  // namespace PlayerView
