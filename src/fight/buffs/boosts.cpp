#include "fight/buffs/boosts.h"

#include "data/balance/shops.h"
#include "data/config/perks.h"
#include "data/enums/perk_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/shop_entry_type.h"
#include "fight/buffs/buff_system.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/dungeon_boost.h"
#include "fight/dungeon/queries.h"
#include "fight/events/combat_events.h"
#include "player/binder.h"
#include "player/commands/resources.h"
#include "player/events/player_events.h"
#include "player/profile/player.h"
#include "player/rewards/shop_drops.h"
#include "player/time/server_time.h"

namespace GameLogic {
using data::BoostType, data::PerkType;

void CmdActivateBoost(BoostType type, const std::string& analyticsSourceId) {
  player().wallet.BoostStartTimestamps[type] = serverTime();
  playerEvents().BoostActivated(type, analyticsSourceId);
}

void CmdStopBoost(BoostType type) {
  if (player().wallet.BoostStartTimestamps.erase(type) > 0) playerEvents().BoostStopped(type);
}

namespace {
void startBoxBuffsOnTargets(const DungeonBoost& box, CharacterInstance& monster) {
  constexpr float stunned = 2, forLong = 1000;
  const PerkType type = box.Properties.BuffPerkType;
  const auto& does = App::ConfigPerks::SHARED_DATA(type);
  PerkInstance perk{type, App::ConfigPerks::GetBestModifier(type)};
  if (type == PerkType::DungeonBoostPoison)
    perk.Modifier *= float(monster.GetStat(data::BaseStat::SkillDamage));
  BuffEffect effect = buffOf(perk, monster);
  effect.Source = &box;
  if (type == PerkType::DungeonBoostEnrageEnemies) effect.DurationSeconds = forLong;
  if (type == PerkType::DungeonBoostStun) effect = {.Stuns = true, .DurationSeconds = stunned};

  for (auto& character : allCharacters()) {
    if (!character || character->IsDead || character->IsSupport) continue;
    if (character->isFriendlyTowards(monster) != does.TargetsEnemies) {
      Binder::BuffSystem->startBuff(*character, effect);
    }
  }
}

// If the box contains coins or tokens, gives them to the player. Does nothing in a super frenzy.
void grantBoxCurrency(const DungeonBoost& box) {
  const auto* entry = App::ConfigShops::GetShopEntry(box.Properties.ShopEntryId);
  const bool isCurrency = entry && (entry->Type == data::ShopEntryType::CoinBundle ||
                                    entry->Type == data::ShopEntryType::TokenBundle);
  if (!isCurrency || isSuperFrenzyActive()) return;
  Reward reward;
  addShopEntryDrop(player(), reward, entry->Id);
  for (const auto type : {data::ResourceType::Coin, data::ResourceType::PrestigeCurrency}) {
    if (reward.total(type) > 0) {
      CmdGainResources({.type = type, .amount = reward.total(type), .worldPt = box.object().position()});
    }
  }
}
}  // namespace

void CmdActivateDungeonBoost(DungeonBoost& box, Ref<Skill> hitBy) {
  const auto monster = activeMonster();
  const auto& does = box.Properties;
  const bool isBuff = does.Type == data::DungeonBoostType::BuffBox && does.BuffPerkType != PerkType::NONE;
  if (isBuff && monster) startBoxBuffsOnTargets(box, *monster);
  grantBoxCurrency(box);
  combatEvents().DungeonBoostActivated(box, hitBy);
  if (does.DoDestroyOnActivation) box.destroy();
}
}  // namespace GameLogic
