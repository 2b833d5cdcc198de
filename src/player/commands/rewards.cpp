#include "player/commands/rewards.h"

#include <algorithm>

#include "data/characters/monsters.h"
#include "data/enums/chest_type.h"
#include "data/enums/perk_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "engine/loop/trace.h"
#include "engine/system/debug_text.h"
#include "engine/system/log.h"
#include "online/records/reward_parts.h"
#include "player/commands/ask.h"
#include "player/commands/execute.h"
#include "player/commands/pets.h"
#include "player/commands/resources.h"
#include "player/events/collection_events.h"
#include "player/fight_link.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"
#include "player/rewards/remote_reward.h"
#include "player/rewards/shop_drops.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::PotionType, data::ResourceType;

namespace {
// Returns the player's monster; adds it to the collection if necessary. Null if there is no such monster.
MonsterInstanceData* findOrAddMonster(const std::string& id) {
  Player& player = GameLogic::player();
  if (auto* monster = player.collection.GetOwnedMonsterById(id)) return monster;
  const auto* species = tableRow<data::MonsterDatabase>(id);
  if (!species) {
    logWarning("a reward grants the monster \"" + id + "\", which is not in MonsterDatabase");
    return nullptr;
  }
  return &player.collection.MonsterCollection.emplace_back(*species);
}
}  // namespace

namespace {
// Removes the reward and its copies from the unclaimed ones: the server may have sent it several times.
void removeUnclaimed(const Reward& taken) {
  Shop& shop = player().shop;
  std::erase_if(shop.UnclaimedRewards, [&](const Reward& waiting) {
    return &waiting == &taken || (!taken.Hash.empty() && waiting.Hash == taken.Hash);
  });
}

// Tells the server that a reward has been claimed. If the answer has new rewards, adds them to the unclaimed
// ones.
Routine<> reportClaim(std::string hash) {
  const auto told = sendInBackground(online::requests::ClaimReward{hash});
  co_await told;
  if (!told.IsSuccessful() || !Binder::GameState.Player) co_return;
  for (auto& reward : told.Data().Rewards)
    player().shop.UnclaimedRewards.push_back(OnlineSaveLoadHelper::RemoteRewardToLocalReward(reward));
}
}  // namespace

bool isPaidOutsideCurrentHunt(const Reward& reward) {
  return isAlwaysPaidToStory(reward.RewardSource) && player().IsInBossHunt();
}

void CmdConsumeReward(const Reward& taken, const std::string& trackingId) {
  const Reward reward = taken;
  trace("Reward", {{"what", debugText(reward)}});
  const std::string& reason = trackingId.empty() ? reward.RewardID : trackingId;
  removeUnclaimed(taken);
  if (!reward.Hash.empty()) {
    player().shop.ClaimedHashes.insert(reward.Hash);
    execute(reportClaim(reward.Hash));
  }
  for (auto& part : online::rewardParts()) {
    const double amount = reward.amount(part);
    if (amount <= 0 || (online::isPerCampaign(part) && isPaidOutsideCurrentHunt(reward))) continue;
    if (const auto* currency = std::get_if<ResourceType>(&part.kind))
      CmdGainResources(
          {.type = *currency, .amount = amount, .instant = true, .analyticsSourceOrSinkId = reason});
    else
      CmdGainPotions(std::get<PotionType>(part.kind), static_cast<int>(amount));
  }
  for (auto& pet : reward.Pets) {
    if (!pet.IsEvoMaterial()) CmdGainPet(pet.PetId);
  }
  for (auto& monster : reward.Monsters) {
    if (!monster.IsEvoMaterial())
      CmdGainMonster(monster.MonsterId);
    else if (findOrAddMonster(monster.MonsterId))
      CmdGainEvoMaterials(monster.MonsterId, monster.EvoMaterialID, monster.EvoMaterialCount);
  }
  playerEvents().RewardConsumed(reward);
}

std::vector<Reward> CmdGrantAndListRewards(const std::vector<online::RemoteRewardData>& rewards,
                                           const Ceremony& ceremony) {
  return CmdGrantAndListRewards(OnlineSaveLoadHelper::RemoteRewardsToLocalRewards(rewards), ceremony);
}
std::vector<Reward> CmdGrantAndListRewards(const std::vector<Reward>& rewards, const Ceremony& ceremony) {
  auto shown = ceremonyList(rewards, ceremony);
  for (auto& reward : rewards) CmdConsumeReward(reward);
  saveSoon();
  return shown;
}

void CmdConvertReward(Reward& drop, data::ChestType target) {
  using data::ChestType;
  if (target != ChestType::MysteryStandard || drop.ChestType != ChestType::MysterySpecialOffer) return;
  drop.clearContent();
  drop.ChestType = target;
  Reward coins;
  addShopEntryDrop(player(), coins, "CoinBundleXSmall");
  drop.addResourceDrop(ResourceType::Coin, coins.total(ResourceType::Coin));
}

void CmdGainMonster(const std::string& monsterId) {
  auto* monster = findOrAddMonster(monsterId);
  if (!monster || monster->IsSummoned()) return;  // a second Summon() would reset the monster's evolution
  monster->Summon();
  Player& player = GameLogic::player();
  player.wallet.MonsterEvoMaterials.try_emplace(monsterId);
  if (!player.squad.Loadout.HasAllSlotsFilled()) fightLink().addToSquad(monsterId);
  collectionEvents().MonsterSummoned(*monster);
}
}  // namespace GameLogic
