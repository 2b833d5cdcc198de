#include "player/commands/resources.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "data/enums/resource_type.h"
#include "engine/loop/trace.h"
#include "engine/screens/controls.h"
#include "player/binder.h"
#include "player/commands/ask.h"
#include "player/events/collection_events.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/energy.h"
#include "player/profile/online_save_load_helper.h"
#include "player/rewards/price.h"
#include "player/time/server_time.h"

namespace GameLogic {
using data::EvoMaterialType, data::PotionType, data::ResourceType;

namespace {
int nonNegativeSum(int amount, int by) {
  return static_cast<int>(std::clamp<int64_t>(int64_t{amount} + by, 0, std::numeric_limits<int>::max()));
}
}  // namespace

void CmdGainResources(ResourceGain gain) {
  Wallet& wallet = player().wallet;
  gain.amount = std::floor(gain.amount);
  if (gain.amount < 0 && isPrecious(gain.type))
    checkClickedButtonSpends("spends " + std::string(nameOf(gain.type)));
  wallet.setResourceAmount(gain.type, std::max(0.0, wallet.getResourceAmount(gain.type) + gain.amount));
  trace("Gain",
        {{"what", nameOf(gain.type)}, {"amount", gain.amount}, {"now", wallet.getResourceAmount(gain.type)}});
  playerEvents().ResourcesGained(gain);
}
void CmdGainResources(ResourceType type, double amount) {
  CmdGainResources({.type = type, .amount = amount});
}

void CmdGainPotions(PotionType type, int amount, bool updateServer) {
  if (amount < 0 && isPrecious(type)) checkClickedButtonSpends("takes a potion");
  Wallet& wallet = player().wallet;
  wallet.setPotionAmount(type, nonNegativeSum(wallet.getPotionAmount(type), amount));
  trace("Gain", {{"what", std::string(nameOf(type)) + "Potion"},
                 {"amount", amount},
                 {"now", wallet.getPotionAmount(type)}});
  if (updateServer && amount < 0)
    sendInBackground(online::requests::ClaimPotion{
        .PotionType = OnlineSaveLoadHelper::LocalPotionTypeToRemotePotionType(type), .Amount = -amount});
  playerEvents().PotionsGained(type, amount);
}

void CmdGainMaterials(const std::string& materialId, int amount) {
  constexpr int PLAYER_ITEM_COUNT_CAP = 999'999;
  int& count = player().collection.Materials[materialId];
  count = std::min(nonNegativeSum(count, amount), PLAYER_ITEM_COUNT_CAP);
}
void CmdGainShards(const std::string& itemId, int amount) {
  int& count = player().collection.ItemShards[itemId];
  count = nonNegativeSum(count, amount);
}

void CmdResetDailyDiamondDrops() {
  constexpr int64_t day = 86'400;
  player().wallet.DailyDiamondDropCount = 0;
  player().wallet.LastDailyDiamondDropCountResetTimestamp = serverTime() / day * day;
}

void CmdGainEvoMaterials(const std::string& monsterId, EvoMaterialType tier, int amount) {
  if (tier == EvoMaterialType::None) return;
  Player& player = GameLogic::player();
  auto& materials = player.wallet.MonsterEvoMaterials[monsterId];
  materials[tier] = nonNegativeSum(materials[tier], amount);
  if (tier > EvoMaterialType::Common && !MonsterUtils::IsMonsterSummoned(player, monsterId)) {
    materials = data::breakDownForSummoning(*Binder::Databases, materials);
  }
  trace(
      "Gain",
      {{"what", monsterId + " " + std::string(nameOf(tier))}, {"amount", amount}, {"now", materials[tier]}});
  collectionEvents().EvoMaterialsGained(monsterId, static_cast<int>(tier), amount);
}

void CmdCollectRenewableResources() {
  int64_t& credited = player().wallet.EnergyTimestamp;
  if (credited <= 0) credited = serverTime();  // no time is stored yet: energy begins to grow back now
  const int64_t grown = std::max<int64_t>(0, serverTime() - credited) / secondsPerEnergy;
  if (grown > 0) CmdGainResources(ResourceType::Energy, static_cast<double>(grown));
  credited += grown * secondsPerEnergy;
}
}  // namespace GameLogic
