#pragma once
#include "engine/screens/part.h"

// Cuts everything below its object to the object's rectangle.
class Mask : public ScreenPart {
 public:
  float rim = 0;  // lets so much more be seen on every side
  FIELDS(rim)

  Rect opening() const;
  COMPONENT(Mask)
};
