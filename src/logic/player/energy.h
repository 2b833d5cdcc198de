#pragma once
#include <vector>

#include "engine/scene/component.h"

namespace data {
enum class ResourceType : int;
}

namespace GameLogic {
// What it costs not to wait for something, by how long it would take. Between two points the price rises
// evenly, behind the last one as it does up to there.
struct ResourcePriceTable {
  struct PricePoint {
    double TimeSeconds = 0, Cost = 0;
  };
  data::ResourceType Resource{};
  std::vector<PricePoint> PricePoints;  // by their time

  double evaluate(double timeSeconds) const;  // before the first point 0, and the log says so
};

// Energy grows back by itself, whether the game runs or not.
constexpr int64_t secondsPerEnergy = 900;
int64_t getSecondsUntilRefresh();  // until there is one more

class EnergySystem : public Component {
  void update() override;
};
}  // namespace GameLogic
