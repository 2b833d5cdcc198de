#include "ui/menus/menu_contents.h"

#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"

namespace PlayerView {
Ref<MenuContent> MenuContentResources::show(data::MenuContentType type, SceneObject& frame) {
  std::erase_if(m_sharedMenuContents, [](auto& one) { return !one.second; });
  for (auto [made, end] = m_sharedMenuContents.equal_range(type); made != end; ++made) {
    const Ref<SceneObject> content = made->second;
    if (content->isActive()) continue;
    content->setParent(frame, SceneObject::Keep::Local);
    content->setActive(true);
    return content->find<MenuContent>();
  }
  const std::string path = "Prefabs/UI/MenuContents/" + std::string(nameOf(type));
  SceneObject* made = resources().has(path) ? resources().instantiate(path, frame) : nullptr;
  if (!made || !made->find<MenuContent>()) {
    logError("there is no " + path + " with a MenuContent");
    return {};
  }
  m_sharedMenuContents.emplace(type, made);
  return made->find<MenuContent>();
}
}  // namespace PlayerView
