#include "logic/rewards/loot_system.h"

#include "data/balance/config_meta.h"
#include "data/balance/curves.h"
#include "logic/characters/character_instance.h"
#include "logic/commands/resources.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/dungeon/districts.h"
#include "logic/events/combat_events.h"
#include "logic/rewards/coins.h"
#include "logic/tables/database.h"

namespace GameLogic {
using data::DistrictSoftCurrencyData, data::ResourceType;

namespace {
const auto& coinTable() { return database<data::DistrictSoftCurrencyDatabase>(); }

bool IsLootEnabled() {
  const auto run = Binder::GameState.ActiveDungeon;
  return run && !run->isTutorialDungeon();
}

void payAt(Vector3 place, double coins) {
  CmdGainResources({.type = ResourceType::Coin, .amount = coins, .instant = true, .worldPt = place});
}
}  // namespace

void LootSystem::enabled() {
  on(combatEvents().CharacterKilled, &LootSystem::onKilled);
  on(combatEvents().CharacterMeleeAttackEnded, &LootSystem::onAttackEnded);
  on(combatEvents().BuildingDestroyed, &LootSystem::onBuildingDestroyed);
  on(combatEvents().PropDestroyed, &LootSystem::onPropDestroyed);
}

// The last boss pays in his own way, and while the district's own one fights his defenders pay nothing.
void LootSystem::onKilled(const Kill& kill) {
  const bool isPlayers = kill.killer && kill.killer->IsPlayerCharacter && !kill.target->IsPlayerCharacter;
  if (!isPlayers || !IsLootEnabled()) return;
  const Room& room = *Binder::GameState.ActiveDungeon->ActiveRoom;
  if (room.MainBossSummoned || (kill.target->IsBoss && room.numberOfBossesAlive() == 0)) return;
  payAt(
      kill.target->PositionAtTimeOfDeath,
      CalculateStandardCoinRoll(data::MinionCoinDropCurve(coinTable(), GetCurrentDistrictNumber()), 1, true));
}

void LootSystem::onAttackEnded(const MeleeAttack& attack) {
  if (attack.source && attack.source->IsPlayerCharacter) grantMultikillReward(attack.killCount);
}

void LootSystem::grantMultikillReward(int killCount) {
  if (killCount < App::ConfigMeta::MULTIKILL_REWARD_MIN_KILL_COUNT || !IsLootEnabled()) return;
  const double coins = data::MultikillCoinGainCurve(coinTable(), killCount, GetCurrentDistrictNumber());
  CmdGainResources({.type = ResourceType::Coin, .amount = coins, .instant = true});
  playerEvents().MultikillBonusGranted(killCount, coins);
}

void LootSystem::onBuildingDestroyed(Ref<SceneObject> building) {
  payAt(building->position(), coinTable().GetStatIncrease(DistrictSoftCurrencyData::IncreaseType::Building,
                                                          GetCurrentDistrictNumber()));
}
void LootSystem::onPropDestroyed(Ref<SceneObject> prop) {
  payAt(prop->position(), coinTable().GetStatIncrease(DistrictSoftCurrencyData::IncreaseType::Prop,
                                                      GetCurrentDistrictNumber() + 1));
}
}  // namespace GameLogic
