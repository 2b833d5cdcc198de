#pragma once
#include <string>
#include <vector>

#include "data/enums/characters.h"
#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "player/characters/fighter.h"

namespace data {
struct SkillTreeNodeData;
}

namespace GameLogic {
class ItemInstance;
class MonsterInstanceData;
class PetInstanceData;
class Reward;
class RunestoneInstance;

// How a draw from the summoning machine was paid: gems for one summon, gems for several at once, or nothing.
ENUM(GachaType, OntimeGacha, MutiGacha, FreeOnetimeGacha)

// Events about what the player owns, and how it grows. Ids are those of the tables.
struct CollectionEvents {
  // ---- Monsters, their materials, and summons
  Event<Ref<MonsterInstanceData>> MonsterSummoned;
  Event<Ref<MonsterInstanceData>> MonsterLevelUp;
  // The monster has gone up one or more steps of evolution, and is still in the same tier. Developers'
  // commands also raise this event after other changes.
  Event<Ref<MonsterInstanceData>, const std::vector<Reward>&> MonsterEvoUp;
  // The monster is now in another tier of evolution.
  Event<Ref<MonsterInstanceData>, const std::vector<Reward>&> MonsterEvoTierUp;
  Event<Ref<MonsterInstanceData>, bool /*to a rarer one*/> MonsterCraft;
  Event<const std::string& /*monsterId*/, int /*tier*/, int /*amount*/> EvoMaterialsGained;
  Event<Ref<MonsterInstanceData>, const data::SkillTreeNodeData&> MonsterSkillUpgrade;
  Event<Ref<MonsterInstanceData>> MonsterSkillRespec;  // the monster gets its skill points back
  Event<const std::vector<Reward>&, GachaType, int /*draws since the last jackpot*/> MonsterGachaDrawn;
  // Raised when all prizes of a summon have been granted.
  Event<const std::vector<Reward>&, bool /*isJackpot*/> MonsterGachaRewarded;

  // ---- Pets and skins
  Event<const std::string& /*petId*/> PetGained, PetLevelUpped, PetInspected;
  Event<Ref<PetInstanceData>> PetSelected;  // the argument is empty if the player now has no active pet
  Event<const std::string& /*petId*/, const std::string& /*skinId*/> PetCharacterSkinSelected;
  Event<const std::string& /*skinId*/> CharacterSkinGained;

  // ---- Changes of the squad, its stats and its perks
  Event<> SquadChanged;  // a monster has joined the squad, in a free slot or in place of another
  Event<data::BaseStat, int /*ranks*/, bool /*free*/> SquadStatUpped;
  Event<const std::string& /*perkId*/, bool /*for the first time*/> PerkUpgraded;
  Event<Fighter> CharacterRankUpped, CharacterUnlocked;

  // ---- Items and runestones
  ListEvent<Fighter, Ref<ItemInstance>, Ref<ItemInstance> /*replaced*/> ItemEquipped;
  Event<Ref<ItemInstance>> ItemGained, ItemInspected;
  Event<Ref<ItemInstance>, double /*diamonds*/> ItemPerksRerolled;
  Event<Fighter, Ref<ItemInstance>> ItemEvolved;
  Event<Ref<RunestoneInstance>> RunestoneGained, RunestoneUnlocked, RunestoneRankUpped, RunestoneLevelUpped,
      RunestoneSelected, RunestoneInspected;
};
CollectionEvents& collectionEvents();
}  // namespace GameLogic
