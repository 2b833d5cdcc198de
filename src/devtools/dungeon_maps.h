#pragma once
#include "engine/scene/component.h"

namespace DevTools {
// Creates a player with some progress, for the dungeon screens below this object. No button of the game leads
// to these screens.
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
