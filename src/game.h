// What nearly every file outside the engine uses of it, parsed once. Files still include what they need.
#include "engine/fields/fields.h"
#include "engine/scene/component.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"
#include "engine/system/token.h"
#include "standard.h"
