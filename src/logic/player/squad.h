#pragma once
#include <array>
#include <string>
#include <vector>

#include "data/economy/squad_stats.h"
#include "engine/fields/fields.h"
#include "engine/scene/ref.h"
#include "logic/characters/fighter.h"
#include "logic/items/item_instance.h"

namespace GameLogic {

// Which monsters go along, by their ids. The first ones enter the city first.
struct SquadLoadout {
  std::vector<std::string> MonsterIds;

  bool HasAllSlotsFilled() const { return MonsterIds.size() >= data::squadSize; }
  bool IsSolo() const { return MonsterIds.size() == 1; }
  bool contains(std::string_view monsterId) const;
};

// What the player raises for all monsters at once with coins, until the next prestige.
class SquadStats {
 public:
  int GetStatLevel(data::BaseStat) const;        // 0 for what is no squad stat
  void SetStatLevel(data::BaseStat, int level);  // nothing for what is none
  double CostToLevelUp(data::BaseStat, int targetLevel) const;
  double GetBuffForStat(data::BaseStat) const;  // a factor
  data::BaseStat GetLowestSquadStat() const;    // of equal ones the first

 private:
  std::array<int, std::tuple_size_v<decltype(data::squadStats)>> m_levels{};
};

// A perk that was bought for the squad, until the next prestige.
struct SquadPerk {
  FreeText Id;
  int Level = 1;
  FIELDS(Id, Level)
};

struct Squad {
  SquadLoadout Loadout;
  SquadStats Stats;
  std::vector<SquadPerk> Perks;
  std::vector<Fighter> CharacterInstances;  // who fights: one for each id of the loadout
  Fighter ActivePet;
  size_t ActiveCharacterIndex = 0, NextCharacterIndex = 0;
  std::array<Ref<ItemInstance>, 3> Items;  // a weapon, an armour and a cloak: all wear the same

  int BestItemRank = 0;  // of all that the player owned when the district began

  bool BerserkActive = false;  // frenzy

  Fighter ActiveCharacter() const;
};
}  // namespace GameLogic
