#pragma once
#include <vector>

#include "engine/scene/component.h"

namespace data {
enum class ResourceType : int;
}

namespace GameLogic {
// The price of ending a wait at once, which depends on the seconds that are left. Only tests use this yet.
struct ResourcePriceTable {
  struct PricePoint {
    double TimeSeconds = 0, Cost = 0;
  };
  data::ResourceType Resource{};
  std::vector<PricePoint> PricePoints;  // sorted by TimeSeconds

  // Returns the price of ending a wait of `waitSeconds` at once.
  double evaluate(double waitSeconds) const;
};

// Seconds in which one unit of ResourceType::Energy grows back, also while the game is closed.
constexpr int64_t secondsPerEnergy = 900;
int64_t getSecondsUntilRefresh();  // seconds until the next unit of energy

class RenewableResourceSystem : public Component {
  void update() override;
};
}  // namespace GameLogic
