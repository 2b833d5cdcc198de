#pragma once
#include <deque>
#include <list>
#include <map>
#include <string>
#include <vector>

#include "online/records/profile.h"
#include "player/characters/character_skins.h"
#include "player/characters/monster_instance_data.h"
#include "player/characters/pet_instance_data.h"
#include "player/items/item_instance.h"
#include "player/items/runestones.h"

namespace GameLogic {
// One level of a boost that the player owns. The values of all levels that he owns are added up.
struct PrestigeBuff {
  int Level = 0;
  float Value = 0;
};

// What the player has collected. All of it stays after a prestige.
struct Collection {
  std::deque<MonsterInstanceData> MonsterCollection;
  // Monsters that this version of the game does not know. Saves send them back to the server unchanged.
  std::vector<online::RemoteMonster> UnknownMonsters;
  std::deque<PetInstanceData> PetCollection;
  GameLogic::CharacterSkins CharacterSkins;
  std::list<ItemInstance> Items;  // all items of the player, also those that the squad wears
  GameLogic::Runestones Runestones;
  std::map<std::string, int, std::less<>> ItemShards, Materials;
  // For each boost, by its id: the levels that the player owns.
  std::map<std::string, std::vector<PrestigeBuff>, std::less<>> PrestigeBuffs;

  // Returns the player's monster with this id, or null. The monster's IsSummoned() is false while he only has
  // parts for it.
  MonsterInstanceData* GetOwnedMonsterById(std::string_view id);
  const MonsterInstanceData* GetOwnedMonsterById(std::string_view id) const;
  PetInstanceData* getOwnedPetById(std::string_view id);
};
}  // namespace GameLogic
