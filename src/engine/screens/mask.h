#pragma once
#include "engine/screens/part.h"

// Hides whatever the objects below its own draw outside its own object's rectangle.
class Mask : public ScreenPart {
 public:
  float rim = 0;  // units beyond each edge that can still be seen
  FIELDS(rim)

  Rect opening() const;
  COMPONENT(Mask)
};
