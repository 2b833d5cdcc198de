#pragma once
#include "engine/scene/component.h"

namespace DevTools {
// Shows the screens `MapMenu` and `BattleMenu` with an invented player. No button of the game leads to them.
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
