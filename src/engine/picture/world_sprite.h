#pragma once
#include "engine/scene/colour.h"
#include "engine/scene/listed.h"

// A flat picture that stands in the world, upright in its object's plane: signs, coins, the shadow or the
// light under a body.
class WorldSprite : public Listed<WorldSprite> {
 public:
  Sprite sprite;  // none: a soft round spot
  Vector2 size{1, 1};
  Colour colour;
  bool adds = false;   // its light to what is behind it
  bool faces = false;  // turned to the camera, wherever that is
  bool lies = false;   // on its back, whichever way its object turns
  int order = 0;       // higher ones are drawn later

  WORDS(sprite)
  FIELDS(sprite, size, colour, adds, faces, lies, order)
  COMPONENT(WorldSprite)
};
