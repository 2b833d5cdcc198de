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

// How much space a component asks for along one axis. Rows, columns, grids and objects with `grows` use it in
// the layout. A value below 0 asks for nothing. If several components of an object ask, the highest priority
// wins. At the same priority, the larger value wins.
struct SizeRequest {
  float minimum = -1, preferred = -1, flexible = -1;
  float most = -1;   // limits `preferred`; 0 or less: no limit
  int priority = 0;  // from 1 on, this SizeRequest also overrides the size that the object has itself
};

// What a touch event tells a part of a screen about the finger. Positions are pixels of the screen from its
// lower left corner.
struct Touch {
  // `at`: position of the finger. `moved`: how far it has moved since the last event.
  Vector2 at, moved;
  Vector2 start;  // position where the finger came down
  // The object that the finger came down on. Empty once the press has ended without a click, for example
  // because the finger scrolls the list that contains the object.
  Ref<SceneObject> pressed;
  Ref<SceneObject> dragged;  // the object that the finger drags; empty: none
};

// Base class of components on screens that ask for space, arrange the objects below their own, or react to
// fingers. Components that need none of this can derive from Component.
class ScreenPart : public Component {
 public:
  virtual SizeRequest sizeRequest(Axis) { return {}; }
  virtual bool arrangesChildren() const { return false; }
  virtual void arrange(Axis) {}

  // Whether a touch at this point hits the object. Called only for points within the object's rectangle. The
  // point is measured from the object's pivot, in design pixels without the object's scale.
  virtual bool covers(Vector2) const { return false; }
  virtual Selectable* control() { return nullptr; }  // the control that a tap on this part presses, or null

  // Called when a finger touches the object. Returns true to accept the touch; otherwise the parent gets the
  // call, and so on. released() and clicked() go first to the object that has accepted pressed(). If none
  // has, clicked() goes first to the touched object.
  //
  // A click is a press and a release over the same object without a drag. submitted() is called in place of
  // clicked() if code clicks the object, as the tutorial does.
  virtual bool pressed(const Touch&) { return false; }
  virtual bool released(const Touch&) { return false; }
  virtual bool clicked(const Touch&) { return false; }
  virtual bool submitted() { return false; }
  // Called when a finger begins to drag. The object that accepts this by returning true also gets dragged()
  // and dragEnded(). The object under the finger at the end of the drag gets dropped().
  virtual bool dragBegan(const Touch&) { return false; }
  virtual bool dragged(const Touch&) { return false; }
  virtual bool dragEnded(const Touch&) { return false; }
  virtual bool dropped(const Touch&) { return false; }
  // Called when the mouse wheel is turned over the object. `Touch::moved` is how far a finger would have to
  // drag for the same effect.
  virtual bool rolled(const Touch&) { return false; }
  // Called when a finger moves onto the object or one of the objects inside it. left() is called when the
  // finger has left all of them.
  virtual void entered(const Touch&) {}
  virtual void left(const Touch&) {}

  Canvas* canvas() const;  // the canvas that draws this object; null before the first layout
  // Returns the size of the object in design pixels. Its scale and that of its parents are left out.
  Vector2 size() const;
};
