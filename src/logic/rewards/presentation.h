#pragma once
#include "logic/rewards/reward.h"

namespace data {
enum class ChestType : int;
}

// How rewards are shown: those of a kind together, then one gain after the other, each with its name.
namespace GameLogic {
// Puts together what comes in the same chest, if that is one of these; without any, all are. What evolution
// brings is one, and all experience goes to the new rank's reward. Buffs of a hunt stay alone.
std::vector<Reward> CombineChestTypes(std::vector<Reward>, const std::vector<data::ChestType>& combined = {});

// A bag for each gain, as ceremonies of that chest show it. Asked before the player gets the reward:
// materials for a monster that he still has to summon tell how many common ones he will have then.
std::vector<Reward> Split(const Reward&, data::ChestType);

std::string describe(const Reward&);  // its name, in capitals

struct Ceremony {
  App::ConfigUi::CeremonyEntries words;        // but a new rank has its own
  std::vector<data::ChestType> combined = {};  // as above
};
std::vector<Reward> ceremonyList(std::vector<Reward>, const Ceremony&);
}  // namespace GameLogic
