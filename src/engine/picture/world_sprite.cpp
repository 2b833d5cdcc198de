#include "engine/picture/world_sprite.h"

DEFINE_COMPONENT(WorldSprite)
