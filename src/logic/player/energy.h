#pragma once
#include <vector>

#include "engine/scene/component.h"

namespace data {
enum class ResourceType : int;
}

namespace GameLogic {
// What it costs to end a wait at once, by the seconds that are left. Between two points the price rises
// evenly. After the last point it stays in proportion to the time. Nothing uses this yet.
struct ResourcePriceTable {
  struct PricePoint {
    double TimeSeconds = 0, Cost = 0;
  };
  data::ResourceType Resource{};
  std::vector<PricePoint> PricePoints;  // ascending by time

  double evaluate(double timeSeconds) const;  // 0 before the first point, which is logged as an error
};

// One unit of ResourceType::Energy grows back in this time, also while the game is closed. This is not the
// energy that pays for squad perks (ResourceType::Perk).
constexpr int64_t secondsPerEnergy = 900;
int64_t getSecondsUntilRefresh();  // seconds until the next unit of energy

class EnergySystem : public Component {
  void update() override;
};
}  // namespace GameLogic
