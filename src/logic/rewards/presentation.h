#pragma once
#include "logic/rewards/reward.h"

namespace data {
enum class ChestType : int;
}

// Functions that prepare rewards for the screen that shows them one after the other.
namespace GameLogic {
// Joins rewards of the same ChestType, if `combined` lists it or is empty.
std::vector<Reward> CombineChestTypes(std::vector<Reward>, const std::vector<data::ChestType>& combined = {});

// Splits a reward that is not paid yet into single things. Some show what the player will have then.
std::vector<Reward> Split(const Reward&, data::ChestType);

// Returns the name of the most important thing in the reward, in capitals.
std::string nameOfReward(const Reward&);

struct Ceremony {
  App::ConfigUi::CeremonyEntries words;        // chooses the texts above the rewards
  std::vector<data::ChestType> combined = {};  // the chest types that CombineChestTypes() joins; empty: all
};
std::vector<Reward> ceremonyList(std::vector<Reward>, const Ceremony&);
}  // namespace GameLogic
