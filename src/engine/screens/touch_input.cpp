#include "engine/screens/touch_input.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "engine/device/application.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/screens/canvas.h"
#include "engine/screens/controls.h"
#include "engine/screens/rect.h"

DEFINE_COMPONENT(TouchInput)

namespace {
constexpr float dragInches = 0.1f;
constexpr double unknownRhythm = 0.9;  // seconds: whoever taps again sooner may not have looked

// Not beyond the edge of a list
bool isInItsWindow(const ScreenNode& node) {
  return !node.clip || node.clip->contains(node.matrix * node.rect().centre());
}

const ScreenNode* visibleBelow(const SceneObject& object, std::string_view name) {
  const size_t slash = name.find('/');
  for (auto& child : std::views::reverse(object.children())) {
    if (!child->switchedOn() || !child->rect) continue;
    if (const ScreenNode* found = visibleBelow(*child, name)) return found;
    if (child->name != name.substr(0, slash)) continue;
    const ScreenNode* found =
        slash == name.npos ? child->rect->memory.node.get() : visibleBelow(*child, name.substr(slash + 1));
    if (found && isInItsWindow(*found)) return found;
  }
  return nullptr;
}

template <class F>
SceneObject* askUpwards(SceneObject& target, F&& ask) {
  for (Ref<SceneObject> object = target; object;) {
    SceneObject* above = object->parent();
    if (object->rect) {
      const std::vector<ScreenPart*> parts = nodeOf(*object).parts;  // they may change while they answer
      bool heard = false;
      for (ScreenPart* part : parts) {
        if (object && part->isEnabled()) heard |= ask(*part);
      }
      if (heard) return object.get();
    }
    object = above;
  }
  return nullptr;
}
}  // namespace

SceneObject* objectAt(Vector2 pixels) {
  for (Canvas* canvas : std::views::reverse(canvases())) {
    if (!canvas->touchable || !canvas->shown()) continue;
    if (ScreenNode* node = canvas->topmost(pixels))
      return canvas->deaf.on() ? &canvas->object() : &node->object;
  }
  return nullptr;
}

Ref<Selectable> controlAt(Vector2 pixels) {
  for (SceneObject* object = objectAt(pixels); object && object->rect; object = object->parent()) {
    for (ScreenPart* part : nodeOf(*object).parts) {
      if (Selectable* control = part->isEnabled() ? part->control() : nullptr) return control;
    }
  }
  return {};
}

std::optional<Vector2> findOnCanvases(std::string_view name) {
  for (Canvas* canvas : std::views::reverse(canvases())) {
    const ScreenNode* node = canvas->shown() ? visibleBelow(canvas->object(), name) : nullptr;
    if (node) return node->matrix * node->rect().centre();
  }
  return {};
}

SceneObject* tell(SceneObject& target, bool (ScreenPart::*what)(const Touch&), const Touch& touch) {
  return askUpwards(target, [&](ScreenPart& part) { return (part.*what)(touch); });
}
SceneObject* tellSubmit(SceneObject& target) {
  return askUpwards(target, [](ScreenPart& part) { return part.submitted(); });
}
void tellAll(SceneObject& target, void (ScreenPart::*what)(const Touch&), const Touch& touch) {
  askUpwards(target, [&](ScreenPart& part) {
    (part.*what)(touch);
    return false;
  });
}

void TouchInput::enabled() {
  on(input().pressed, &TouchInput::onPressed);
  on(input().moved, &TouchInput::onMoved);
  on(input().released, &TouchInput::onReleased);
  on(input().rolled, &TouchInput::onRolled);
  on(input().keyDown, &TouchInput::onKeyDown);
  on(input().keyUp, &TouchInput::onKeyUp);
  on(application().paused, &TouchInput::onPaused);
}

void TouchInput::disabled() { forget(); }

// As if no finger had been there
void TouchInput::forget() {
  letGo();
  m_down = m_wentDown = m_wentUp = m_backHeld = false;
  m_raw.clear();
}

SceneObject* TouchInput::under() const { return objectAt(m_touch.at); }

bool TouchInput::isIn(const SceneObject& object) const {
  if (!object.rect || !object.rect->memory.node) return false;
  const ScreenNode& node = *object.rect->memory.node;
  const auto point = node.matrix.back(m_touch.at);
  return point && node.rect().contains(*point);
}

void TouchInput::update() {
  m_wentDown = m_wentUp = false;
  if (!reacts) letGo();
  for (const Raw& raw : std::exchange(m_raw, {})) {
    if (raw.kind == Raw::Pressed) press(raw.at);
    if (raw.kind == Raw::Moved) move(raw.at);
    if (raw.kind == Raw::Released) release(raw.at);
  }
}

// A thumb in its stride taps on at one place, or anywhere on the street, without a look. So it means what it
// has tapped there, or a neighbour; what has come since, or has changed its meaning, it has not seen yet. It
// has looked as soon as it rests for longer than its own rhythm asks for.
bool TouchInput::noteTap(Vector2 at) {
  constexpr double longest = 1.2;  // seconds
  constexpr double longer = 1.5;   // times its longest pause so far
  const double now = clock().unscaledTime, pause = now - m_lastTouch;
  const double rest = std::clamp(m_longestPause * longer, unknownRhythm, longest);
  const bool isNear = distance(at, m_touch.at) < pixelsPerCentimetre();
  const bool goesOn = !m_looks && pause < rest && (isNear || m_meant.onStreet);
  m_longestPause = goesOn && isNear ? std::max(m_longestPause, pause) : 0;
  const auto control = controlAt(at);
  const bool isNew = control && control->since() > m_meant.time;
  const bool hasGone = isNear && controlAt(m_meant.at) != m_meant.control;
  if (goesOn && (isNew || hasGone)) return false;
  m_meant = {control, at, now, !objectAt(at)};
  return true;
}

