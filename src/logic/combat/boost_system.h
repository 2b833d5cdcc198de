#pragma once
#include <string>

#include "data/enums/rewards.h"
#include "engine/scene/component.h"

namespace GameLogic {
// Runs the timed boosts. Their time passes in server time, also outside fights. During a fight, each one is a
// buff on the active monster.
class BoostSystem : public Component {
  void enabled() override;
  void fixedStep() override;
  void onActivated(data::BoostType, const std::string& source);
};

double getRemainingBoostSeconds(data::BoostType);  // 0 if the boost is not active
}  // namespace GameLogic
