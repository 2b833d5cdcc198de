#pragma once
#include "engine/scene/component.h"

namespace DevTools {
// Shows the map's screens below this object, `MapMenu` and `BattleMenu`, with an invented player. No button
// of the game leads to these screens.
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
