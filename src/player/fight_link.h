#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/system/token.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
class Player;

// What the player's profile asks of the fight, which player/ must not include. fight/boot/fight_link.cpp sets
// all functions when the program starts.
struct FightLink {
  std::function<Token()> hold;                   // see holdFight()
  std::function<std::optional<int>()> district;  // the district of the run; none between two runs
  // The active monster's factor for coins, without effects of skills; none while the squad is not in the
  // fight.
  std::function<std::optional<double>(const Player&)> coinFactor;
  std::function<void(const std::string& monsterId)> addToSquad;  // puts a monster into a free slot
  // Calls `change`, which changes stats of the squad. Each monster then has the same share of its health as
  // before.
  std::function<void(const std::function<void()>& change)> changeSquadStats;
  std::function<void(data::SkillType)> teachActiveMonster;  // gives it a skill that the player has unlocked
  std::function<void()> removePerks;                        // takes all perks from the squad
  std::function<std::string(const Player&)> activePetId;    // empty if the player has no active pet
  // The rest of a frenzy, in seconds, which is saved with the profile; none without a BerserkSystem.
  std::function<std::optional<double>()> frenzySeconds;
  std::function<void(double)> setFrenzySeconds;
};
FightLink& fightLink();
}  // namespace GameLogic
