#include "engine/screens/sketch.h"

#include <algorithm>

#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/mask.h"
#include "engine/screens/rect.h"
#include "engine/screens/scroll.h"
#include "engine/screens/text.h"

Sketch& sketchOf(Scene& scene) {
  if (const auto sketch = scene.root().find<Sketch>()) return *sketch;
  return scene.root().add<Sketch>();
}

void Sketch::created() {
  m_screen = object().addChild("Sketch");
  m_screen->add<Canvas>().order = 10000;
}

void Sketch::make(Thing& thing, SceneObject& parent) {
  SceneObject& object = parent.addChild("Thing");
  fillParent(object);
  thing.object = object;
  const auto inside = [&object](const char* name) -> SceneObject& {
    SceneObject& child = object.addChild(name);
    fillParent(child);
    return child;
  };
  if (thing.kind == Kind::Box) object.add<Image>().touchable = false;
  if (thing.kind == Kind::Label) object.add<Text>();
  if (thing.kind == Kind::Button) {
    object.add<Image>();
    inside("Text").add<Text>();
    m_heard.push_back(object.add<Button>().onClick.connect([&thing] { thing.happened = true; }));
  }
  if (thing.kind == Kind::Field) {
    object.add<Image>();
    auto& field = object.add<TextField>();
    field.Label = inside("Text").add<Text>();
    m_heard.push_back(field.onDone.connect([&thing](const std::string&) { thing.happened = true; }));
  }
  if (thing.kind == Kind::List) {
    object.add<Image>().colour = {0, 0, 0, 0};
    object.add<Mask>();
    object.add<ScrollRect>();
    inside("Contents");
  }
}

Sketch::Thing& Sketch::next(Kind kind, Rect place) {
  SceneObject& parent = m_list ? *m_list : *m_screen;
  const auto free = std::ranges::find_if(m_things, [&](auto& thing) {
    return thing->kind == kind && !thing->said && thing->object->parent() == &parent;
  });
  Thing& thing =
      free != m_things.end() ? **free : *m_things.emplace_back(std::make_unique<Thing>(Thing{kind, {}}));
  if (!thing.object) make(thing, parent);
  thing.said = true;
  thing.object->setActive(true);
  thing.object->setSiblingIndex(parent.children().size());  // drawn in the order in which they are said
  const auto canvas = m_screen->find<Canvas>();
  const float unit = 1 / canvas->scale();
  RectTransform& rect = *thing.object->rect;
  rect.anchorMin = rect.anchorMax = {0, 1};
  rect.offsetMin = Vector2{place.x, -place.y - place.height} * unit;
  rect.offsetMax = Vector2{place.x + place.width, -place.y} * unit;
  return thing;
}

void Sketch::write(SceneObject& object, const std::string& words, Colour colour, float size) {
  auto& text = *object.findBelow<Text>(true);
  text.text = words;
  text.style = "note";
  text.colour = colour;
  text.size.pixels = size / m_screen->find<Canvas>()->scale();
  text.align = {0, 0.5f};
  text.tags = false;
  text.least = 1;
}

void Sketch::box(Rect place, Colour colour) { next(Kind::Box, place).object->find<Image>()->colour = colour; }

void Sketch::label(Rect place, const std::string& words, Colour colour, float size) {
  write(*next(Kind::Label, place).object, words, colour, size);
}

bool Sketch::button(Rect place, const std::string& words) {
  Thing& thing = next(Kind::Button, place);
  thing.object->find<Image>()->colour = {0.25f, 0.2f, 0.4f, 0.95f};
  write(*thing.object, " " + words, {}, place.height * 0.6f);
  return std::exchange(thing.happened, false);
}

bool Sketch::field(Rect place, std::string& text) {
  Thing& thing = next(Kind::Field, place);
  auto& field = *thing.object->find<TextField>();
  thing.object->find<Image>()->colour = {0.1f, 0.08f, 0.15f, 0.95f};
  if (field.hasFocus() || thing.happened)
    text = field.text;
  else
    field.set(text);
  write(*thing.object, field.Label->text, {}, place.height * 0.6f);
  return std::exchange(thing.happened, false);
}

void Sketch::beginList(Rect place, float height) {
  Thing& thing = next(Kind::List, place);
  const auto scroll = thing.object->find<ScrollRect>();
  SceneObject& contents = *scroll->content();
  const float tall = std::max(height, place.height) / m_screen->find<Canvas>()->scale(),
              before = sizeOf(contents).y;
  if (contents.rect->anchorMin.y != 1) contents.rect->anchorMin = {0, 1};
  contents.rect->offsetMin.y -= tall - before;
  m_list = contents;
}
void Sketch::endList() { m_list = {}; }

void Sketch::layOut() {
  m_list = {};
  for (auto& thing : m_things) {
    if (!std::exchange(thing->said, false) && thing->object) thing->object->setActive(false);
  }
}
