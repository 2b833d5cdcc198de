// The precompiled header for all modules except the engine. It includes what nearly every file of these
// modules needs. Each file still includes the headers that it uses.
#include "engine/fields/fields.h"
#include "engine/scene/component.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"
#include "engine/system/token.h"
#include "standard.h"
