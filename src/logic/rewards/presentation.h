#pragma once
#include "logic/rewards/reward.h"

namespace data {
enum class ChestType : int;
}

// Functions that prepare rewards for the screen that shows them one after the other.
namespace GameLogic {
// Joins rewards with the same ChestType, if `combined` lists it or is empty. Buffs for a hunt stay separate.
std::vector<Reward> CombineChestTypes(std::vector<Reward>, const std::vector<data::ChestType>& combined = {});

// Splits the reward into single things. Call it before the player gets the reward: some amounts depend on
// what he has.
std::vector<Reward> Split(const Reward&, data::ChestType);

// Returns the name of the most important thing in the reward, in capitals.
std::string nameOfReward(const Reward&);

struct Ceremony {
  // The occasion, which decides the texts above the rewards. A new rank always has texts of its own.
  App::ConfigUi::CeremonyEntries words;
  std::vector<data::ChestType> combined = {};  // the chest types that CombineChestTypes() joins; empty: all
};
std::vector<Reward> ceremonyList(std::vector<Reward>, const Ceremony&);
}  // namespace GameLogic
