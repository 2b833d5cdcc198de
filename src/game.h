// The precompiled header of all modules but the engine: what nearly every file there needs. Each file still
// includes what it uses.
#include "engine/fields/fields.h"
#include "engine/scene/component.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"
#include "engine/system/token.h"
#include "standard.h"
