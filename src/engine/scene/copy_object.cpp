#include "engine/scene/copy_object.h"

#include <map>

#include "engine/scene/rect_transform.h"
#include "engine/scene/scene_object.h"

namespace {
class Copying {
 public:
  SceneObject& copyTree(const SceneObject& from, SceneObject& parent, bool active) {
    SceneObject& to = parent.addChild(from.name, active);
    m_copies[&from] = &to;
    to.tag = from.tag;
    to.layer = from.layer;
    to.setLocal(from.local());
    if (from.rect) to.rect = std::make_unique<RectTransform>(*from.rect);
    for (auto& component : from.components()) {
      const auto add = findComponentKind(component->kind());
      // Skip components without DEFINE_COMPONENT: the code that added them to the original must also add them
      // to the copy.
      if (!add) continue;
      m_parts.emplace_back(component.get(), &add(to));
    }
    for (auto& child : from.children()) copyTree(*child, to, child->isSwitchedOn());
    return to;
  }

  // Call it only when all objects and components of the copy exist, because references may lead to any of
  // them.
  void copyFields() {
    for (auto& [from, to] : m_parts) {
      to->setEnabled(from->isSwitchedOn());
      m_object = &to->object();
      copy(*from->type(), dynamic_cast<void*>(to), dynamic_cast<void*>(from));
      to->copiedFrom(*from);
    }
  }

 private:
  void copy(const Type& type, void* to, void* from) {
    switch (type.kind) {
      case Type::List:
      case Type::Nullable:
        type.clear(to);
        for (size_t i = 0; i < type.count(from); ++i) copy(*type.item, type.add(to), type.at(from, i));
        return;
      case Type::Map: {
        type.clear(to);
        const auto put = [&](const void* key, void* value) { copy(*type.item, type.put(to, key), value); };
        type.each(from, const_cast<void*>(static_cast<const void*>(&put)),
                  [](void* context, const void* key, void* value) {
                    (*static_cast<decltype(put)*>(context))(key, value);
                  });
        return;
      }
      case Type::Record:
        eachField(type, from, [&](const Field& field) {
          const auto offset = static_cast<char*>(field.at) - static_cast<char*>(from);
          copy(*field.type, static_cast<char*>(to) + offset, field.at);
        });
        return;
      default: break;
    }
    type.copy(to, from);
    if (type.kind == Type::Value && type.bind) type.bind(to, m_object);
    if (type.kind != Type::Reference) return;
    if (const auto inside = m_copies.find(type.target(from)); inside != m_copies.end())
      type.bind(to, inside->second);
  }

  std::map<const SceneObject*, SceneObject*> m_copies;
  std::vector<std::pair<Component*, Component*>> m_parts;
  SceneObject* m_object = nullptr;  // the new object whose fields are being set
};
}  // namespace

SceneObject& copyObject(const SceneObject& original, SceneObject& parent) {
  return copyObject(original, parent, original.isSwitchedOn());
}
SceneObject& copyObject(const SceneObject& original, SceneObject& parent, bool active) {
  Copying copying;
  // The copy is inactive until it is complete, so that created() already finds all its parts.
  SceneObject& copy = copying.copyTree(original, parent, false);
  copying.copyFields();
  copy.setActive(active);
  return copy;
}
