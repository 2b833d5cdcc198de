// The precompiled header for all modules except the engine. Files still include the headers that they use.
#include "engine/fields/fields.h"
#include "engine/scene/component.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"
#include "engine/system/token.h"
#include "standard.h"
