#pragma once
#include <cstdint>
#include <string>

#include "engine/scene/event.h"
#include "engine/scene/vector.h"

enum class Key { Back, Enter, Backspace, Left, Right, Up, Down, Tab, Space, F, X, Z, Console, Other };

// Several fingers lie there at a time, each with a number of its own. The mouse and scripts have 0.
struct FingerAt : Vector2 {
  FingerAt(Vector2 at, int64_t finger = 0) : Vector2(at), finger(finger) {}
  int64_t finger;
};

// What fingers and keys do, before anybody makes sense of it. The window and scripts call these alike; places
// are pixels of the screen from its lower left corner.
struct Input {
  Event<FingerAt> pressed, moved, released;
  Event<Vector2, Vector2> rolled;  // the wheel: where, and how many notches a finger would go right and up
  Event<Key> keyDown, keyUp;
  Event<const std::string&> typed;
};

Input& input();
