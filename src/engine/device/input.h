#pragma once
#include <string>

#include "engine/scene/event.h"
#include "engine/scene/vector.h"

enum class Key { Back, Enter, Backspace, Left, Right, Up, Down, Tab, Space, F, X, Z, Console, Other };

// What fingers and keys do, before anybody makes sense of it. The window and scripts call these alike; places
// are pixels of the screen from its lower left corner.
struct Input {
  Event<Vector2> pressed, moved, released;
  Event<Vector2, Vector2> rolled;  // the wheel: where, and how many notches a finger would go right and up
  Event<Key> keyDown, keyUp;
  Event<const std::string&> typed;
};

Input& input();
