#pragma once
#include <cstdint>
#include <string>

#include "engine/scene/event.h"
#include "engine/scene/vector.h"

enum class Key { Back, Enter, Backspace, Left, Right, Up, Down, Tab, Space, F, X, Z, Console, Other };

// The position of a finger. Several fingers can touch the screen at the same time, each with its own number.
// The mouse is finger 0, and so is the finger with which scripts tap and drag.
struct FingerAt : Vector2 {
  FingerAt(Vector2 at, int64_t finger = 0) : Vector2(at), finger(finger) {}
  int64_t finger;
};

// The raw events of fingers and keys. The window and scripts raise them. Positions are pixels of the screen,
// from its lower left corner.
struct Input {
  Event<FingerAt> pressed, moved, released;
  // The mouse wheel: the position of the mouse, and how many notches the wheel was turned to the side (x) and
  // up or down (y). A notch towards the user gives y = 1, one away from him -1.
  Event<Vector2, Vector2> rolled;
  Event<Key> keyDown, keyUp;
  Event<const std::string&> typed;
};

Input& input();
