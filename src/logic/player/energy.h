#pragma once
#include <span>

#include "engine/scene/component.h"

namespace GameLogic {
// Energy grows back by itself, whether the game runs or not.
constexpr int64_t secondsPerEnergy = 900;
int64_t getSecondsUntilRefresh();  // until there is one more

class EnergySystem : public Component {
  void update() override;
};

// What it costs not to wait for something, by how long it would take. Between two points the price rises
// evenly, behind the last one as it does up to there. Points come in ascending order.
struct PricePoint {
  double TimeSeconds = 0, Cost = 0;
};
double priceOfTime(std::span<const PricePoint>,
                   double timeSeconds);  // 0, with a line in the log, before the first
}  // namespace GameLogic
