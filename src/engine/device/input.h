#pragma once
#include <cstdint>
#include <string>

#include "engine/scene/event.h"
#include "engine/scene/vector.h"

enum class Key { Back, Enter, Backspace, Left, Right, Up, Down, Tab, Space, F, X, Z, Console, Other };

// The position of a finger. Fingers that touch the screen at the same time have different numbers; the mouse
// is finger 0.
struct FingerAt : Vector2 {
  FingerAt(Vector2 at, int64_t finger = 0) : Vector2(at), finger(finger) {}
  int64_t finger;
};

// The raw events of fingers and keys. The window and scripts raise them. Positions are pixels of the screen,
// from its lower left corner.
struct Input {
  Event<FingerAt> pressed, moved, released;
  // The mouse wheel: the position of the mouse, and how many notches the wheel was turned. y is positive
  // towards the user.
  Event<Vector2, Vector2> rolled;
  Event<Key> keyDown, keyUp;
  Event<const std::string&> typed;
};

Input& input();
