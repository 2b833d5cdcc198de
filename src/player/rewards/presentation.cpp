#include "player/rewards/presentation.h"

#include <algorithm>

#include "data/config/ui.h"
#include "data/enums/chest_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/formats/utf8.h"
#include "online/records/reward_parts.h"
#include "player/game_state.h"
#include "player/monsters/monster_utils.h"

namespace GameLogic {
using App::ConfigUi::CeremonyEntries;
using data::ChestType, data::EvoMaterialType, data::L, data::PotionType, data::ResourceType, data::RewardType;

namespace {
bool isBuff(ChestType chest) { return chest == ChestType::MilestoneBuff || chest == ChestType::EventBuff; }

auto findByChest(std::vector<Reward>& rewards, ChestType chest) {
  return std::ranges::find(rewards, chest, &Reward::ChestType);
}

void moveExperienceTo(Reward& rank, Reward& from) {
  if (&rank == &from) return;
  Reward experience;
  experience.setResourceDrops(ResourceType::Xp, from.drops(ResourceType::Xp));
  rank.MigrateValues(experience);
  from.setResourceDrops(ResourceType::Xp, {});
}

// If the player cannot summon the monster of these materials yet, marks them as progress towards the summon.
// For the summon, the game breaks rarer materials down into common ones. Stores in the reward how many common
// ones he will then have.
void markAsAutoCraftedIfNeeded(Reward& materials) {
  const auto& [monster, tier, count] = materials.Monsters.front();
  const int common = player().wallet.GetMonsterEvoMaterials(monster, EvoMaterialType::Common);
  if (!materials.Monsters.front().IsEvoMaterial() || MonsterUtils::IsMonsterSummoned(player(), monster) ||
      common >= MonsterUtils::GetSummoningCost())
    return;
  materials.RewardType = RewardType::AutoCraftedMaterial;
  materials.AutocraftedMaterialsTotalEarned =
      common + MonsterUtils::CalculateMaterialRewardBreakDown(player(), materials);
}

std::string nameOfParts(EvoMaterialType tier, const std::string& owner) {
  return L("DNA_RARITY_" + upperCase(nameOf(tier))) + " " + owner + " " + L("ITEM_EVO_MATERIAL");
}
}  // namespace

std::vector<Reward> CombineChestTypes(std::vector<Reward> rewards, const std::vector<ChestType>& combined) {
  std::vector<Reward> result, together;
  for (auto& reward : rewards) {
    const ChestType chest = reward.ChestType;
    if (isBuff(chest) || (!combined.empty() && !std::ranges::count(combined, chest))) {
      result.push_back(std::move(reward));
      continue;
    }
    auto same = findByChest(together, chest);
    if (same == together.end())
      same = together.insert(same, std::move(reward));
    else
      same->MigrateValues(reward);
    same->EnhancementCount += chest == ChestType::Enhancement || chest == ChestType::Evolution;
    same->PlayerLevelUpCount += chest == ChestType::PlayerLevel;
  }

  const auto steps = findByChest(together, ChestType::Enhancement),
             tier = findByChest(together, ChestType::Evolution);
  if (steps != together.end() && tier != together.end()) {
    tier->MigrateValues(*steps);
    tier->EnhancementCount += steps->EnhancementCount;
    together.erase(steps);
  }
  if (const auto rank = findByChest(together, ChestType::PlayerLevel); rank != together.end()) {
    for (auto& reward : result) moveExperienceTo(*rank, reward);
    for (auto& reward : together) moveExperienceTo(*rank, reward);
  }
  std::ranges::move(together, std::back_inserter(result));
  return result;
}

std::vector<Reward> Split(const Reward& reward, ChestType chest) {
  std::vector<Reward> pieces;
  if (isBuff(chest)) {
    pieces.push_back(reward);
    pieces.front().RewardType = RewardType::MilestoneBuffReward;
    return pieces;
  }
  const auto piece = [&]() -> Reward& { return pieces.emplace_back(chest, reward.RewardType); };
  const auto experience = [&](std::vector<double> drops) {
    if (drops.empty()) return;
    Reward& gained = piece();
    gained.RewardType = RewardType::Experience;
    gained.setResourceDrops(ResourceType::Xp, std::move(drops));
  };

  const bool isRank = chest == ChestType::PlayerLevel;
  // The experience for a new rank comes first, because it fills the experience bar before the other rewards
  // are shown.
  if (isRank) experience(reward.drops(ResourceType::Xp));
  const auto currency = [&](ResourceType type) {
    for (const double drop : reward.drops(type)) piece().addResourceDrop(type, drop);
  };
  const auto potions = [&](PotionType type) {
    if (reward.potions(type) > 0) piece().addPotionDrop(type, reward.potions(type));
  };
  currency(ResourceType::Coin);
  currency(ResourceType::Diamond);
  currency(ResourceType::PrestigeCurrency);
  potions(PotionType::Revive);
  potions(PotionType::Frenzy);
  if (reward.CommonBuffCount > 0) piece().CommonBuffCount = reward.CommonBuffCount;
  if (reward.EpicBuffCount > 0) piece().EpicBuffCount = reward.EpicBuffCount;
  currency(ResourceType::Dust);
  potions(PotionType::Xp);
  for (auto& pet : reward.Pets) piece().Pets.push_back(pet);
  currency(ResourceType::Perk);
  for (auto& monster : reward.Monsters) {
    piece().Monsters.push_back(monster);
    markAsAutoCraftedIfNeeded(pieces.back());
  }
  if (!isRank) {
    for (const double drop : reward.drops(ResourceType::Xp)) experience({drop});
  }

  for (auto& one : pieces) {
    one.RewardID = reward.RewardID;
    one.RewardSource = reward.RewardSource;
    one.PremiumPackId = reward.PremiumPackId;
    one.Description = PopulateDescription(one);
    one.CeremonyEntry = App::ConfigUi::GetCeremonyEntryForReward(one.RewardType);
  }
  return pieces;
}

std::string PopulateDescription(const Reward& reward) {
  const online::RewardPart* shown = nullptr;
  for (auto& part : online::rewardParts()) {
    if (reward.amount(part) > 0 && !part.name.empty() && (!shown || part.namePriority < shown->namePriority))
      shown = &part;
  }
  std::string text;
  if (shown) {
    text = L(shown->name);
  } else if (!reward.Monsters.empty()) {
    const MonsterReward& monster = reward.Monsters.front();
    text = L(upperCase("monster_" + monster.MonsterId + "_name"));
    if (monster.IsEvoMaterial()) text = nameOfParts(monster.EvoMaterialID, text);
  } else if (!reward.Pets.empty()) {
    const PetReward& pet = reward.Pets.front();
    text = L(upperCase("pet_" + pet.PetId + "_name"));
    if (pet.IsEvoMaterial()) text = nameOfParts(pet.EvoMaterialID, text);
  } else {
    const bool isBuff = reward.CommonBuffCount + reward.EpicBuffCount > 0;
    text = isBuff ? L("ITEM_EVENT_BUFFS") : "[UNKNOWN REWARD DESCRIPTION]";
  }
  return upperCase(text);
}

std::vector<Reward> ceremonyList(std::vector<Reward> rewards, const Ceremony& ceremony) {
  std::vector<Reward> list;
  for (auto& reward : CombineChestTypes(std::move(rewards), ceremony.combined)) {
    for (auto& piece : Split(reward, reward.ChestType)) {
      const bool isRank = piece.ChestType == ChestType::PlayerLevel;
      piece.CeremonyEntry = isRank ? CeremonyEntries::PLAYER_LEVEL_UP : ceremony.words;
      list.push_back(std::move(piece));
    }
  }
  return list;
}
}  // namespace GameLogic
