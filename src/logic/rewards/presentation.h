#pragma once
#include "logic/rewards/reward.h"

namespace data {
enum class ChestType : int;
}

// Prepares rewards for the screen that shows them. First, similar rewards are joined. Then the result is
// split, because the screen shows one thing after the other, each with its name.
namespace GameLogic {
// Joins rewards that have the same ChestType, except buffs for a hunt. `combined` lists the types to join;
// empty: all types.
//
// Rewards for steps of evolution are also joined with the reward for a new tier. If there is a reward for a
// new rank, the experience in all other rewards is moved to it.
std::vector<Reward> CombineChestTypes(std::vector<Reward>, const std::vector<data::ChestType>& combined = {});

// Splits the reward into one reward for each thing that the player gets, because the screen shows them one
// after the other. Call it before the player gets the reward: some of the amounts that are shown depend on
// what he has now.
std::vector<Reward> Split(const Reward&, data::ChestType);

// Returns the name of the most important thing in the reward, in capitals.
std::string describeReward(const Reward&);

struct Ceremony {
  // Chooses the texts above the rewards. Rewards for a new rank always have their own texts.
  App::ConfigUi::CeremonyEntries words;
  std::vector<data::ChestType> combined = {};  // the chest types that CombineChestTypes() joins; empty: all
};
std::vector<Reward> ceremonyList(std::vector<Reward>, const Ceremony&);
}  // namespace GameLogic
