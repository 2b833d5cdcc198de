#include "engine/scene/destroy_on_awake.h"

#include "engine/scene/scene_object.h"

DEFINE_COMPONENT(DestroyOnAwake)

void DestroyOnAwake::created() { object().destroy(); }
