#pragma once
#include "engine/scene/event.h"

// Raised when a button that is not `interactable` is clicked.
Event<>& clickRefused();
