#pragma once
#include <string>
#include <vector>

#include "data/looks/reward_art.h"

namespace data {
struct CostData;
}
namespace GameLogic {
class Reward;
}

namespace PlayerView {
// A line of a reward, as screens show it: a picture, a name and how much of it.
struct Prize {
  const data::RewardItemResource* art = nullptr;
  double quantity = 1;
  bool isExperience = false;

  std::string amount() const;  // "+3"; nothing for what there is only once
};
// Experience comes last: it may lead to a new rank. What has no picture is left out.
std::vector<Prize> prizesOf(const GameLogic::Reward&);
std::vector<Prize> prizesOf(const data::CostData&);  // materials of monsters are shown elsewhere
}  // namespace PlayerView
