#pragma once
#include "player/rewards/reward.h"

namespace data {
enum class ChestType : int;
}

// Functions that prepare rewards for the screen that shows them one after the other.
namespace GameLogic {
// Joins all rewards with the same ChestType into one. If `combined` is not empty, does so only for the types
// in it. Buffs for a hunt stay separate. Also joins an `Enhancement` to an `Evolution`, and all experience to
// a `PlayerLevel`.
std::vector<Reward> CombineChestTypes(std::vector<Reward>, const std::vector<data::ChestType>& combined = {});

// Splits the reward into single things. Call it before the player gets the reward: some amounts depend on
// what he has.
std::vector<Reward> Split(const Reward&, data::ChestType);

// Returns the name of the most important thing in the reward, in capitals.
std::string PopulateDescription(const Reward&);

struct Ceremony {
  // What the rewards are for, such as a purchase. This decides the texts above them. A new rank always has
  // its own texts.
  App::ConfigUi::CeremonyEntries words;
  // If a chest type is in this list, all rewards of that type become one. Empty: this applies to all types
  // except buffs.
  std::vector<data::ChestType> combined = {};
};
std::vector<Reward> ceremonyList(std::vector<Reward>, const Ceremony&);
}  // namespace GameLogic
