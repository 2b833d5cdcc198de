#pragma once
#include "engine/scene/event.h"

// Raised whenever any control refuses a click, so that a sound can be played.
Event<>& clickRefused();
