#include "ui/menus/menu_contents.h"

#include <set>

#include "data/enums/menu_content_type.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"

namespace PlayerView {
namespace {
std::string templatePathOf(std::string_view content) {
  return "Prefabs/UI/MenuContents/" + std::string(content);
}
[[maybe_unused]] const bool registeredAtStart = registerNameCheck("menu body", [](std::string_view name) {
  return enumValue(namesOf(data::MenuContentType{}), name) || resources().has(templatePathOf(name));
});
}  // namespace

MenuContentId toMenuContentId(const std::string& typeOrTemplate) {
  // Names that are not in MenuContentType. They are kept for ever, because a MenuContentId only points to its
  // name.
  static std::set<std::string> names;
  const auto type = enumValue(namesOf(data::MenuContentType{}), typeOrTemplate);
  return type ? MenuContentId(data::MenuContentType(*type))
              : MenuContentId(names.insert(typeOrTemplate).first->c_str());
}

// Creates a menu's content from its template. Returns null if there is no template for it.
SceneObject* MenuContentResources::make(const std::string& name) {
  const std::string path = templatePathOf(name);
  SceneObject* made = resources().has(path) ? resources().instantiate(path, object(), false) : nullptr;
  if (made && !made->findHere<MenuContent>()) {
    made->destroyNow();
    return nullptr;
  }
  if (made) m_sharedMenuContents.emplace(name, made);
  return made;
}

bool MenuContentResources::ensureExists(const MenuContentId& body) {
  std::erase_if(m_sharedMenuContents, [](auto& one) { return !one.second; });
  const std::string name(body.name());
  return m_sharedMenuContents.contains(name) || make(name);
}

Ref<MenuContent> MenuContentResources::show(const MenuContentId& body, SceneObject& frame) {
  std::erase_if(m_sharedMenuContents, [](auto& one) { return !one.second; });
  const std::string name(body.name());
  Ref<SceneObject> content;
  for (auto [made, end] = m_sharedMenuContents.equal_range(name); made != end && !content; ++made) {
    if (!made->second->isSwitchedOn()) content = made->second;
  }
  if (!content) content = make(name);
  if (!content) {
    logError("there is no template " + templatePathOf(name) + " with a MenuContent");
    return {};
  }
  content->setParent(frame, SceneObject::Keep::Local);
  content->setActive(true);
  return content->findHere<MenuContent>();
}
}  // namespace PlayerView
