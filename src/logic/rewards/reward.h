#pragma once
#include <optional>
#include <string>
#include <vector>

#include "data/enums/growing.h"
#include "data/enums/rewards.h"
#include "data/tables/ids.h"
#include "engine/fields/per_member.h"
#include "engine/scene/ref.h"
#include "logic/items/item_instance.h"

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

// Everything that the player gains at once. It changes nothing until a command gives it to him.
class Reward : public Referable {
 public:
  data::ChestType ChestType{};    // the chest in which it comes
  data::RewardType RewardType{};  // how it is shown
  data::RewardSourceType RewardSource{};
  FreeText RewardID;       // id of its row in RewardsDatabase, or an id from the server
  FreeText PremiumPackId;  // the pack with which its gems were bought
  // The name by which this reward is claimed from the server. Empty: it does not have to be claimed.
  std::string Hash;

  // ---- What the ceremony shows
  FreeText Description;                                         // name of the content, in capitals
  std::optional<App::ConfigUi::CeremonyEntries> CeremonyEntry;  // heading of the ceremony
  // How many rewards for ranks, and how many for evolution, have been joined to form this one.
  int PlayerLevelUpCount = 0, EnhancementCount = 0;
  std::string EnhancementTargetMonsterId;  // the monster that has evolved
  // How many common materials the player will have if these materials are converted into common ones.
  int AutocraftedMaterialsTotalEarned = 0;

  std::vector<MonsterReward> Monsters;
  std::vector<PetReward> Pets;
  int CommonBuffCount = 0, EpicBuffCount = 0;  // buffs for a boss hunt
  std::vector<ItemInstance> ItemDrops;
  std::vector<std::string> RunestoneDrops, CharacterSkinIds;  // by their ids
  std::vector<std::string> ShopEntryDrops;  // ids of the shop entries from which it was filled
  data::BoostType Boost{};

  Reward() = default;
  explicit Reward(data::RewardType type) : RewardType(type) {}
  Reward(data::ChestType chest, data::RewardType type) : ChestType(chest), RewardType(type) {}
  // Takes the content from a row of the table. Its materials also go to `monsterId` and `petId`, if these are
  // given. The source decides whether coins are worth those of the story's district or the hunt's.
  explicit Reward(const data::RewardsData&, const std::string& monsterId = {}, data::RewardSourceType = {},
                  const std::string& petId = {});

  // These two functions take any currency or potion.
  void add(const online::RewardPart&, double amount);
  double amount(const online::RewardPart&) const;

  // A currency can come in several drops. Each of them flies to the counter by itself.
  void addResourceDrop(data::ResourceType, double amount);
  const std::vector<double>& drops(data::ResourceType type) const { return m_drops[type]; }
  double total(data::ResourceType) const;

  void addPotionDrop(data::PotionType type, int amount) { potions(type) += amount; }
  int& potions(data::PotionType type) { return m_potions[type]; }
  int potions(data::PotionType type) const { return m_potions[type]; }

  void addMonsterEvoMaterialDrop(const std::string& monsterId, data::EvoMaterialType, int count);
  void addPetEvoMaterialDrop(const std::string& petId, data::EvoMaterialType, int count);
  void setResourceDrops(data::ResourceType, std::vector<double>);  // replaces the drops of this currency
  // Adds the coins that so many defenders drop in this district. The reward's source decides whether the coin
  // bonus of the story counts, or that of the hunt.
  void AddSquadStatsEnemyCountToCoins(int enemies, int district);

  bool isEmpty() const;
  int getNumberOfItems() const;  // number of different gains
  int GetItemAmount() const;     // sum of the amounts of all gains
  int GetMonsterMaterialAmount() const;
  int getTotalPetAmount(std::string_view petId) const;
  std::string GetFirstMonsterSummonId() const;  // empty if it brings no monster, or only materials
  bool HasMonsterSummon() const { return !GetFirstMonsterSummonId().empty(); }
  void clearContent();  // keeps only type, source, id, hash and description
  // Adds the content of the other reward. Each currency is added to the first drop.
  void MigrateValues(const Reward& from);

  FIELDS(RewardID, ChestType, RewardType, Description)  // describes the reward, but not its content

 private:
  PerMember<data::ResourceType, std::vector<double>> m_drops;
  PerMember<data::PotionType, int> m_potions;
};

// Returns the content of a row of RewardsDatabase, with its materials also for this monster. Returns an empty
// reward if there is no such row.
Reward rewardFromTable(std::string_view id, const std::string& monsterId = {}, data::RewardSourceType = {});
}  // namespace GameLogic
