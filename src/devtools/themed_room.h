#pragma once
#include "logic/rooms/islands.h"
#include "logic/rooms/room_layout.h"

namespace DevTools {
// A room that is dressed by one theme after the other, with scenery that comes and goes beside it.
class ThemedRoom : public Component {
 public:
  FIELDS()
  COMPONENT(ThemedRoom)

 private:
  Routine<> show();
  void firstFrame() override { start(show()); }
};
}  // namespace DevTools
