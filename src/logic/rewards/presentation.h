#pragma once
#include "logic/rewards/reward.h"

namespace data {
enum class ChestType : int;
}

// Prepares rewards for the ceremony that shows them: joins similar rewards, and splits each into single gains
// with a name.
namespace GameLogic {
// Joins rewards that come in the same type of chest. `combined` lists the types to join; empty: all types.
// Rewards for steps of evolution are also joined with the reward for a new tier. A reward for a new rank gets
// the experience of all others. Buffs for a hunt are never joined.
std::vector<Reward> CombineChestTypes(std::vector<Reward>, const std::vector<data::ChestType>& combined = {});

// Splits the reward into single gains, as the ceremony shows them. Call it before the player gets the reward.
// For materials of a monster that he has not summoned yet, Split() computes how many common ones he will
// have, from those that he has now.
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
