#pragma once
#include "engine/scene/component.h"

namespace DevTools {
// Gives the screens of dungeons below it a player who has come some way. No door of the game leads to them.
class DungeonMaps : public Component {
 public:
  FIELDS()
  COMPONENT(DungeonMaps)

 private:
  void created() override;
  void destroyed() override;
  void firstFrame() override;
};
}  // namespace DevTools
