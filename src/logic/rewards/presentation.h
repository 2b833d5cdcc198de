#pragma once
#include "logic/rewards/reward.h"

namespace data {
enum class ChestType : int;
}

// Prepares rewards for a ceremony: joins those of the same kind, and splits them into single gains with a
// name each.
namespace GameLogic {
// Joins rewards that come in the same type of chest, if this type is in `combined`; all types if that is
// empty. Rewards for evolution steps and for a new tier become one. If there is a reward for a new rank, it
// gets all experience. Buffs of a hunt are never joined.
std::vector<Reward> CombineChestTypes(std::vector<Reward>, const std::vector<data::ChestType>& combined = {});

// Returns a reward for each single gain, as the ceremony shows them. Call it before the player gets the
// reward: if it has materials for a monster that he cannot summon yet, it computes how many common ones he
// will have.
std::vector<Reward> Split(const Reward&, data::ChestType);

std::string describe(const Reward&);  // the name of what it contains, in capitals

struct Ceremony {
  App::ConfigUi::CeremonyEntries words;        // the heading; rewards for a new rank have another one
  std::vector<data::ChestType> combined = {};  // the chest types that CombineChestTypes() joins; empty: all
};
std::vector<Reward> ceremonyList(std::vector<Reward>, const Ceremony&);
}  // namespace GameLogic
