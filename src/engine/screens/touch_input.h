#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "engine/screens/gestures.h"
#include "engine/screens/part.h"

class Selectable;
enum class Key;

// Tells the parts of the screens what the finger does on them. One finger: a second one is not heard. What
// scripts and the window raise in input() takes the same way, so that nobody gets past the switch.
class TouchInput : public Component {
 public:
  // No: nothing on the screens reacts, nor does the back key. Questions are still answered.
  bool reacts = true;
  bool backKey = true;

  // ---- in this frame
  bool isDown() const { return m_down; }
  bool wentDown() const { return m_wentDown; }
  bool wentUp() const { return m_wentUp; }
  Vector2 at() const { return m_touch.at; }  // where it is, or was last; in pixels
  SceneObject* under() const;                // what lies there, the topmost; none above the world
  bool isIn(const SceneObject&) const;       // even if something lies above it

  // The back key was released; again: so soon after one that was heard that nobody has looked in between.
  // The game's own list says who answers it.
  Event<bool /*again*/> wentBack;

  // ---- gestures, while it reacts; begun on screens or on the world
  Event<const Gesture&> tapped, swiped, panned, panEnded;

  Event<Ref<SceneObject>> touched;  // what lies under a press: none on the world
  Event<Ref<SceneObject>> clicked;  // who took a click

  FIELDS(reacts, backKey)

  void enabled() override;
  void disabled() override;
  void update() override;

 private:
  struct Raw {
    enum Kind { Pressed, Moved, Released } kind;
    Vector2 at;
  };
  void press(Vector2);
  bool noteTap(Vector2);  // whether the thumb has looked before it
  bool hears(Vector2);
  void move(Vector2);
  void release(Vector2);
  void letGo();  // of what it holds, without a click
  void forget();
  void hover(SceneObject*);
  void onPressed(Vector2 at) { m_raw.push_back({Raw::Pressed, at}); }
  void onMoved(Vector2 at) { m_raw.push_back({Raw::Moved, at}); }
  void onReleased(Vector2 at) { m_raw.push_back({Raw::Released, at}); }
  void onRolled(Vector2 at, Vector2 notches);
  void onPaused(bool) { forget(); }  // a phone that is put away hears nothing of the finger's end
  void onKeyDown(Key);
  void onKeyUp(Key);

  std::vector<Raw> m_raw;  // since the last frame
  bool m_down = false, m_wentDown = false, m_wentUp = false, m_backHeld = false;
  bool m_heard = false;  // this touch began while input was on
  struct {
    Ref<Selectable> control;
    Vector2 at;
    double time = -1;
    bool onStreet = false;
  } m_meant;                    // what the thumb tapped when it last had a look
  double m_lastTouch = -1;      // when it ended
  double m_longestPause = 0;    // of this stride
  double m_lastBack = -1;       // when the back key was last released, heard or not
  bool m_backWasHeard = false;  // in this stride
  bool m_looks = true;          // before the next tap: it has just pulled at something
  Touch m_touch;
  Ref<SceneObject> m_holder, m_dragger;  // who said yes to the press, and to the drag
  bool m_dragAsked = false;
  std::vector<Ref<SceneObject>> m_hovered;  // from what it is over up to the canvas
  Gestures m_gestures{*this};
  COMPONENT(TouchInput)
};

// What a canvas shows there, the topmost of all that can be touched.
SceneObject* objectAt(Vector2 pixels);
Ref<Selectable> controlAt(Vector2 pixels);  // what a tap there means; none on the street
// The middle of the foremost object of that name, in pixels; none if it cannot be seen. "Boots/Price" is a
// Price somewhere below Boots.
std::optional<Vector2> findOnCanvases(std::string_view name);

// Events by hand, past the switch: each goes to the target or to the first above it that says yes, and tells
// who did.
SceneObject* tell(SceneObject& target, bool (ScreenPart::*what)(const Touch&), const Touch&);
SceneObject* tellSubmit(SceneObject& target);
void tellAll(SceneObject& target, void (ScreenPart::*what)(const Touch&), const Touch&);
