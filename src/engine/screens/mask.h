#pragma once
#include "engine/screens/part.h"

// Hides whatever child objects draw outside the rectangle of this component's object.
class Mask : public ScreenPart {
 public:
  float rim = 0;  // how far children stay visible beyond each edge, in design pixels
  FIELDS(rim)

  Rect visibleRect() const;
  COMPONENT(Mask)
};
