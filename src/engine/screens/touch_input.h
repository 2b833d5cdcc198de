#pragma once
#include <deque>
#include <list>
#include <vector>

#include "engine/device/input.h"
#include "engine/scene/component.h"
#include "engine/screens/gestures.h"
#include "engine/screens/part.h"

class Selectable;

// Tells the parts of the screens what fingers do on them. Each taps for itself, whatever else lies there;
// what one holds or pulls at hears no other. What scripts and the window raise in input() takes the same way,
// so that nobody gets past the switch.
class TouchInput : public Component {
 public:
  // No: nothing on the screens reacts, nor does the back key. Questions are still answered.
  bool reacts = true;
  bool backKey = true;

  // ---- in this frame
  bool isDown() const;  // any finger
  bool wentDown() const { return m_wentDown; }
  bool wentUp() const { return m_wentUp; }
  Vector2 at() const { return m_at; }   // where the last one to come or go is, or was; in pixels
  SceneObject* under() const;           // what lies there, the topmost; none above the world
  bool isIn(const SceneObject&) const;  // even if something lies above it

  // The back key was released; again: so soon after one that was heard that nobody has looked in between.
  // The game's own list says who answers it.
  Event<bool /*again*/> backPressed;

  // ---- gestures, while it reacts; begun on screens or on the world. The latest finger makes them
  Event<const Gesture&> tapped, swiped, panned, panEnded;
  bool pans() const { return m_gestures.pans(); }

  Event<Ref<SceneObject>> touched;  // what lies under a press: none on the world
  Event<Ref<SceneObject>> clicked;  // who took a click

  FIELDS(reacts, backKey)

  void enabled() override;
  void disabled() override;
  void update() override;

 private:
  struct Raw {
    enum Kind { Pressed, Moved, Released } kind;
    FingerAt at;
  };
  struct Finger {
    int64_t number;
    Touch touch;
    bool isHeard = false;  // it came while input was on
    bool isDown = true;
    Ref<Selectable> control;           // what it came to
    Ref<SceneObject> holder, dragger;  // who said yes to the press, and to the drag
    bool dragAsked = false;
    std::vector<Ref<SceneObject>> hovered;  // from what it is over up to the canvas
  };
  // A place that a finger has tapped a moment ago.
  struct Tap {
    Vector2 at;
    double time = 0;
    double left = 0;                                     // seconds with input on until it is forgotten
    std::vector<std::pair<Ref<Selectable>, int>> known;  // controls seen there, each with its meaning()
  };
  void press(FingerAt);
  void noteTap(Vector2);
  void holdBackWhatIsNew();
  bool isTaken(Vector2) const;  // by another finger
  void move(Finger&, Vector2);
  void release(Finger&, Vector2);
  void letGo(Finger&);  // of what it holds, without a click
  void letGo();
  void forget();
  void hover(Finger&, SceneObject*);
  void onPressed(FingerAt at) { m_raw.push_back({Raw::Pressed, at}); }
  void onMoved(FingerAt at) { m_raw.push_back({Raw::Moved, at}); }
  void onReleased(FingerAt at) { m_raw.push_back({Raw::Released, at}); }
  void onRolled(Vector2 at, Vector2 notches);
  void onPaused(bool) { forget(); }  // a phone that is put away hears nothing of the finger's end
  void onKeyDown(Key);
  void onKeyUp(Key);

  std::deque<Raw> m_raw;  // since the last frame
  std::list<Finger> m_fingers;
  std::vector<Tap> m_taps;  // at least a centimetre apart
  Vector2 m_at;
  bool m_wentDown = false, m_wentUp = false, m_hasClicked = false, m_backHeld = false;
  double m_lastBack = -1;       // when the back key was last released, heard or not
  bool m_backWasHeard = false;  // in this stride
  Gestures m_gestures{*this};
  int64_t m_gesturing = 0;  // the finger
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
SceneObject* dispatch(SceneObject& target, bool (ScreenPart::*what)(const Touch&), const Touch&);
SceneObject* dispatchSubmit(SceneObject& target);
void dispatchToAll(SceneObject& target, void (ScreenPart::*what)(const Touch&), const Touch&);
