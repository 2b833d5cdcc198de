#pragma once
#include <deque>
#include <list>
#include <map>
#include <string>
#include <vector>

#include "logic/characters/character_skins.h"
#include "logic/items/item_instance.h"
#include "logic/items/runestones.h"
#include "logic/player/monster_instance_data.h"
#include "logic/player/pet_instance_data.h"
#include "online/records/profile.h"

namespace GameLogic {
// A level of a prestige buff that the player has bought. The values of all its levels are added up.
struct PrestigeBuff {
  int Level = 0;
  float Value = 0;
};

// What the player has collected. All of it stays after a prestige.
struct Collection {
  std::deque<MonsterInstanceData> MonsterCollection;
  // Monsters that the tables of this version lack: the next save sends them back unchanged.
  std::vector<online::RemoteMonster> UnknownMonsters;
  std::deque<PetInstanceData> PetCollection;
  GameLogic::CharacterSkins CharacterSkins;
  std::list<ItemInstance> Items;  // also those that the squad wears
  GameLogic::Runestones Runestones;
  std::map<std::string, int, std::less<>> ItemShards, Materials;
  std::map<std::string, std::vector<PrestigeBuff>, std::less<>> PrestigeBuffs;  // by the buff's id

  MonsterInstanceData* GetOwnedMonsterById(std::string_view id);  // null if the player does not own it
  const MonsterInstanceData* GetOwnedMonsterById(std::string_view id) const;
  PetInstanceData* getOwnedPetById(std::string_view id);
};
}  // namespace GameLogic
