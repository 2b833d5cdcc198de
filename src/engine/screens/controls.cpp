#include "engine/screens/controls.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

#include "engine/device/input.h"
#include "engine/formats/utf8.h"
#include "engine/scene/copy_object.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/image.h"
#include "engine/screens/node.h"
#include "engine/screens/rect.h"
#include "engine/screens/refusals.h"
#include "engine/screens/repeated_click.h"
#include "engine/screens/smart_text.h"
#include "engine/screens/touch_input.h"
#include "engine/system/log.h"

DEFINE_COMPONENT(Button)
DEFINE_COMPONENT(Toggle)
DEFINE_COMPONENT(Slider)
DEFINE_COMPONENT(TextField)
DEFINE_COMPONENT(Dropdown)

bool Selectable::canReact() const {
  const auto& rect = object().rect;
  return interactable && isEnabled() && (!rect || !rect->memory.node || rect->memory.node->reacts);
}

Selectable::State Selectable::state() const {
  if (!canReact()) return State::Disabled;
  if (!m_over) return State::Normal;
  return m_pressed ? State::Pressed : State::Highlighted;
}

// A disabled control accepts the press, too: otherwise the object around it would get the press.
bool Selectable::pressed(const Touch&) {
  m_pressed = canReact();
  return true;
}
bool Selectable::released(const Touch&) {
  m_pressed = false;
  return true;
}

void Selectable::disabled() {
  m_over = m_pressed = m_wasShown = false;
  m_down = m_back = m_shaking = 0;
  markActionChanged();
  // TouchInput does not extend the time in which a control ignores fingers. End it here: if the control
  // appears again under a tapping finger, it must ignore taps for the full time.
  m_hearsFrom = 0;
  if (!object().rect) return;
  nodeOf(object()).bounce = 1;
  nodeOf(object()).sway = 0;
  nodeOf(object()).ignoresFingers = false;
}

bool Selectable::refuseClickIfDisabled() {
  if (canReact()) return false;
  const auto& rect = object().rect;
  if (interactable || !isEnabled() || (rect && rect->memory.node && !rect->memory.node->reacts)) return true;
  refuseClick();
  onClickRefused();
  return true;
}

Event<>& clickRefused() {
  static Event<> all;
  return all;
}

bool Selectable::ignoresFingers() const { return clock().unscaledTime < m_hearsFrom; }

double Selectable::actionSeenSince() const {
  return m_actionVersion == m_seenActionVersion ? m_seenSince : clock().unscaledTime;
}

constexpr float shakeLasts = 0.28f;
void Selectable::shake() { m_shaking = shakeLasts; }
void Selectable::refuseClick() {
  shake();
  clickRefused()();
}

void Selectable::update() {
  const auto dt = static_cast<float>(clock().unscaledDelta);
  animatePress(dt);
  if (spends) {
    const bool isShown = canvas() && canvas()->shown();
    if (!isShown || std::exchange(m_seenActionVersion, m_actionVersion) != m_actionVersion)
      m_seenSince = clock().unscaledTime;
    if (!std::exchange(m_wasShown, isShown)) m_appearedAt = clock().unscaledTime;
  }
  if (ScreenNode& node = nodeOf(object()); spends || node.ignoresFingers)
    // Grey out the button only after a tap that came too early. Otherwise, all new buttons would look as if
    // the player could not pay.
    node.ignoresFingers = spends && ignoresFingers() && (m_shaking > 0 || node.ignoresFingers);
  if (m_shaking <= 0) return;
  // The control shakes right and left `turns` times, at first by `width` design pixels (a phone is 1242
  // wide).
  constexpr float width = 16, turns = 3;
  m_shaking = std::max(m_shaking - dt, 0.f);
  const float left = m_shaking / shakeLasts;
  nodeOf(object()).sway = width * left * std::sin((1 - left) * turns * 2 * std::numbers::pi_v<float>);
}

