#pragma once
#include <vector>

#include "engine/scene/component.h"

namespace data {
enum class ResourceType : int;
}

namespace GameLogic {
// The price of ending a wait at once. Only tests use it yet.
struct ResourcePriceTable {
  struct PricePoint {
    double TimeSeconds = 0, Cost = 0;
  };
  data::ResourceType Resource{};
  std::vector<PricePoint> PricePoints;  // sorted by TimeSeconds

  // Returns the price of ending a wait of `timeSeconds` at once.
  double evaluate(double timeSeconds) const;
};

// The seconds in which the player gets one unit of energy.
constexpr int64_t secondsPerEnergy = 900;
int64_t getSecondsUntilRefresh();  // seconds until the next unit of energy

class EnergySystem : public Component {
  void update() override;
};
}  // namespace GameLogic
