#pragma once
#include "engine/screens/part.h"

// Hides what child objects draw outside the rectangle of this component's object. `rim` widens the rectangle.
class Mask : public ScreenPart {
 public:
  float rim = 0;  // children stay visible this far beyond each edge, in design pixels (a phone is 1242 wide)
  FIELDS(rim)

  Rect visibleRect() const;
  COMPONENT(Mask)
};