void Selectable::animatePress(float dt) {
  const bool down = m_over && m_pressed;
  if (!down && m_down == 0) return;
  constexpr float secondsToShrink = 0.06f, secondsToGrow = 0.14f, overshoot = 0.05f;
  float size = 1;
  if (down) {
    m_back = 0;
    m_down = std::min(m_down + dt / secondsToShrink, 1.0f);
    size = 1 - give * m_down;
  } else {
    m_back = std::min(m_back + dt / secondsToGrow, 1.0f);
    size = m_back < 0.6f ? std::lerp(1 - give * m_down, 1 + overshoot, m_back / 0.6f)
                         : 1 + overshoot * (1 - m_back) / 0.4f;
    if (m_back >= 1) m_down = 0;
  }
  nodeOf(object()).bounce = give > 0 ? size : 1;
}

namespace {
Ref<Button> clickedButton;  // the button that is calling its listeners for a click now
Token setClickedButton(Ref<Button> button) {
  return Token([before = std::exchange(clickedButton, button)] { clickedButton = before; });
}
}  // namespace

bool Button::handleClick() {
  if (refuseClickIfDisabled()) return true;
  const Ref<Button> self = this;
  const Token ends = setClickedButton(self);
  onClick();
  if (self) click();
  return true;
}

void repeatClick(Button& button) {
  const Token ends = setClickedButton(&button);
  button.click();
}

void Button::checkContent() const {
  if (!spends && isSpendingCall(object(), click.name))
    throw std::runtime_error(click.name + " pays, gives up or throws away: write spends=yes");
}

void checkClickedButtonSpends(std::string_view verb) {
  if (!clickedButton || clickedButton->spends) return;
  std::string place;
  for (const SceneObject* one = &clickedButton->object(); one && one->rect; one = one->parent())
    place = one->name + (place.empty() ? "" : "/") + place;
  logError("the button " + place + " " + std::string(verb) + ": write spends=yes there");
}

void markActionOfClickedButtonChanged() {
  if (clickedButton) clickedButton->markActionChanged();
}

void Toggle::enabled() { show(); }
void Toggle::show() {
  if (Mark) Mark->setActive(isOn);
}

void Toggle::set(bool to) {
  if (isOn == to) return;
  isOn = to;
  show();
  if (isOn && !group.empty() && object().parent()) {
    for (auto& other : object().parent()->findAllWithin<Toggle>(true)) {
      if (other && !(other == this) && other->group == group) other->set(false);
    }
  }
  const Ref<Toggle> self = this;
  onChanged(isOn);
  if (self) changed();
}

bool Toggle::handleClick() {
  if (canReact() && !(isOn && !group.empty())) set(!isOn);
  return true;
}

void Slider::set(float to) {
  to = std::clamp(whole ? std::round(to) : to, std::min(least, most), std::max(least, most));
  if (to == value) return;
  value = to;
  onChanged(value);
}

bool Slider::pressed(const Touch& touch) {
  Selectable::pressed(touch);
  setFromTouch(touch);
  return true;
}
bool Slider::dragged(const Touch& touch) {
  setFromTouch(touch);
  return true;
}

void Slider::setFromTouch(const Touch& touch) {
  const auto at = nodeOf(object()).matrix.toObjectUnits(touch.at);
  const Rect r = localRectOf(object());
  if (canReact() && at && r.width > 0) setShare(std::clamp((at->x - r.x) / r.width, 0.0f, 1.0f));
}

void Slider::lateUpdate() {
  const float now = std::clamp(share(), 0.0f, 1.0f);
  if (Fill) {
    if (const auto image = Fill->findHere<Image>())
      image->fill = now;
    else
      Fill->rect->anchorMax.x = now;
  }
  if (Handle) Handle->rect->anchorMin.x = Handle->rect->anchorMax.x = now;
}

void TextField::enabled() {
  on(input().typed, &TextField::onTyped);
  on(input().keyDown, &TextField::onKey);
  if (const auto touches = scene().root().findWithin<TouchInput>())
    on(touches->touched, &TextField::loseFocusIfTouchedOutside);
}
void TextField::disabled() {
  Selectable::disabled();
  m_focused = false;
}

