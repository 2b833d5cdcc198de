#pragma once
#include <string>

#include "data/enums/rewards.h"
#include "engine/scene/component.h"

namespace GameLogic {
// Boosts run in server time, whether or not somebody fights. In a fight the monster wears them as buffs.
class BoostSystem : public Component {
  void enabled() override;
  void fixedStep() override;
  void onActivated(data::BoostType, const std::string& source);
};

double getRemainingBoostSeconds(data::BoostType);  // 0 if it does not run
}  // namespace GameLogic
