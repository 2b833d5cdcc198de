#pragma once
#include <array>
#include <string>
#include <vector>

#include "data/economy/squad_stats.h"
#include "engine/fields/fields.h"
#include "engine/scene/ref.h"
#include "player/characters/fighter.h"
#include "player/items/item_instance.h"

namespace GameLogic {

// The ids of the monsters in the squad, in their order. The monster that fights at the moment is one of them.
struct SquadLoadout {
  std::vector<std::string> MonsterIds;

  bool HasAllSlotsFilled() const { return MonsterIds.size() >= data::squadSize; }
  bool IsSolo() const { return MonsterIds.size() == 1; }
  bool contains(std::string_view monsterId) const;
};

// The levels of the squad stats: attack, skills and health of all monsters. A prestige resets them.
class SquadStats {
 public:
  // Returns the level of this squad stat, counted from 0; screens show 1 more.
  int GetStatLevel(data::BaseStat) const;
  // Sets the squad's level in attack, skills or health. Ignores other stats.
  void SetStatLevel(data::BaseStat, int level);
  double CostToLevelUp(data::BaseStat, int targetLevel) const;
  // Returns the factor by which this stat is raised at its present level; 1 if it is no squad stat.
  double GetBuffForStat(data::BaseStat) const;
  // Returns the squad stat with the lowest level; the first one if several are equal.
  data::BaseStat GetLowestSquadStat() const;

 private:
  std::array<int, std::tuple_size_v<decltype(data::squadStats)>> m_levels{};
};

// A perk that the squad has. The player loses it with the next prestige at the latest.
struct SquadPerk {
  FreeText Id;
  int Level = 1;
  FIELDS(Id, Level)
};

struct Squad {
  SquadLoadout Loadout;
  SquadStats Stats;
  std::vector<SquadPerk> Perks;
  // The squad's monsters as characters in the fight, in the order of Loadout.
  std::vector<Fighter> CharacterInstances;
  Fighter ActivePet;
  size_t ActiveCharacterIndex = 0, NextCharacterIndex = 0;
  std::array<Ref<ItemInstance>, 3> Items;  // the weapon, armour and cloak that all monsters wear

  // The rank of the player's best item when the district began. The number of coins in some rewards depends
  // on it.
  int BestItemRank = 0;

  bool BerserkActive = false;  // whether a frenzy is running

  Fighter ActiveCharacter() const;
};
}  // namespace GameLogic
