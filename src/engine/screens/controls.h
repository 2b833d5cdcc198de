#pragma once
#include "engine/content/call.h"
#include "engine/screens/part.h"

class Text;
enum class Key;

// What a finger can press. It gives way under the finger and springs back, or shakes its head if it cannot be
// used now. A group above that does not react disables it too.
class Selectable : public ScreenPart {
 public:
  enum class State { Normal, Highlighted, Pressed, Disabled };
  bool interactable = true;
  bool spends = false;  // pays, gives up or throws away: see TouchInput::holdBackWhatIsNew()
  float give = 0.08f;   // how much smaller it gets
  Event<> onRefused;    // touched while it is not interactable: time to say why
  State state() const;
  bool canReact() const;
  Selectable* control() override { return this; }
  void shake();
  void turns() { ++m_meaning; }              // from now on it means something else
  int meaning() const { return m_meaning; }  // changes with each turns(), and when the control is hidden
  void waitUntil(double time) { m_hearsFrom = time; }
  bool waits() const;  // whether it ignores fingers, because it has just appeared under one that taps

  bool pressed(const Touch&) override;
  bool released(const Touch&) override;
  void entered(const Touch&) override { m_over = true; }
  void left(const Touch&) override { m_over = false; }
  void disabled() override;
  void update() override;

 protected:
  bool refuses();  // a click; it is told so

 private:
  void spring(float dt);
  bool m_over = false, m_pressed = false;
  float m_down = 0, m_back = 0;  // how far it has given way, and sprung back
  float m_shaking = 0;           // seconds that are left
  double m_hearsFrom = 0;
  int m_meaning = 0;
};

// Whatever pays, gives up or throws away calls this. In the click of a button that does not say `spends=yes`
// it is an error in the log.
void expectSpendingButton(std::string_view what);

// Calls by name what content says, and tells those who listen.
class Button : public Selectable {
 public:
  Call click;
  Event<> onClick;
  WORDS(click)
  FIELDS(click, spends, interactable, give)

  bool clicked(const Touch&) override { return submitted(); }
  bool submitted() override;
  void checkContent() const;  // one whose call spends must say so
  COMPONENT(Button)
};

// On or off. Of several with the same group, below one parent, one is on.
class Toggle : public Selectable {
 public:
  bool isOn = false;
  Ref<SceneObject> Mark;  // shown while it is on
  FreeText group;
  Call changed;
  Event<bool> onChanged;
  WORDS(changed)
  FIELDS(isOn, Mark, group, changed, interactable, give)

  void set(bool);
  void enabled() override;
  bool clicked(const Touch&) override { return submitted(); }
  bool submitted() override;

 private:
  void show();
  COMPONENT(Toggle)
};

// A value between two others, shown by a filled part and a knob that may be missing.
class Slider : public Selectable {
 public:
  Slider() { give = 0; }
  float value = 0, least = 0, most = 1;
  bool whole = false;  // only whole numbers
  Ref<SceneObject> Fill, Handle;
  Event<float> onChanged;
  FIELDS(value, least, most, whole, Fill, Handle, interactable)

  float share() const { return most > least ? (value - least) / (most - least) : 0; }
  void set(float);
  void setShare(float share) { set(least + (most - least) * share); }

  bool pressed(const Touch&) override;
  bool dragBegan(const Touch&) override { return canReact(); }
  bool dragged(const Touch&) override;
  void lateUpdate() override;  // the value may have been changed from anywhere

 private:
  void follow(const Touch&);
  COMPONENT(Slider)
};

// A line that the player writes. It has the focus from a touch until another one or the enter key.
class TextField : public Selectable {
 public:
  TextField() { give = 0; }
  std::string text;
  int longest = 0;  // characters; 0: any number
  Ref<Text> Label;
  FreeText hint;  // while it is empty
  Event<const std::string&> onChanged, onDone;
  FIELDS(longest, Label, hint, interactable)

  bool hasFocus() const { return m_focused; }
  void focus();
  void leave();  // raises onDone
  void set(const std::string&);

  bool clicked(const Touch&) override;
  bool submitted() override;
  void enabled() override;
  void disabled() override;
  void lateUpdate() override;

 private:
  void onTyped(const std::string&);
  void onKey(Key);
  void onTouched(Ref<SceneObject>);
  void change(std::string);
  size_t m_caret = 0;  // in bytes
  bool m_focused = false;
  COMPONENT(TextField)
};

// Shows the chosen one of several texts, and all of them when it is touched.
class Dropdown : public Selectable {
 public:
  int value = 0;
  std::vector<FreeText> options;
  Ref<Text> Label;
  Ref<SceneObject> List;  // shown while it is open; its first child is copied for each option
  Event<int> onChanged;
  FIELDS(value, options, Label, List, interactable)

  void set(int);
  bool isOpen() const;
  void created() override;
  void enabled() override;
  bool clicked(const Touch&) override { return submitted(); }
  bool submitted() override;
  void choose(int);
  void lateUpdate() override;
  CALLS(choose)
  COMPONENT(Dropdown)

 private:
  void open();
  void onTouched(Ref<SceneObject>);
};
