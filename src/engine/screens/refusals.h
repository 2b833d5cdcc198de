#pragma once
#include "engine/scene/event.h"

// Raised when a button refuses a click, because its `interactable` is false or because the tap was probably
// an accident. A sound is played then.
Event<>& clickRefused();
