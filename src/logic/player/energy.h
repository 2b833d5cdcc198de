#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// Energy grows back by itself, whether the game runs or not.
constexpr int64_t secondsPerEnergy = 900;
int64_t getSecondsUntilRefresh();  // until there is one more

class EnergySystem : public Component {
  void update() override;
};
}  // namespace GameLogic
