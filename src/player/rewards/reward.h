#pragma once
#include <optional>
#include <string>
#include <vector>

#include "data/enums/growing.h"
#include "data/enums/rewards.h"
#include "data/tables/ids.h"
#include "engine/fields/per_member.h"
#include "engine/scene/ref.h"
#include "player/items/item_instance.h"

namespace data {
struct RewardsData;
}  // namespace data

namespace App::ConfigUi {
enum class CeremonyEntries;
}
namespace online {
struct RewardPart;
}

namespace GameLogic {
class Player;

// A monster, or materials for it.
struct MonsterReward {
  std::string MonsterId;
  data::EvoMaterialType EvoMaterialID{};
  int EvoMaterialCount = 0;

  bool IsEvoMaterial() const { return EvoMaterialID != data::EvoMaterialType::None && EvoMaterialCount > 0; }
};
struct PetReward {
  std::string PetId;
  data::EvoMaterialType EvoMaterialID{};
  int Amount = 0;

  bool IsEvoMaterial() const { return EvoMaterialID != data::EvoMaterialType::None && Amount > 0; }
};

// What the player gains, for example from a chest. Creating a Reward changes nothing: a command gives it to
// the player.
class Reward : public Referable {
 public:
  data::ChestType ChestType{};    // what brings the reward, such as a kind of chest or a mission
  data::RewardType RewardType{};  // decides how the reward is shown to the player
  // Where the reward comes from. During a hunt, this decides whether its coins belong to the hunt or to the
  // story.
  data::RewardSourceType RewardSource{};
  // The id of the row in RewardsDatabase. A gift from the support team has its reason here.
  FreeText RewardID;
  // Id of a pack of gems in the shop. The gems of this reward look and sound like that pack.
  FreeText PremiumPackId;
  // The id by which the reward is claimed from the server. Empty: it does not have to be claimed there.
  std::string Hash;

  FreeText Description;  // despite this member's name, only the name of what the player gets, in capitals
  std::optional<App::ConfigUi::CeremonyEntries>
      CeremonyEntry;           // the occasion on which the reward is shown, such as BOSS_VICTORY
  int PlayerLevelUpCount = 0;  // how many rewards for new ranks were joined in this one; nothing reads it
  // How many rewards for evolving a monster have been joined in this one. Only tests read this yet.
  int EnhancementCount = 0;
  std::string EnhancementTargetMonsterId;  // the monster whose evolution has brought this reward
  // The player's progress towards a new monster after this reward, counted in common materials.
  int AutocraftedMaterialsTotalEarned = 0;

  std::vector<MonsterReward> Monsters;
  std::vector<PetReward> Pets;
  int CommonBuffCount = 0, EpicBuffCount = 0;  // number of hunt buffs of each rarity
  std::vector<ItemInstance> ItemDrops;
  std::vector<std::string> RunestoneDrops, CharacterSkinIds;  // ids of the runestones and skins
  // The ids of the shop entries whose content is in this reward.
  std::vector<std::string> ShopEntryDrops;
  data::BoostType Boost{};

  Reward() = default;
  explicit Reward(data::RewardType type) : RewardType(type) {}
  Reward(data::ChestType chest, data::RewardType type) : ChestType(chest), RewardType(type) {}
  // Takes the content from a row of RewardsDatabase, with materials for the monster `monsterId` and the pet
  // `petId`.
  explicit Reward(const data::RewardsData&, const std::string& monsterId = {}, data::RewardSourceType = {},
                  const std::string& petId = {});

  // add() adds an amount of any currency or potion to the reward. amount() returns how much of it the reward
  // has.
  void add(const online::RewardPart&, double amount);
  double amount(const online::RewardPart&) const;

  // Adds an amount of a currency as a drop of its own. The screen that shows rewards shows each drop
  // separately.
  void addResourceDrop(data::ResourceType, double amount);
  const std::vector<double>& drops(data::ResourceType type) const { return m_drops[type]; }
  double total(data::ResourceType) const;

  void addPotionDrop(data::PotionType type, int amount) { potions(type) += amount; }
  int& potions(data::PotionType type) { return m_potions[type]; }
  int potions(data::PotionType type) const { return m_potions[type]; }

  void addMonsterEvoMaterialDrop(const std::string& monsterId, data::EvoMaterialType, int count);
  void addPetEvoMaterialDrop(const std::string& petId, data::EvoMaterialType, int count);
  // Replaces all drops of this currency.
  void setResourceDrops(data::ResourceType, std::vector<double>);
  // Adds the coins that this many defenders drop in this district. Set `RewardSource` first: it selects the
  // coin bonus.
  void AddSquadStatsEnemyCountToCoins(int enemies, int district);

  bool isEmpty() const;  // whether the reward has nothing that clearContent() would remove
  // Returns the number of different currencies and potions, plus the lengths of `Monsters` and `Pets`.
  int getNumberOfItems() const;
  // Returns the sum of all currencies, experience, potions and monster materials, plus the length of `Pets`.
  int GetItemAmount() const;
  int GetMonsterMaterialAmount() const;
  int getTotalPetAmount(std::string_view petId) const;
  // Returns the id of the first monster that the reward summons; empty if it summons none.
  std::string GetFirstMonsterSummonId() const;
  bool HasMonsterSummon() const { return !GetFirstMonsterSummonId().empty(); }
  // Removes the content, except experience, energy and monsters.
  void clearContent();
  // Adds the currencies, potions, monsters and pets of `added` to this reward.
  void MigrateValues(const Reward& added);

  // The trace, a list of what happens in the game, shows only these members of a reward.
  FIELDS(RewardID, ChestType, RewardType, Description)

 private:
  PerMember<data::ResourceType, std::vector<double>> m_drops;
  PerMember<data::PotionType, int> m_potions;
};

// Returns the reward `id` of RewardsDatabase; an empty one if there is none. `monsterId` is only needed for
// materials whose monster the table does not name.
Reward GenerateReward(std::string_view id, const std::string& monsterId = {}, data::RewardSourceType = {});
}  // namespace GameLogic
