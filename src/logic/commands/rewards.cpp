#include "logic/commands/rewards.h"

#include <algorithm>

#include "data/characters/monsters.h"
#include "data/characters/pets.h"
#include "engine/system/log.h"
#include "logic/commands/resources.h"
#include "logic/commands/switch_character.h"
#include "logic/events/collection_events.h"
#include "logic/player/player.h"
#include "logic/rewards/remote_reward.h"
#include "logic/tables/database.h"
#include "online/game/online_service_manager.h"

namespace GameLogic {
using data::PotionType, data::ResourceType;

namespace {
// None, with a line in the log, if the tables have no such monster.
MonsterInstanceData* ownMonster(const std::string& id) {
  Player& player = GameLogic::player();
  if (auto* monster = player.collection.GetOwnedMonsterById(id)) return monster;
  const auto* species = tableRow<data::MonsterDatabase>(id);
  if (!species) {
    logWarning("a reward brings a monster '" + id + "' that is unknown");
    return nullptr;
  }
  return &player.collection.MonsterCollection.emplace_back(*species);
}

void gainPet(const std::string& id) {
  Collection& collection = player().collection;
  const auto* species = tableRow<data::PetDatabase>(id);
  if (!species || collection.GetOwnedPetById(id)) return;
  collection.PetCollection.emplace_back(*species);
  collectionEvents().PetGained(id);
}
}  // namespace

void CmdConsumeReward(const Reward& taken) {
  const Reward reward = taken;  // it may lie among the unclaimed ones
  if (!reward.Hash.empty()) {
    std::erase_if(player().shop.UnclaimedRewards,
                  [&](const Reward& waiting) { return waiting.Hash == reward.Hash; });
    if (Binder::OnlineServiceManager)
      Binder::OnlineServiceManager->server.Send(online::requests::ClaimReward{reward.Hash});
  }
  for (const auto type : {ResourceType::Coin, ResourceType::Diamond, ResourceType::PrestigeCurrency,
                          ResourceType::Perk, ResourceType::Xp}) {
    const double amount = reward.total(type);
    if (amount > 0) CmdGainResources({.type = type, .amount = amount, .instant = true});
  }
  for (const auto type : {PotionType::Revive, PotionType::Frenzy, PotionType::Xp, PotionType::Boss}) {
    if (reward.potions(type) > 0) CmdGainPotions(type, reward.potions(type));
  }
  for (auto& pet : reward.Pets) {
    if (!pet.IsEvoMaterial()) gainPet(pet.PetId);
  }
  for (auto& monster : reward.Monsters) {
    if (!monster.IsEvoMaterial())
      CmdGainMonster(monster.MonsterId);
    else if (ownMonster(monster.MonsterId))
      CmdGainEvoMaterials(monster.MonsterId, monster.EvoMaterialID, monster.EvoMaterialCount);
  }
  playerEvents().RewardConsumed(reward);
}

Routine<std::vector<Reward>> CmdClaimRewards(data::RewardSourceType source) {
  online::requests::ClaimRewards claim;
  for (auto& reward : player().shop.UnclaimedRewards) {
    if (reward.RewardSource == source) claim.Hashes.emplace_back(reward.Hash);
  }
  if (claim.Hashes.empty() || !Binder::OnlineServiceManager) co_return {};
  const auto answer = Binder::OnlineServiceManager->server.Send(claim);
  co_await answer;
  if (!answer.IsSuccessful()) co_return {};
  std::erase_if(player().shop.UnclaimedRewards, [&](const Reward& waiting) {
    return std::ranges::find(claim.Hashes, waiting.Hash) != claim.Hashes.end();
  });
  auto rewards = RemoteRewardsToLocalRewards(answer.Data().Rewards);
  for (auto& reward : rewards) reward.Hash.clear();  // the server knows
  co_return rewards;
}

online::PassiveProgress UnpaidEarnings() {
  const auto& servers = Binder::OnlineServiceManager;
  return servers ? RemotePassiveProgressToLocal(servers->LoginAnswer().OfflineEarnings)
                 : online::PassiveProgress();
}

void CmdClaimPassiveRewards() {
  const auto earned = UnpaidEarnings();
  if (earned.NumMinionKills < 1) return;
  Binder::OnlineServiceManager->TakeOfflineEarnings();
  Reward reward;
  reward.addResourceDrop(ResourceType::Coin, earned.PassiveCoinReward);
  CmdConsumeReward(reward);
  playerEvents().PassiveProgress({.minionKills = earned.NumMinionKills,
                                  .floorProgressions = earned.NumFloorCompletions,
                                  .bossKills = earned.NumBossKills});
}

void CmdGainMonster(const std::string& monsterId) {
  auto* monster = ownMonster(monsterId);
  if (!monster || monster->IsSummoned()) return;  // who has come far does not begin again
  monster->Summon();
  Player& player = GameLogic::player();
  player.wallet.MonsterEvoMaterials.try_emplace(monsterId);
  if (!player.squad.Loadout.HasAllSlotsFilled()) CmdSwapWithCollection({}, monsterId);
  collectionEvents().MonsterSummoned();
}
}  // namespace GameLogic
