#include "engine/content/template.h"

#include <algorithm>

#include "engine/content/did_you_mean.h"
#include "engine/content/object_line.h"
#include "engine/content/object_path.h"
#include "engine/scene/rect_transform.h"
#include "engine/scene/scene_object.h"

namespace {
// Returns the address at which the whole component begins. `&component` can differ if the component's class
// has several bases.
void* startAddressOf(Component& component) { return dynamic_cast<void*>(&component); }

class Assembly {
 public:
  Assembly(SceneObject& top, Reader& reader) : m_top(top), m_reader(reader) {}

  // Makes all objects and components before it reads the first field, so that a reference can lead to any of
  // them.
  void buildObjectTree(const Node& lines) {
    const SceneObject* parent = m_top.parent();
    makeObjects(m_top, lines, (parent && parent->rect) || belongsToScreen(lines));
    m_reader.top = &m_top;
    for (auto& [object, line] : m_objects) {
      m_reader.object = object;
      const bool shown = readLineAndReturnVisibility(*line, *object, m_reader);
      if (object == &m_top)
        m_shown = shown;
      else
        object->setActive(shown);
    }
    for (auto& part : m_parts) readFields(part);
    for (auto& part : m_parts) bindByName(part);
    for (auto& part : m_parts) reportComplete(part);
    m_reader.object = nullptr;
  }
  bool isShown() const { return m_shown; }

 private:
  struct Part {
    Component* component;
    const Node* written;
    std::string kind;  // the component with its colon, such as ":Image"
  };

  void makeObjects(SceneObject& object, const Node& lines, bool onScreen) {
    onScreen |= bool(lines.find(Node::Part, "Canvas"));
    if (onScreen) object.rect = std::make_unique<RectTransform>();
    m_objects.emplace_back(&object, &lines);
    for (auto& item : lines.items) {
      if (item.kind == Node::Part)
        m_parts.push_back({&addComponent(object, item), &item, ":" + std::string(item.name)});
      if (item.kind == Node::Word) {
        fail(object, item,
             "'" + std::string(item.value) + "': a field is written name=value, a component :Name");
      }
      if (item.kind != Node::Line) continue;
      if (item.items.empty()) {
        fail(object, item,
             "an empty object '" + std::string(item.name) +
                 "'; a field is written name=value, a component :Name");
      }
      if (object.child(item.name)) fail(object, item, "a second '" + std::string(item.name) + "'");
      makeObjects(object.addChild(std::string(item.name)), item, onScreen);
    }
  }

  Component& addComponent(SceneObject& object, const Node& part) {
    if (const auto add = findComponentKind(part.name)) return add(object);
    fail(object, part,
         "there is no component '" + std::string(part.name) + "'" + didYouMean(part.name, componentKinds()));
  }

  void readFields(const Part& part) {
    m_reader.object = &part.component->object();
    const Reader::Step step(m_reader, part.kind);
    m_reader.read(*part.written, startAddressOf(*part.component), *part.component->type());
  }

  // Sets the references that content leaves out, by their names: the field `Icon` gets the nearest object
  // named `Icon` below the component's object.
  void bindByName(const Part& part) {
    SceneObject& object = part.component->object();
    m_reader.object = &object;
    const Reader::Step step(m_reader, part.kind);
    eachField(*part.component->type(), startAddressOf(*part.component), [&](const Field& field) {
      if (field.type->kind != Type::Reference || m_reader.hasSet(field.at)) return;
      SceneObject* target = object.findDescendant(field.name);
      if (target && field.type->bind(field.at, target)) return;
      const std::string name(field.name);
      const std::string problem =
          target ? "the object '" + name + "' below has no component of the kind that " + name + " takes;"
                 : "no object '" + name + "' stands below;";
      m_reader.fail(*part.written,
                    problem + " write " + name + "=Path, or =none" + didYouMean(name, namesBelow(object)));
    });
  }

  void reportComplete(const Part& part) {
    const Type& type = *part.component->type();
    if (!m_reader.sawComplete) return;
    m_reader.object = &part.component->object();
    const Reader::Step step(m_reader, part.kind);
    m_reader.sawComplete(*part.written, startAddressOf(*part.component), type);
  }

  [[noreturn]] void fail(SceneObject& object, const Node& at, const std::string& what) {
    m_reader.top = &m_top;
    m_reader.object = &object;
    m_reader.fail(at, what);
  }

  SceneObject& m_top;
  Reader& m_reader;
  bool m_shown = true;
  std::vector<std::pair<SceneObject*, const Node*>> m_objects;
  std::vector<Part> m_parts;
};
}  // namespace

SceneObject& assemble(const Node& lines, std::string name, SceneObject& parent, Reader& reader, bool active) {
  SceneObject& object = parent.addChild(std::move(name), false);
  try {
    Assembly assembly(object, reader);
    assembly.buildObjectTree(lines);
    object.setActive(active && assembly.isShown());
  } catch (...) {
    object.destroyNow();
    throw;
  }
  return object;
}
