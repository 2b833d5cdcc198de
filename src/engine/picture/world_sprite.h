#pragma once
#include "engine/scene/colour.h"
#include "engine/scene/listed.h"

// A flat image in the world, such as a spot of light on the ground or a far background.
class WorldSprite : public Listed<WorldSprite> {
 public:
  Sprite sprite;  // empty: a soft round spot
  Vector2 size{1, 1};
  Colour colour;
  bool adds = false;   // whether it only adds light to what is behind it, and covers nothing
  bool faces = false;  // whether the image always turns to the camera
  bool lies = false;   // whether the image lies flat, whichever way its object is turned
  int order = 0;       // of images on the same sheet, those with a higher order are drawn later

  WORDS(sprite)
  FIELDS(sprite, size, colour, adds, faces, lies, order)
  COMPONENT(WorldSprite)
};
