#pragma once
#include <deque>
#include <list>
#include <vector>

#include "engine/device/input.h"
#include "engine/scene/component.h"
#include "engine/screens/gestures.h"
#include "engine/screens/part.h"

class Selectable;

// Passes touches on to the objects on the screens. Several fingers can tap at the same time, but not the same
// control.
class TouchInput : public Component {
 public:
  // How many seconds a player who is tapping needs to notice a change on the screen and to stop.
  static constexpr double noticed = 0.9;

  // If false, neither the screens nor the back key react, but isDown(), at() and the like still work.
  bool reacts = true;
  bool backKey = true;

  // ---- Touches and the back key
  bool isDown() const;  // whether any finger touches the screen
  bool wentDown() const { return m_wentDown; }
  bool wentUp() const { return m_wentUp; }
  // Returns where a finger last touched the screen, in pixels.
  Vector2 at() const { return m_at; }
  // Returns the object that a touch at the finger's last position would hit; null if there is none.
  SceneObject* objectUnderFinger() const;
  // Whether the finger's last position is within the object, even if another object covers it.
  bool isLastTouchIn(const SceneObject&) const;

  // Call this while a finger holds the object down, if that has already done what a click does. Lifting the
  // finger does not click then.
  void skipClickOn(const SceneObject&);

  // Raised when the back key is released. App::Binder::BackKey decides what the key does.
  Event<> backPressed;

  // Call this when a tooltip over `pixels` has closed. Buttons there that cost something then ignore taps for
  // a moment.
  void guardUncoveredButtons(Rect pixels) { m_uncovered = pixels, m_uncoveredSince = clock().unscaledTime; }

  // ---- Gestures, touches and clicks
  // Raised for only one finger at a time, even if several fingers touch the screen.
  Event<const Gesture&> tapped, swiped, panned, panEnded;
  bool isPanning() const { return m_gestures.isPanning(); }

  // Raised when a touch begins that is not ignored. Passes the touched object, or an empty Ref for the 3D
  // world.
  Event<Ref<SceneObject>> touched;
  Event<Ref<SceneObject>> clicked;  // raised after a click, with the object that has accepted it

  // ---- Fields, callbacks, and how touches and keys are processed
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
    // Whether the control under the finger ignored it, because the control was too new. The finger can still
    // drag the list that contains the control.
    bool isTooEarly = false;
    Ref<Selectable> control;           // the control that the finger came down on
    Ref<SceneObject> holder, dragger;  // the objects that accepted the press and the drag
    bool dragAsked = false;
    std::vector<Ref<SceneObject>> hovered;  // the object under the finger, and its parents
  };
  // A recent tap. Controls that appear at its position ignore fingers for a moment.
  struct Tap {
    Vector2 at;
    double time = 0;
    // The controls found near this tap so far, each with a version number. The number changes when a click on
    // the control buys something else: the control then counts as new.
    std::vector<std::pair<Ref<Selectable>, int>> known;
    // Until this Clock::unscaledTime, buttons that appear near this tap ignore fingers if a click on them
    // costs something. 0: not set.
    double waitEnds = 0;
  };
  void press(FingerAt);
  void ignoreOrAcceptTapOn(Selectable&, Vector2 at);
  void recordFrontScreenChange();
  void recordTap(Vector2);
  void forgetTapsNear(Vector2);
  void ignoreTapsOnNewControls();
  // Whether another finger holds the control at this point, or drags the list that is there.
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
  // ScreenNode::number of the canvas that covers the screen's lower left corner; 0: none. When this number
  // changes, a popup or another screen has opened or closed.
  unsigned m_front = 0;
  double m_frontSince = 0;  // when a popup or another screen last opened or closed, in Clock::unscaledTime
  Rect m_uncovered;         // the area that the last closed tooltip covered, in pixels
  // When the last tooltip closed, in Clock::unscaledTime. -1: none has closed yet.
  double m_uncoveredSince = -1;
  std::vector<Tap> m_taps;  // the latest taps; a new tap replaces those less than a centimetre away
  double m_tapsLast = 0;    // seconds until m_taps is cleared; counted only while screens react to touches
  Vector2 m_at;
  bool m_wentDown = false, m_wentUp = false, m_hasClicked = false, m_backHeld = false;
  Gestures m_gestures{*this};
  int64_t m_gesturing = 0;  // number of the finger whose movements count as gestures
  COMPONENT(TouchInput)
};

// Returns the rectangle that the object covers on the phone's screen, in pixels.
Rect pixelsOf(SceneObject&);
// Returns the topmost object that can be touched at this point, on any canvas; null if there is only the 3D
// world.
SceneObject* objectAt(Vector2 pixels);
// Returns the control that a tap at this point would press; empty if there is none.
Ref<Selectable> controlAt(Vector2 pixels);
// Returns the foremost visible object with this name, or null. "Boots/Price" is an object Price somewhere
// below Boots.
SceneObject* visibleObject(std::string_view name);
// Returns the middle of visibleObject(), in pixels; none if there is no such object.
std::optional<Vector2> positionOfVisibleObject(std::string_view name);

// Sends an event to the target and its parents until one accepts it. Returns that object, or null.
SceneObject* dispatch(SceneObject& target, bool (ScreenPart::*what)(const Touch&), const Touch&);
SceneObject* dispatchSubmit(SceneObject& target);
// Sends an event to the target and all its parents, whether they accept it or not.
void dispatchUpwardsToAll(SceneObject& target, void (ScreenPart::*what)(const Touch&), const Touch&);
