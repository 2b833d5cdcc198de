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
#include "engine/screens/scroll.h"

DEFINE_COMPONENT(TouchInput)

namespace {
constexpr float dragInches = 0.1f;

// Returns false if a Mask hides the middle of the object, for example because a list has been scrolled.
bool isCentreWithinMask(const ScreenNode& node) {
  return !node.clip || node.clip->contains(node.matrix * node.rect().centre());
}

const ScreenNode* findVisibleBelow(const SceneObject& object, std::string_view name) {
  const size_t slash = name.find('/');
  for (auto& child : std::views::reverse(object.children())) {
    if (!child->isSwitchedOn() || !child->rect) continue;
    if (const ScreenNode* found = findVisibleBelow(*child, name)) return found;
    if (child->name != name.substr(0, slash)) continue;
    const ScreenNode* found = slash == name.npos ? child->rect->memory.node.get()
                                                 : findVisibleBelow(*child, name.substr(slash + 1));
    if (found && isCentreWithinMask(*found)) return found;
  }
  return nullptr;
}

// Returns the target; if it is in a list that scrolls too fast to aim, returns the list.
SceneObject* targetOrFastScrollingList(SceneObject* target) {
  for (SceneObject* object = target; object && object->rect; object = object->parent()) {
    const auto list = object->findHere<ScrollRect>();
    if (list && list->isTooFastToTap()) return object;
  }
  return target;
}

// Returns the control at this point, and the controls near it whose click costs something. The number of a
// control changes when a click on it would buy something else than before.
std::vector<std::pair<Ref<Selectable>, int>> controlsNearWithVersions(Vector2 at) {
  std::vector<std::pair<Ref<Selectable>, int>> found;
  for (const Vector2 way : {Vector2{0, 0}, {1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
    const auto control = controlAt(at + way * pixelsPerCentimetre());
    // Leave out nearby controls whose click costs nothing: an accidental tap on them does no harm.
    if (!control || (!control->spends && way != Vector2{})) continue;
    // actionVersion() changes when the button buys something else: ignoreTapsOnNewControls() then treats it
    // as a new button.
    found.emplace_back(control, control->spends ? control->actionVersion() : 0);
  }
  return found;
}

// Makes the control ignore fingers until this time, unless it ignores them already.
void startIgnoringFingers(Selectable& control, double until) {
  // Do not extend the time in which the control ignores fingers: a player who quickly turns page after page
  // could never use the control.
  if (!control.ignoresFingers()) control.ignoreFingersUntil(until);
}

// Returns the object under a finger that presses `holder`. A pressed control shrinks: without this
// correction, a tap near its edge would miss it.
SceneObject* objectUnderPress(const Ref<SceneObject>& holder, Vector2 at) {
  return objectAt(holder ? lerp(pixelsOf(*holder).centre(), at, nodeOf(*holder).bounce) : at);
}

// Whether the point, in pixels, is within the object, even if another object covers it.
bool isWithin(const SceneObject& object, Vector2 at) {
  if (!object.rect || !object.rect->memory.node) return false;
  const ScreenNode& node = *object.rect->memory.node;
  const auto point = node.matrix.toObjectUnits(at);
  return point && node.rect().contains(*point);
}

template <class F>
SceneObject* dispatchUpwards(SceneObject& target, F&& ask) {
  for (Ref<SceneObject> object = target; object;) {
    SceneObject* above = object->parent();
    if (object->rect) {
      // A copy, because a part that handles the event may add or remove components.
      const std::vector<ScreenPart*> parts = nodeOf(*object).parts;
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

Rect pixelsOf(SceneObject& object) {
  const ScreenNode& node = nodeOf(object);
  return node.matrix.bounds(node.rect());
}

SceneObject* objectAt(Vector2 pixels) {
  for (Canvas* canvas : std::views::reverse(enabledCanvasesFromBack())) {
    if (!canvas->touchable || !canvas->shown()) continue;
    if (ScreenNode* node = canvas->topmost(pixels))
      return canvas->ignoresTouch.on() ? &canvas->object() : &node->object;
  }
  return nullptr;
}

Ref<Selectable> controlAt(Vector2 pixels) {
  for (SceneObject* object = objectAt(pixels); object && object->rect; object = object->parent()) {
    Ref<Selectable> found;
    for (ScreenPart* part : nodeOf(*object).parts) {
      Selectable* control = part->isEnabled() ? part->controlPressedByTap() : nullptr;
      if (control && (!found || control->spends))
        // If an object has several controls, choose one whose click costs the player something: TouchInput
        // can then protect it against accidental taps.
        found = control;
    }
    if (found) return found;
  }
  return {};
}

SceneObject* visibleObject(std::string_view name) {
  for (Canvas* canvas : std::views::reverse(enabledCanvasesFromBack())) {
    const ScreenNode* node = canvas->shown() ? findVisibleBelow(canvas->object(), name) : nullptr;
    if (node) return &node->object;
  }
  return nullptr;
}
std::optional<Vector2> positionOfVisibleObject(std::string_view name) {
  SceneObject* object = visibleObject(name);
  return object ? std::optional(pixelsOf(*object).centre()) : std::nullopt;
}

SceneObject* dispatch(SceneObject& target, bool (ScreenPart::*what)(const Touch&), const Touch& touch) {
  return dispatchUpwards(target, [&](ScreenPart& part) { return (part.*what)(touch); });
}
SceneObject* dispatchSubmit(SceneObject& target) {
  return dispatchUpwards(target, [](ScreenPart& part) { return part.handleClick(); });
}
void dispatchUpwardsToAll(SceneObject& target, void (ScreenPart::*what)(const Touch&), const Touch& touch) {
  dispatchUpwards(target, [&](ScreenPart& part) {
    (part.*what)(touch);
    return false;
  });
}

void TouchInput::enabled() {
  on(input().pressed, &TouchInput::onPressed);
  on(input().moved, &TouchInput::onMoved);
  on(input().released, &TouchInput::onReleased);
  on(input().wheelTurned, &TouchInput::onWheelTurned);
  on(input().keyDown, &TouchInput::onKeyDown);
  on(input().keyUp, &TouchInput::onKeyUp);
  on(application().paused, &TouchInput::onPaused);
}

void TouchInput::disabled() { cancel(); }

// Ends all touches without a click, and drops the events that are still to be processed.
void TouchInput::cancel() {
  releaseWithoutClick();
  for (Finger& finger : m_fingers) finger.isDown = false;
  m_wentDown = m_wentUp = m_backHeld = false;
  m_raw.clear();
}

bool TouchInput::isDown() const { return std::ranges::any_of(m_fingers, &Finger::isDown); }
SceneObject* TouchInput::objectUnderFinger() const { return objectAt(m_at); }

bool TouchInput::isLastTouchIn(const SceneObject& object) const { return isWithin(object, m_at); }

void TouchInput::skipClickOn(const SceneObject& object) {
  for (Finger& finger : m_fingers) {
    if (finger.holder.get() == &object) finger.touch.pressed = {};
  }
}

// Processes events up to the first click, because a click may change what the next finger touches.
void TouchInput::update() {
  m_wentDown = m_wentUp = m_hasClicked = false;
  if (!reacts) releaseWithoutClick();
  recordFrontScreenChange();
  ignoreTapsOnNewControls();
  while (!m_raw.empty() && !m_hasClicked) {
    const Raw raw = m_raw.front();
    m_raw.pop_front();
    const auto finger = std::ranges::find_if(
        m_fingers, [&](const Finger& one) { return one.isDown && one.number == raw.at.finger; });
    if (raw.kind == Raw::Pressed && finger == m_fingers.end()) press(raw.at);
    if (raw.kind == Raw::Moved && finger != m_fingers.end()) move(*finger, raw.at);
    if (raw.kind == Raw::Released && finger != m_fingers.end()) release(*finger, raw.at);
  }
  std::erase_if(m_fingers, [](const Finger& one) { return !one.isDown; });
}

// Notes the time when a popup or another screen opens or closes.
void TouchInput::recordFrontScreenChange() {
  // The screen in front is the one at the phone's lower left pixel: popups and other screens cover it. The
  // pixel's middle is at {0.5, 0.5}.
  SceneObject* corner = objectAt({0.5f, 0.5f});
  const Ref<Canvas> canvas = corner ? nodeOf(*corner).canvas : Ref<Canvas>();
  const unsigned front = canvas ? nodeOf(canvas->object()).number : 0;
  if (std::exchange(m_front, front) == front) return;
  m_frontSince = clock().unscaledTime;
  // Forget the old delays: buttons that now appear near a recent tap need a new delay, to prevent accidental
  // taps.
  for (Tap& tap : m_taps) tap.waitEnds = 0;
}

// Remembers a tap and the controls near it, for ignoreTapsOnNewControls().
void TouchInput::recordTap(Vector2 at) {
  // Max number of recent taps that ignoreTapsOnNewControls() considers. One is not enough, because two thumbs
  // can tap in turn.
  constexpr size_t most = 4;
  forgetTapsNear(at);
  m_taps.push_back({at, clock().unscaledTime, controlsNearWithVersions(at)});
  if (m_taps.size() > most) m_taps.erase(m_taps.begin());
  m_tapsLast = noticed;
}

void TouchInput::forgetTapsNear(Vector2 at) {
  std::erase_if(m_taps, [at](const Tap& one) { return distance(at, one.at) < pixelsPerCentimetre(); });
}

// Prevents accidental taps: controls that appear where the player has just tapped do not react for a moment.
void TouchInput::ignoreTapsOnNewControls() {
  constexpr double doubleTap = 0.45;  // max seconds between the two taps of a double tap
  constexpr double slide = 0.5;       // max seconds that a new screen needs to slide in
  constexpr double longest = 0.98;    // max seconds from when a screen slides in until its buttons react
  const double now = clock().unscaledTime;
  // Begin with the latest tap, because its wait is the longest: startIgnoringFingers() does not extend the
  // wait of a button that several taps are near to.
  for (Tap& tap : std::views::reverse(m_taps)) {
    for (auto& one : controlsNearWithVersions(tap.at)) {
      if (std::ranges::count(tap.known, one)) continue;
      const double seen = one.first->actionSeenSince();
      // Set `waitEnds` once for each tap, not for each new button. Otherwise, the player would have to wait
      // again after each page that he turns.
      if (one.first->spends && tap.waitEnds == 0)
        tap.waitEnds = now < seen + slide ? std::min(now + noticed, seen + longest) : now + noticed;
      const double until = one.first->spends ? tap.waitEnds : tap.time + doubleTap;
      // If the screen in front has just changed, restart the time in which the button ignores taps. Otherwise
      // that time could end before the player has seen the button.
      if (one.first->spends && m_frontSince == now)
        one.first->ignoreFingersUntil(until);
      else
        startIgnoringFingers(*one.first, until);
      tap.known.push_back(one);
    }
  }
  if (reacts) m_tapsLast -= clock().unscaledDelta;
  if (m_tapsLast <= 0) m_taps.clear();
}

bool TouchInput::isUsedByOtherFinger(Vector2 at) const {
  const auto control = controlAt(at);
  const SceneObject* target = objectAt(at);
  return std::ranges::any_of(m_fingers, [&](const Finger& other) {
    return (control && other.holder && other.control == control) ||
           (target && other.dragger && target->isWithin(other.dragger.get()));
  });
}

// Decides whether the control under a new tap reacts: not if the tap was meant for what was here before.
void TouchInput::ignoreOrAcceptTapOn(Selectable& control, Vector2 at) {
  // Nobody can see a new button and tap it in so short a time: the tap was meant for what was here before.
  constexpr double reaction = 0.2;
  constexpr float samePlace = 0.6f;  // max centimetres between the two taps of a double tap
  // Min seconds that one finger needs to tap two places. If taps follow faster, they are from two thumbs.
  constexpr double oneFinger = 0.35;
  const double now = clock().unscaledTime;
  const auto isNear = [at](Vector2 other) { return distance(at, other) < samePlace * pixelsPerCentimetre(); };
  // Slow thumbs can tap two places in turn. The control has then appeared under one of them.
  const auto hasAppearedUnder = [&](const Tap& tap) {
    return control.spends && isNear(tap.at) && tap.time < control.appearedAt() + reaction;
  };
  const bool hasMovedHere = !isNear(m_at) && !isDown() && std::ranges::none_of(m_taps, [&](const Tap& tap) {
    return now < tap.time + oneFinger || now < tap.waitEnds - noticed + reaction || hasAppearedUnder(tap);
  });
  // A popup or tooltip may have covered the button until `m_frontSince`.
  double seen = std::max(control.actionSeenSince(), m_frontSince);
  if (m_uncovered.contains(at)) seen = std::max(seen, m_uncoveredSince);
  if (control.spends && now < seen + reaction)
    startIgnoringFingers(control, seen + noticed);
  else if (hasMovedHere)
    // The player means this control, even if it has appeared near one of his last taps.
    control.ignoreFingersUntil(0);
}

void TouchInput::press(FingerAt at) {
  m_wentDown = true;
  const auto control = controlAt(at);
  if (control) ignoreOrAcceptTapOn(*control, at);
  m_at = at;
  const bool isTooEarly = control && control->ignoresFingers();
  const bool isHeard = reacts && !isUsedByOtherFinger(at);
  recordTap(at);
  Finger& finger = m_fingers.emplace_back(Finger{.number = at.finger, .touch = {at, {}, at, {}, {}}});
  finger.isHeard = isHeard;
  finger.isTooEarly = isTooEarly;
  finger.control = control;
  if (!isHeard) return;
  // A finger that pans keeps the gesture until it leaves: otherwise another finger would end its pan. So does
  // a finger that holds a button: a swipe could change what it buys.
  const bool isButtonHeld =
      std::ranges::any_of(m_fingers, [](const Finger& other) { return other.holder && other.control; });
  if (!isTooEarly && !isButtonHeld && !m_gestures.isPanning()) {
    m_gestures.press(at, clock().unscaledTime);
    m_gesturing = at.finger;
  }
  SceneObject* under = objectUnderFinger();
  SceneObject* target = targetOrFastScrollingList(under);
  // This tap only stops a scrolling list. Briefly block nearby buttons that cost something: a second tap
  // could buy by mistake.
  if (target != under) {
    for (auto& [near, meaning] : controlsNearWithVersions(at)) {
      if (near->spends) startIgnoringFingers(*near, clock().unscaledTime + noticed);
    }
  }
  finger.touch.pressed = target;
  if (isTooEarly) return;
  hover(finger, target);
  touched(finger.touch.pressed);
  if (target) finger.holder = dispatch(*target, &ScreenPart::pressed, finger.touch);
}

void TouchInput::move(Finger& finger, Vector2 at) {
  Touch& touch = finger.touch;
  touch.moved = at - touch.at;
  touch.at = at;
  if (&finger == &m_fingers.back()) m_at = at;
  if (!reacts || !finger.isHeard) return;
  if (m_gesturing == finger.number) m_gestures.move(at, clock().unscaledTime);
  if (!finger.isTooEarly) hover(finger, objectUnderPress(finger.holder, at));

  const float inches = screen().dpi > 0 ? screen().dpi : 72;
  if (!finger.dragAsked && distance(at, touch.start) >= std::floor(inches * dragInches)) {
    finger.dragAsked = true;
    if (touch.pressed) finger.dragger = dispatch(*touch.pressed, &ScreenPart::dragBegan, touch);
    touch.dragged = finger.dragger;
    // End the press if the finger now drags the list that contains the button: the button must not be
    // clicked.
    if (finger.dragger && finger.holder && !(finger.holder == finger.dragger)) {
      dispatch(*std::exchange(finger.holder, {}), &ScreenPart::released, touch);
      touch.pressed = {};
    }
    // Release what other fingers press in this list, without a click: the list moves away under them.
    for (Finger& other : m_fingers) {
      const Ref<SceneObject> pressed = other.touch.pressed;
      if (&other != &finger && finger.dragger && pressed && pressed->isWithin(finger.dragger.get()))
        releaseWithoutClick(other);
    }
  }
  if (finger.dragger) dispatch(*finger.dragger, &ScreenPart::dragged, touch);
}

void TouchInput::release(Finger& finger, Vector2 at) {
  if (at != finger.touch.at) move(finger, at);
  finger.isDown = false;
  m_wentUp = true;
  m_at = at;
  // Remember the place of a tap, so that buttons that appear there ignore fingers for a moment. After a drag,
  // forget the place.
  if (finger.dragger)
    // Forget taps where this drag began. Buttons that the drag has moved there may react at once: the player
    // has seen them come.
    forgetTapsNear(finger.touch.start);
  else
    recordTap(finger.touch.start);
  if (finger.isTooEarly && !finger.dragger && finger.control && finger.control->spends)
    finger.control->refuseClick();
  if (!reacts || !finger.isHeard) return releaseWithoutClick(finger);
  SceneObject* target = objectUnderPress(finger.holder, at);
  const Ref<SceneObject> holder = std::exchange(finger.holder, {}), pressed = finger.touch.pressed;
  if (holder) dispatch(*holder, &ScreenPart::released, finger.touch);
  if (finger.dragger) {
    if (target) dispatch(*target, &ScreenPart::dropped, finger.touch);
  } else if (!finger.isTooEarly && target && pressed &&
             target->isWithin(holder ? holder.get() : pressed.get())) {
    const Ref<SceneObject> who = dispatch(holder ? *holder : *pressed, &ScreenPart::clicked, finger.touch);
    m_hasClicked = true;
    if (who) clicked(who);
    // End other fingers' presses on buttons that cost something: this click may have changed the prices.
    for (Finger& other : m_fingers) {
      if (&other != &finger && other.control && other.control->spends) releaseWithoutClick(other);
    }
  }
  if (m_gesturing == finger.number) m_gestures.release(at, clock().unscaledTime);
  releaseWithoutClick(finger);
}

void TouchInput::releaseWithoutClick(Finger& finger) {
  if (m_gesturing == finger.number) m_gestures.cancel();
  if (const auto holder = std::exchange(finger.holder, {}))
    dispatch(*holder, &ScreenPart::released, finger.touch);
  if (const auto dragger = std::exchange(finger.dragger, {}))
    dispatch(*dragger, &ScreenPart::dragEnded, finger.touch);
  finger.isHeard = false;
  finger.touch.pressed = finger.touch.dragged = {};
  hover(finger, nullptr);
}
void TouchInput::releaseWithoutClick() {
  for (Finger& finger : m_fingers) releaseWithoutClick(finger);
}

// Tells objects that the finger has left or entered them, except those that another finger holds.
void TouchInput::hover(Finger& finger, SceneObject* target) {
  std::vector<Ref<SceneObject>> now;
  for (SceneObject* object = target; object && object->rect; object = object->parent()) now.push_back(object);
  const auto before = std::exchange(finger.hovered, now);
  const auto isHeld = [&](const Ref<SceneObject>& object) {
    return std::ranges::any_of(
        m_fingers, [&](const Finger& other) { return &other != &finger && other.holder == object; });
  };
  const auto tellThose = [&](const auto& here, const auto& there, void (ScreenPart::*what)(const Touch&)) {
    for (const Ref<SceneObject>& object : here) {
      if (!object || std::ranges::count(there, object) || isHeld(object)) continue;
      for (ScreenPart* part : std::vector(nodeOf(*object).parts)) {
        if (object && part->isEnabled()) (part->*what)(finger.touch);
      }
    }
  };
  tellThose(before, now, &ScreenPart::left);
  tellThose(now, before, &ScreenPart::entered);
}

void TouchInput::onWheelTurned(Vector2 at, Vector2 notches) {
  constexpr float notch = 1;  // centimetres that one notch of the wheel scrolls
  SceneObject* target = reacts && !isDown() ? objectAt(at) : nullptr;
  if (target)
    dispatch(*target, &ScreenPart::wheelTurned, {at, notches * notch * pixelsPerCentimetre(), at, {}, {}});
}

void TouchInput::onKeyDown(Key key) { m_backHeld |= key == Key::Back; }

void TouchInput::onKeyUp(Key key) {
  if (key == Key::Back && std::exchange(m_backHeld, false) && reacts && backKey) backPressed();
}
