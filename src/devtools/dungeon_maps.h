#pragma once
#include "engine/scene/component.h"

namespace DebugView {
// Shows `MapMenu`, `BattleMenu` and a list of dungeons, with an invented player. No button of the game leads
// to them.
class DungeonMaps : public Component {
 public:
  FIELDS()
  COMPONENT(DungeonMaps)

 private:
  void created() override;
  void destroyed() override;
  void firstFrame() override;
};
}  // namespace DebugView
