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

// How much space a component asks for along one axis, for example in a row. Values below 0 ask for nothing.
struct SizeRequest {
  float minimum = -1, preferred = -1, flexible = -1;
  float most = -1;  // limits `preferred`; 0 or less: no limit
  // If several components of an object request a size, the highest priority wins. A fixed size of the object
  // itself wins over priority 0, but not over 1.
  int priority = 0;
};

// What a touch event says about the finger. Positions are in pixels from the screen's lower left corner.
struct Touch {
  // `at`: position of the finger. `moved`: the finger's last movement, or how far the mouse wheel scrolls.
  Vector2 at, moved;
  Vector2 start;  // position where the finger came down
  // The object that the finger came down on; can be empty.
  Ref<SceneObject> pressed;
  Ref<SceneObject> dragged;  // the object that the finger drags; empty: none
};

// Base class of components that take part in the layout of screens, or react to fingers.
class ScreenPart : public Component {
 public:
  virtual SizeRequest sizeRequest(Axis) { return {}; }
  virtual bool arrangesChildren() const { return false; }
  virtual void arrange(Axis) {}

  // Whether a touch at this point of the object's rectangle hits the object.
  virtual bool catchesTouchAt(Vector2 /*fromPivot*/) const { return false; }
  // Returns the control that a tap on this part presses. Null: the part has none, but the tap can still press
  // a parent's control.
  virtual Selectable* controlPressedByTap() { return nullptr; }

  // Called when a finger touches the object. Return true to accept the touch; otherwise the parent gets the
  // call.
  virtual bool pressed(const Touch&) { return false; }
  virtual bool released(const Touch&) { return false; }  // called when a press ends, even without a click
  // Called after a press and a release over the same object, without a drag.
  virtual bool clicked(const Touch&) { return false; }
  // Called when code clicks the object without a finger. Return true to accept the click.
  virtual bool handleClick() { return false; }
  // Called when a finger begins to drag. Return true to get dragged() and dragEnded() for this finger.
  virtual bool dragBegan(const Touch&) { return false; }
  virtual bool dragged(const Touch&) { return false; }
  virtual bool dragEnded(const Touch&) { return false; }
  virtual bool dropped(const Touch&) { return false; }  // called when a drag has ended over this object
  // Called when the mouse wheel turns over the object. `Touch::moved`: the finger movement that has the same
  // effect.
  virtual bool wheelTurned(const Touch&) { return false; }
  // Called when a finger comes down on the object or on an object inside it, or moves onto them.
  virtual void entered(const Touch&) {}
  // Called when the finger is lifted, or has left the object and all objects inside it.
  virtual void left(const Touch&) {}

  Canvas* canvas() const;  // the canvas that draws this object; null before the first layout
  // Returns the object's size before it is scaled, in design pixels (a phone is 1242 wide).
  Vector2 size() const;
};
