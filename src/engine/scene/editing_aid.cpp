#include "engine/scene/editing_aid.h"

#include "engine/scene/scene_object.h"

DEFINE_COMPONENT(DestroyOnAwake)

void DestroyOnAwake::created() { object().destroy(); }
