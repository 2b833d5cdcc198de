#pragma once
#include "engine/scene/event.h"

// Raised when a button is clicked while its `interactable` is false, so that a sound can be played.
Event<>& clickRefused();
