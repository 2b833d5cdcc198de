#pragma once
#include "fight/rooms/islands.h"
#include "fight/rooms/room_layout.h"

namespace DebugView {
// Shows a room in one theme after the other. With each theme, new scenery appears to the left or right of the
// room.
class ThemedRoom : public Component {
 public:
  FIELDS()
  COMPONENT(ThemedRoom)

 private:
  Routine<> show();
  void firstFrame() override { start(show()); }
};
}  // namespace DebugView
