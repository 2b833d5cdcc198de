#pragma once
#include "engine/screens/part.h"

// Hides whatever child objects draw outside the rectangle of this component's object.
class Mask : public ScreenPart {
 public:
  float rim = 0;  // design pixels beyond each edge that can still be seen
  FIELDS(rim)

  Rect visibleRect() const;
  COMPONENT(Mask)
};
