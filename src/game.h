// The precompiled header for all modules except the engine.
#include "engine/fields/fields.h"
#include "engine/scene/component.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"
#include "engine/system/token.h"
#include "standard.h"
