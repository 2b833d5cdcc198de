#pragma once
#include "engine/scene/event.h"

// Each "no" of any control, for whoever lets it be heard.
Event<>& refusals();
