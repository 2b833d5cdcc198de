#pragma once
#include <optional>

#include "engine/scene/component.h"
#include "engine/scene/rect_transform.h"

class Canvas;
class Selectable;
struct ScreenNode;

enum class Axis { Across, Up };
inline float& along(Vector2& v, Axis axis) { return axis == Axis::Across ? v.x : v.y; }
inline float along(const Vector2& v, Axis axis) { return axis == Axis::Across ? v.x : v.y; }

// What a component asks for where a row, column or grid arranges its object. Below zero it does not say; of
// several on one object the highest priority that says something wins.
struct SizeRequest {
  float minimum = -1, preferred = -1, flexible = -1;
  float most = -1;   // caps what is preferred
  int priority = 0;  // from 1 on it counts for more than the size that the object has
};

// The finger, as a part of a screen hears of it. Places are pixels of the screen from its lower left corner.
struct Touch {
  Vector2 at, moved;         // moved: since the last event
  Vector2 start;             // where it went down
  Ref<SceneObject> pressed;  // what it went down on
  Ref<SceneObject> dragged;  // what it drags
};

// A component that lies on a screen: it can ask for room, arrange what lies below it, and hear the finger.
class ScreenPart : public Component {
 public:
  virtual SizeRequest sizeRequest(Axis) { return {}; }
  virtual bool arranges() const { return false; }
  virtual void arrange(Axis) {}

  // Whether a finger there, within its object's rectangle, meets it.
  virtual bool covers(Vector2) const { return false; }
  virtual Selectable* control() { return nullptr; }  // what a tap on it means

  // Each goes to the object under the finger, then to the one above it, until a part says yes. A click is a
  // release over what was pressed, if it was not dragged away; to submit is to click without a finger.
  virtual bool pressed(const Touch&) { return false; }
  virtual bool released(const Touch&) { return false; }
  virtual bool clicked(const Touch&) { return false; }
  virtual bool submitted() { return false; }
  // Whoever says yes to the beginning of a drag hears the rest of it, and who lies under its end that
  // something was dropped.
  virtual bool dragBegan(const Touch&) { return false; }
  virtual bool dragged(const Touch&) { return false; }
  virtual bool dragEnded(const Touch&) { return false; }
  virtual bool dropped(const Touch&) { return false; }
  virtual bool rolled(const Touch&) { return false; }  // the wheel: a finger would have moved so far
  // These two go to all objects that the finger comes over or leaves, up to the canvas.
  virtual void entered(const Touch&) {}
  virtual void left(const Touch&) {}

  Canvas* canvas() const;  // the nearest above; none before the first layout
  Vector2 size() const;    // of its object, in the canvas's units
};