// What comes to light where something was tapped hears nothing of a double tap, and what cannot be undone
// nothing of a thumb that has not looked.
bool TouchInput::hears(Vector2 at) {
  constexpr double doubleTap = 0.45;  // seconds
  if (noteTap(at)) return true;
  const auto control = controlAt(at);
  const bool hasGone = m_meant.control && controlAt(m_meant.at) != m_meant.control;
  if (hasGone && clock().unscaledTime < m_meant.time + doubleTap) return false;
  if (!control || !control->spends) return true;
  control->shake();
  return false;
}

void TouchInput::press(Vector2 at) {
  if (m_down) return;
  m_down = m_wentDown = true;
  m_heard = hears(at) && reacts;
  m_touch = {at, {}, at, {}, {}};
  if (!m_heard) return;
  m_gestures.press(at, clock().unscaledTime);
  SceneObject* target = under();
  m_touch.pressed = target;
  m_dragAsked = false;
  hover(target);
  touched(m_touch.pressed);
  if (target) m_holder = tell(*target, &ScreenPart::pressed, m_touch);
}

void TouchInput::move(Vector2 at) {
  if (!m_down) return;
  m_touch.moved = at - m_touch.at;
  m_touch.at = at;
  if (!reacts || !m_heard) return;
  m_gestures.move(at, clock().unscaledTime);
  hover(under());

  const float inches = screen().dpi > 0 ? screen().dpi : 72;
  if (!m_dragAsked && distance(at, m_touch.start) >= std::floor(inches * dragInches)) {
    m_dragAsked = true;
    if (m_touch.pressed) m_dragger = tell(*m_touch.pressed, &ScreenPart::dragBegan, m_touch);
    m_touch.dragged = m_dragger;
    // What is dragged away is no longer pressed.
    if (m_dragger && m_holder && !(m_holder == m_dragger)) {
      tell(*std::exchange(m_holder, {}), &ScreenPart::released, m_touch);
      m_touch.pressed = {};
    }
  }
  if (m_dragger) tell(*m_dragger, &ScreenPart::dragged, m_touch);
}

void TouchInput::release(Vector2 at) {
  if (!m_down) return;
  if (at != m_touch.at) move(at);
  m_down = false;
  m_wentUp = true;
  m_lastTouch = clock().unscaledTime;
  m_looks = bool(m_dragger);  // where it goes
  if (!reacts || !m_heard) return letGo();
  SceneObject* target = under();
  const Ref<SceneObject> holder = std::exchange(m_holder, {}), pressed = m_touch.pressed;
  if (holder) tell(*holder, &ScreenPart::released, m_touch);
  if (m_dragger) {
    if (target) tell(*target, &ScreenPart::dropped, m_touch);
  } else if (target && pressed && target->isWithin(holder ? holder.get() : pressed.get())) {
    const Ref<SceneObject> who = tell(holder ? *holder : *pressed, &ScreenPart::clicked, m_touch);
    if (who) clicked(who);
  }
  m_gestures.release(at, clock().unscaledTime);
  letGo();
}

void TouchInput::letGo() {
  m_gestures.forget();
  if (const auto holder = std::exchange(m_holder, {})) tell(*holder, &ScreenPart::released, m_touch);
  if (const auto dragger = std::exchange(m_dragger, {})) tell(*dragger, &ScreenPart::dragEnded, m_touch);
  m_heard = false;
  m_touch.pressed = m_touch.dragged = {};
  hover(nullptr);
}

// Tells all that the finger has left, then all that it has come to.
void TouchInput::hover(SceneObject* target) {
  std::vector<Ref<SceneObject>> now;
  for (SceneObject* object = target; object && object->rect; object = object->parent()) now.push_back(object);
  const auto before = std::exchange(m_hovered, now);
  const auto tellThose = [this](const auto& here, const auto& there, void (ScreenPart::*what)(const Touch&)) {
    for (const Ref<SceneObject>& object : here) {
      if (!object || std::ranges::count(there, object)) continue;
      for (ScreenPart* part : std::vector(nodeOf(*object).parts)) {
        if (object && part->isEnabled()) (part->*what)(m_touch);
      }
    }
  };
  tellThose(before, now, &ScreenPart::left);
  tellThose(now, before, &ScreenPart::entered);
}

void TouchInput::onRolled(Vector2 at, Vector2 notches) {
  constexpr float notch = 1;  // centimetres
  SceneObject* target = reacts && !m_down ? objectAt(at) : nullptr;
  if (target) tell(*target, &ScreenPart::rolled, {at, notches * notch * pixelsPerCentimetre(), at, {}, {}});
}

void TouchInput::onKeyDown(Key key) { m_backHeld |= key == Key::Back; }

void TouchInput::onKeyUp(Key key) {
  if (key != Key::Back || !std::exchange(m_backHeld, false)) return;
  const double now = clock().unscaledTime;
  if (now > std::exchange(m_lastBack, now) + unknownRhythm) m_backWasHeard = false;
  if (reacts && backKey) wentBack(std::exchange(m_backWasHeard, true));
}
