#pragma once
#include <cstdint>
#include <string>

#include "engine/scene/event.h"
#include "engine/scene/vector.h"

enum class Key { Back, Enter, Backspace, Left, Right, Up, Down, Tab, Space, F, X, Z, Console, Other };

// The position of a finger or of the mouse.
struct FingerAt : Vector2 {
  FingerAt(Vector2 at, int64_t finger = 0) : Vector2(at), finger(finger) {}
  int64_t finger;  // identifies one of several fingers on the screen; 0 for the mouse
};

// Events from fingers, the mouse and keys, or from a script. Positions are pixels from the screen's lower
// left corner.
struct Input {
  Event<FingerAt> pressed, moved, released;
  // Raised when the mouse wheel turns. The arguments are the position of the mouse, and the number of
  // notches: `y` is positive when the player scrolls down.
  Event<Vector2, Vector2> wheelTurned;
  Event<Key> keyDown, keyUp;
  Event<const std::string&> typed;
};

Input& input();