bool TextField::clicked(const Touch&) { return handleClick(); }
bool TextField::handleClick() {
  if (canReact()) focus();
  return true;
}

void TextField::focus() {
  m_focused = true;
  m_caret = text.size();
}
void TextField::loseFocus() {
  if (std::exchange(m_focused, false)) onDone(text);
}

void TextField::loseFocusIfTouchedOutside(Ref<SceneObject> what) {
  if (!(what && what->isWithin(&object()))) loseFocus();
}

void TextField::set(const std::string& to) {
  text = to;
  m_caret = std::min(m_caret, text.size());
}

void TextField::change(std::string to) {
  text = std::move(to);
  onChanged(text);
}

void TextField::onTyped(const std::string& letters) {
  if (!m_focused) return;
  std::string fits;
  size_t room =
      longest > 0 ? std::max<size_t>(longest, countCodePoints(text)) - countCodePoints(text) : letters.size();
  for (size_t at = 0; at < letters.size() && room > 0; --room) appendUtf8(fits, nextUtf8(letters, at));
  if (fits.empty()) return;
  std::string next = text;
  next.insert(m_caret, fits);
  m_caret += fits.size();
  change(std::move(next));
}

void TextField::onKey(Key key) {
  if (!m_focused) return;
  const auto back = [this] {  // returns the index where the character before the caret begins
    size_t at = m_caret;
    while (at > 0 && (text[--at] & 0xc0) == 0x80) {
    }
    return at;
  };
  if (key == Key::Enter) loseFocus();
  if (key == Key::Left) m_caret = back();
  if (key == Key::Right && m_caret < text.size()) nextUtf8(text, m_caret);
  if (key != Key::Backspace || m_caret == 0) return;
  const size_t from = back();
  std::string next = text;
  next.erase(from, m_caret - from);
  m_caret = from;
  change(std::move(next));
}

void TextField::lateUpdate() {
  if (!Label) return;
  Label->richText = false;
  if (!m_focused) {
    Label->text = text.empty() ? hint : text;
    return;
  }
  const bool caret = std::fmod(clock().unscaledTime, 1.0) < 0.6;
  Label->text = text.substr(0, m_caret) + (caret ? "|" : " ") + text.substr(m_caret);
}

void Dropdown::created() {
  if (List) List->setActive(false);
}
void Dropdown::enabled() {
  if (const auto touches = scene().root().findWithin<TouchInput>())
    on(touches->touched, &Dropdown::closeIfTouchedOutside);
}
// Closes the list when the player touches anything else, because the list covers other controls.
void Dropdown::closeIfTouchedOutside(Ref<SceneObject> what) {
  if (isOpen() && !(what && what->isWithin(&object()))) List->setActive(false);
}
bool Dropdown::isOpen() const { return List && List->isSwitchedOn(); }

void Dropdown::set(int to) {
  if (to == value || to < 0 || to >= static_cast<int>(options.size())) return;
  value = to;
  onChanged(value);
}

void Dropdown::choose(int which) {
  List->setActive(false);
  set(which);
}

bool Dropdown::handleClick() {
  if (!canReact() || !List) return true;
  if (isOpen())
    List->setActive(false);
  else
    open();
  return true;
}

void Dropdown::open() {
  if (List->children().empty()) return;
  SceneObject& first = *List->children().front();
  while (List->children().size() < options.size()) copyObject(first, *List);
  for (size_t i = 0; i < List->children().size(); ++i) {
    SceneObject& line = *List->children()[i];
    line.setActive(i < options.size());
    if (i >= options.size()) continue;
    if (const auto label = line.findWithin<SmartText>(true)) label->text = options[i];
    if (const auto button = line.findWithin<Button>(true))
      button->click = {"choose", std::to_string(i), &line};
  }
  List->setActive(true);
}

void Dropdown::lateUpdate() {
  if (Label && value >= 0 && value < static_cast<int>(options.size())) Label->text = options[value];
}
