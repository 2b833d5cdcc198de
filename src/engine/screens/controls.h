#pragma once
#include "engine/content/call.h"
#include "engine/screens/part.h"

class SmartText;
enum class Key;

// Base class of buttons, sliders and other controls.
class Selectable : public ScreenPart {
 public:
  enum class State { Normal, Highlighted, Pressed, Disabled };
  bool interactable = true;
  // Whether a click costs the player something. Taps that are probably accidental are then ignored.
  bool spends = false;
  float give = 0.08f;  // share by which the control shrinks while it is pressed
  // Raised by a button that is clicked while its `interactable` is false: show the player why nothing
  // happens.
  Event<> onClickRefused;
  State state() const;
  bool canReact() const;
  Selectable* controlPressedByTap() override { return this; }
  void shake();
  void refuseClick();  // shakes, and raises clickRefused() for the sound
  // Call this when a click on the control now buys something else, so that a double tap does not buy both.
  void markActionChanged() { ++m_actionVersion; }
  // Returns a number that changes with each call of markActionChanged(), and when the control disappears.
  int actionVersion() const { return m_actionVersion; }
  // Returns the value of Clock::unscaledTime when the control appeared or its action last changed. Only valid
  // if `spends` is true.
  double actionSeenSince() const;
  // Returns the value of Clock::unscaledTime when the control last appeared. Only valid if `spends` is true.
  double appearedAt() const { return m_appearedAt; }
  void ignoreFingersUntil(double time) { m_hearsFrom = time; }
  // Whether the control ignores fingers for a moment, to prevent accidental taps.
  bool ignoresFingers() const;

  bool pressed(const Touch&) override;
  bool released(const Touch&) override;
  void entered(const Touch&) override { m_over = true; }
  void left(const Touch&) override { m_over = false; }
  void disabled() override;
  void update() override;

 protected:
  // Returns whether the control is disabled. May also shake the control, to show that the click was refused.
  bool refuseClickIfDisabled();

 private:
  void animatePress(float dt);
  bool m_over = false, m_pressed = false;
  // Animation of a press. `m_down`: how far the control has shrunk, 0 to 1. `m_back`: how far it has sprung
  // back.
  float m_down = 0, m_back = 0;
  float m_shaking = 0;  // seconds until the control stops shaking
  double m_hearsFrom = 0, m_seenSince = 0, m_appearedAt = 0;
  bool m_wasShown = false;  // whether the control was visible in the last frame
  int m_actionVersion = 0,  // number of calls of markActionChanged()
      m_seenActionVersion = -1;
};

// Logs an error if the clicked button lacks `spends=yes`, which makes buttons ignore accidental taps. `verb`
// says in the error what the button does, such as "pays".
void checkClickedButtonSpends(std::string_view verb);
// Calls markActionChanged() for the button that is being clicked, if there is one.
void markActionOfClickedButtonChanged();

// A button. When clicked, it raises onClick and calls the function that is named in `click`.
class Button : public Selectable {
 public:
  Call click;
  Event<> onClick;
  WORDS(click)
  FIELDS(click, spends, interactable, give)

  bool clicked(const Touch&) override { return handleClick(); }
  bool handleClick() override;
  // Throws if `click` names a method in SPENDING_CALLS, but the button does not have `spends=yes`.
  void checkContent() const;
  COMPONENT(Button)
};

// A control that is on or off.
class Toggle : public Selectable {
 public:
  bool isOn = false;
  Ref<SceneObject> Mark;  // visible while the toggle is on
  // Switching a toggle on switches off its siblings with the same group. Empty: the toggle has no group.
  FreeText group;
  Call changed;
  Event<bool> onChanged;
  WORDS(changed)
  FIELDS(isOn, Mark, group, changed, interactable, give)

  void set(bool);
  void enabled() override;
  bool clicked(const Touch&) override { return handleClick(); }
  bool handleClick() override;

 private:
  void show();
  COMPONENT(Toggle)
};

// A control for a number from `least` to `most`. The objects Fill and Handle show the number; either can be
// missing.
class Slider : public Selectable {
 public:
  Slider() { give = 0; }
  float value = 0, least = 0, most = 1;
  bool whole = false;  // whether only whole numbers are possible
  Ref<SceneObject> Fill, Handle;
  Event<float> onChanged;
  FIELDS(value, least, most, whole, Fill, Handle, interactable)

  float share() const { return most > least ? (value - least) / (most - least) : 0; }
  void set(float);
  void setShare(float share) { set(least + (most - least) * share); }

  bool pressed(const Touch&) override;
  bool dragBegan(const Touch&) override { return canReact(); }
  bool dragged(const Touch&) override;
  void lateUpdate() override;  // shows `value` in each frame, because other code can set it without set()

 private:
  void setFromTouch(const Touch&);
  COMPONENT(Slider)
};

// A line of text that the player can edit. It has the focus until he touches something else or presses Enter.
class TextField : public Selectable {
 public:
  TextField() { give = 0; }
  std::string text;
  int longest = 0;  // maximum number of characters that can be typed; 0: no limit
  Ref<SmartText> Label;
  FreeText hint;  // shown while the text is empty and has no focus
  Event<const std::string&> onChanged, onDone;
  FIELDS(longest, Label, hint, interactable)

  bool hasFocus() const { return m_focused; }
  void focus();
  void loseFocus();  // ends the focus and raises onDone
  void set(const std::string&);

  bool clicked(const Touch&) override;
  bool handleClick() override;
  void enabled() override;
  void disabled() override;
  void lateUpdate() override;

 private:
  void onTyped(const std::string&);
  void onKey(Key);
  void loseFocusIfTouchedOutside(Ref<SceneObject>);
  void change(std::string);
  size_t m_caret = 0;  // the caret's index in `text`, in bytes
  bool m_focused = false;
  COMPONENT(TextField)
};

// Shows the chosen one of several options. A tap opens a list of all options.
class Dropdown : public Selectable {
 public:
  int value = 0;
  std::vector<FreeText> options;
  Ref<SmartText> Label;
  // The object that shows the options. Its first child is the template for all of them.
  Ref<SceneObject> List;
  Event<int> onChanged;
  FIELDS(value, options, Label, List, interactable)

  void set(int);
  bool isOpen() const;
  void created() override;
  void enabled() override;
  bool clicked(const Touch&) override { return handleClick(); }
  bool handleClick() override;
  void choose(int);
  void lateUpdate() override;
  CALLS(choose)
  COMPONENT(Dropdown)

 private:
  void open();
  void closeIfTouchedOutside(Ref<SceneObject>);
};
