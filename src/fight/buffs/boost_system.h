#pragma once
#include <string>

#include "data/enums/rewards.h"
#include "engine/scene/component.h"

namespace GameLogic {
// Gives the active monster a buff for each timed boost. The time of a boost also passes outside fights.
class BoostSystem : public Component {
  void enabled() override;
  void fixedStep() override;
  void endBuffOfBoost(data::BoostType, const std::string& source);
};

double getRemainingBoostSeconds(data::BoostType);  // 0 if the boost is not active
}  // namespace GameLogic
