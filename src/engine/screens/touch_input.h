#pragma once
#include <deque>
#include <list>
#include <vector>

#include "engine/device/input.h"
#include "engine/scene/component.h"
#include "engine/screens/gestures.h"
#include "engine/screens/part.h"

class Selectable;

// Passes touches on to the objects on the screens.
class TouchInput : public Component {
 public:
  // Seconds in which a tapping player notices a change on the screen, and stops.
  static constexpr double noticed = 0.9;

  bool reacts = true;  // whether the screens and the back key react
  bool backKey = true;

  // ---- Fingers and the back key
  bool isDown() const;  // whether any finger touches the screen
  bool wentDown() const { return m_wentDown; }
  bool wentUp() const { return m_wentUp; }
  // Returns where a finger last touched the screen, in pixels.
  Vector2 at() const { return m_at; }
  // Returns the topmost object where a finger last touched; null if there is none.
  SceneObject* objectUnderFinger() const;
  // Whether a finger last touched within the object, even if another object covers it.
  bool isIn(const SceneObject&) const;

  Event<> backPressed;  // raised when the back key is released

  // Prevents accidental taps in an area that a tooltip has covered until now.
  void guardUncoveredButtons(Rect pixels) { m_uncovered = pixels, m_uncoveredSince = clock().unscaledTime; }

  // ---- Gestures of the latest finger, touches and clicks of all fingers
  Event<const Gesture&> tapped, swiped, panned, panEnded;
  bool isPanning() const { return m_gestures.isPanning(); }

  Event<Ref<SceneObject>> touched;  // raised when a touch begins, with its object; empty for the 3D world
  Event<Ref<SceneObject>> clicked;  // raised after a click, with the object that has accepted it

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
    bool isHeard = false;  // whether the objects on the screens get this finger's events
    bool isDown = true;
    Ref<Selectable> control;           // the control that the finger came down on
    Ref<SceneObject> holder, dragger;  // the objects that accepted the press and the drag
    bool dragAsked = false;
    std::vector<Ref<SceneObject>> hovered;  // the object under the finger, and its parents
  };
  // A recent tap. Controls that appear at its position ignore fingers for a moment.
  struct Tap {
    Vector2 at;
    double time = 0;
    // The controls that controlsNear() has found near the tap so far.
    std::vector<std::pair<Ref<Selectable>, int>> known;
    // Until this time, new buttons that cost the player something ignore fingers; 0: none has appeared.
    double waitEnds = 0;
  };
  void press(FingerAt);
  void noticeNewScreen();
  void recordTap(Vector2);
  void forgetTapsNear(Vector2);
  void ignoreTapsOnNewControls();
  // Whether another finger holds the control at this point, or drags the list there.
  bool isUsedByOtherFinger(Vector2) const;
  void move(Finger&, Vector2);
  void release(Finger&, Vector2);
  void releaseWithoutClick(Finger&);  // ends the finger's press and drag without a click
  void releaseWithoutClick();
  void cancel();
  void hover(Finger&, SceneObject*);
  void onPressed(FingerAt at) { m_raw.push_back({Raw::Pressed, at}); }
  void onMoved(FingerAt at) { m_raw.push_back({Raw::Moved, at}); }
  void onReleased(FingerAt at) { m_raw.push_back({Raw::Released, at}); }
  void onWheelTurned(Vector2 at, Vector2 notches);
  // Ends all touches: in the background no event says that a finger has left.
  void onPaused(bool) { cancel(); }
  void onKeyDown(Key);
  void onKeyUp(Key);

  std::deque<Raw> m_raw;  // events that are still to be processed
  std::list<Finger> m_fingers;
  unsigned m_front = 0;     // ScreenNode::number of the foremost full-screen canvas; 0: there is none
  double m_frontSince = 0;  // when a popup or another screen last opened or closed, in Clock::unscaledTime
  Rect m_uncovered;         // the last rectangle that guardUncoveredButtons() was called with
  double m_uncoveredSince = -1;  // when guardUncoveredButtons() was last called, in Clock::unscaledTime
  std::vector<Tap> m_taps;       // the latest taps; a new tap replaces older ones within a centimetre
  double m_tapsLast = 0;  // seconds until the taps are forgotten; they pass only while `reacts` is true
  Vector2 m_at;
  bool m_wentDown = false, m_wentUp = false, m_hasClicked = false, m_backHeld = false;
  Gestures m_gestures{*this};
  int64_t m_gesturing = 0;  // number of the finger whose movements count as gestures
  COMPONENT(TouchInput)
};

// Returns the rectangle that the object covers on the phone's screen, in pixels.
Rect pixelsOf(SceneObject&);
// Returns the topmost touchable object at this point; null if there is none.
SceneObject* objectAt(Vector2 pixels);
// Returns the control that a tap at this point would press; empty if there is none.
Ref<Selectable> controlAt(Vector2 pixels);
// Returns the foremost visible object with this name or path, or null.
SceneObject* visibleObject(std::string_view name);
// Returns the middle of visibleObject(), in pixels; none if there is no such object.
std::optional<Vector2> positionOfVisibleObject(std::string_view name);

// Sends an event upwards from the target, and returns the object that accepts it.
SceneObject* dispatch(SceneObject& target, bool (ScreenPart::*what)(const Touch&), const Touch&);
SceneObject* dispatchSubmit(SceneObject& target);
// Sends an event to the target and all its parents, whether they accept it or not.
void dispatchToTargetAndParents(SceneObject& target, void (ScreenPart::*what)(const Touch&), const Touch&);
