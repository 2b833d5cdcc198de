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

// A monster, or so many materials for it.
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

// A bag with everything that is gained at once. It changes nobody until the player takes it.
class Reward : public Referable {
 public:
  data::ChestType ChestType{};    // what it comes in
  data::RewardType RewardType{};  // how it is shown
  data::RewardSourceType RewardSource{};
  FreeText RewardID;       // of the table, or the server's
  FreeText PremiumPackId;  // in which its gems were bought
  std::string Hash;        // the server wants to hear it when this reward is taken; empty: it does not

  // ---- how it is shown
  FreeText Description;                                         // in capitals
  std::optional<App::ConfigUi::CeremonyEntries> CeremonyEntry;  // what is written above it
  int PlayerLevelUpCount = 0, EnhancementCount = 0;  // rewards of ranks and of evolution that are merged here
  std::string EnhancementTargetMonsterId;            // who has evolved
  int AutocraftedMaterialsTotalEarned = 0;           // common ones, if its materials were broken down

  std::vector<MonsterReward> Monsters;
  std::vector<PetReward> Pets;
  int CommonBuffCount = 0, EpicBuffCount = 0;  // of a boss hunt
  std::vector<ItemInstance> ItemDrops;
  std::vector<std::string> RunestoneDrops, CharacterSkinIds;  // by id
  std::vector<std::string> ShopEntryDrops;  // what of the shop's catalogue it was filled with
  data::BoostType Boost{};

  Reward() = default;
  explicit Reward(data::RewardType type) : RewardType(type) {}
  Reward(data::ChestType chest, data::RewardType type) : ChestType(chest), RewardType(type) {}
  // Materials of the row also go to this monster and this pet, where they are named. Where it comes from
  // says whose districts its coins are worth.
  explicit Reward(const data::RewardsData&, const std::string& monsterId = {}, data::RewardSourceType = {},
                  const std::string& petId = {});

  // Any currency or potion.
  void add(const online::RewardPart&, double amount);
  double amount(const online::RewardPart&) const;

  // Currencies come in drops: each flies to its counter alone.
  void addResourceDrop(data::ResourceType, double amount);
  const std::vector<double>& drops(data::ResourceType type) const { return m_drops[type]; }
  double total(data::ResourceType) const;

  void addPotionDrop(data::PotionType type, int amount) { potions(type) += amount; }
  int& potions(data::PotionType type) { return m_potions[type]; }
  int potions(data::PotionType type) const { return m_potions[type]; }

  void addMonsterEvoMaterialDrop(const std::string& monsterId, data::EvoMaterialType, int count);
  void addPetEvoMaterialDrop(const std::string& petId, data::EvoMaterialType, int count);
  void setResourceDrops(data::ResourceType, std::vector<double>);  // in place of those it has
  // Coins, as many as so many defenders of a district drop. The reward's source says whether the city pays.
  void AddSquadStatsEnemyCountToCoins(int enemies, int district);

  bool isEmpty() const;
  int getNumberOfItems() const;  // what is shown one by one
  int GetItemAmount() const;     // all counts together
  int GetMonsterMaterialAmount() const;
  int getTotalPetAmount(std::string_view petId) const;
  std::string GetFirstMonsterSummonId() const;  // empty if it brings no whole monster
  bool HasMonsterSummon() const { return !GetFirstMonsterSummonId().empty(); }
  void clearContent();                     // what it is and where it comes from stay
  void MigrateValues(const Reward& from);  // takes in its content; currencies join the first drop

  FIELDS(RewardID, ChestType, RewardType, Description)  // what it is, in words

 private:
  PerMember<data::ResourceType, std::vector<double>> m_drops;
  PerMember<data::PotionType, int> m_potions;
};

// What a row of the table brings, for that monster. An unknown one brings nothing.
Reward rewardNamed(std::string_view id, const std::string& monsterId = {}, data::RewardSourceType = {});
}  // namespace GameLogic
