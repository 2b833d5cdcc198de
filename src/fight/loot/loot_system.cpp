#include "fight/loot/loot_system.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/numbers/double_utils.h"
#include "core/numbers/math_util.h"
#include "data/balance/config_meta.h"
#include "data/balance/curves.h"
#include "data/characters/enemies.h"
#include "data/enums/chest_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/skill_type.h"
#include "engine/system/random.h"
#include "fight/buffs/buff.h"
#include "fight/buffs/buff_system.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/dungeon_boost.h"
#include "fight/events/combat_events.h"
#include "fight/skills/status_effects.h"
#include "player/characters/character.h"
#include "player/commands/resources.h"
#include "player/profile/district_utils.h"
#include "player/profile/gates.h"
#include "player/rewards/coins.h"
#include "player/tables/database.h"

namespace GameLogic {
using namespace App::ConfigMeta;
using data::DistrictSoftCurrencyData, data::DungeonModifierType, data::ResourceType;

namespace {
const auto& districtCoinTable() { return database<data::DistrictSoftCurrencyDatabase>(); }
double coinsPerDefender() {
  return App::ConfigMeta::MinionCoinDropCurve(districtCoinTable(), DistrictUtils::GetCurrentDistrictNumber());
}

bool IsLootEnabled() {
  const auto run = activeRun();
  return run && !run->isTutorialDungeon() && !isSuperFrenzyActive();
}

double coinFactorOf(const Character* defender) {
  return defender && defender->EnemyData ? defender->EnemyData->m_softCurrencyForDestroying : 1;
}

// Adds up the coin bonuses of the active monster's status effects. Returns a factor: 1 is no change.
double coinFactorFromEffects(float data::SkillEffectData::*coins) {
  double bonus = 1;
  if (const auto monster = activeMonster()) {
    for (auto& active : monster->StatusEffects) bonus += active->StatusEffect->Data.*coins;
  }
  return std::max(0.0, bonus);
}

void payCoinsAt(Vector3 place, double coins) {
  CmdGainResources({.type = ResourceType::Coin, .amount = coins, .instant = true, .worldPt = place});
}
}  // namespace

void LootSystem::enabled() {
  on(combatEvents().CharacterKilled, &LootSystem::onKilled);
  on(combatEvents().CharacterMeleeAttackContact, &LootSystem::dropMidasCoins);
  on(combatEvents().CharacterMeleeAttackEnded, &LootSystem::grantMeleeMultikillReward);
  on(combatEvents().BuildingDestroyed, &LootSystem::onBuildingDestroyed);
  on(combatEvents().PropDestroyed, &LootSystem::onPropDestroyed);
  on(combatEvents().DungeonBoostActivated, &LootSystem::grantCoinsForEmptyBox);
}

// Pays coins for a defender that the player's side kills before the boss comes, and counts the leader's kills
// with skills for grantMultikillReward(). awardBossRewards() pays for the boss.
void LootSystem::onKilled(const Kill& kill) {
  const bool isPlayers = kill.killer && kill.killer->IsPlayerCharacter && !kill.target->IsPlayerCharacter;
  if (!isPlayers || !IsLootEnabled()) return;
  m_skillKillsInFrame +=
      kill.fromSkill != data::SkillType::NONE && kill.killer == player().squad.ActiveCharacter();
  ActiveDungeon& run = *activeRun();
  if (kill.target->IsBoss && run.ActiveRoom->numberOfBossesAlive() == 0) {
    run.LastBossKillWorldPt = kill.target->PositionAtTimeOfDeath;
  } else if (!run.ActiveRoom->MainBossSummoned && !activeModifier(DungeonModifierType::MonsterNoCoins)) {
    const double coins = coinsPerDefender() * coinFactorOf(kill.target->Character);
    payCoinsAt(kill.target->PositionAtTimeOfDeath, CalculateStandardCoinRoll(coins, 1, true));
  }
}

// While the timed boost Midas runs, melee hits by the player's monsters drop coins.
void LootSystem::dropMidasCoins(const MeleeAttack& attack) {
  if (!attack.source || !attack.source->IsPlayerCharacter) return;
  const auto midas = getBuffFromBoost(*attack.source, data::BoostType::Midas);
  if (!midas) return;
  const int most = std::max(1, static_cast<int>(midas->TotalModifier()));
  triggerResourceExplosion(ResourceType::Coin, attack.contact,
                           std::max(1.0, coinsPerDefender() * COIN_GAIN_CONTROLLER),
                           gameRandom().whole(1, most + 1));
}

void LootSystem::grantMeleeMultikillReward(const MeleeAttack& attack) {
  if (attack.source && attack.source->IsPlayerCharacter) grantMultikillReward(attack.killCount);
}

// Pays the multikill reward. All kills by the active monster's skills in one frame count together.
void LootSystem::update() { grantMultikillReward(std::exchange(m_skillKillsInFrame, 0)); }

void LootSystem::grantMultikillReward(int killCount) {
  if (killCount < MULTIKILL_REWARD_MIN_KILL_COUNT || !IsLootEnabled()) return;
  const double coins = App::ConfigMeta::MultikillCoinGainCurve(districtCoinTable(), killCount,
                                                               DistrictUtils::GetCurrentDistrictNumber());
  CmdGainResources({.type = ResourceType::Coin, .amount = coins, .instant = true});
  playerEvents().MultikillBonusGranted(killCount, coins);
}

// Pays a few coins for a broken box that has no other content.
void LootSystem::grantCoinsForEmptyBox(Ref<DungeonBoost> box, Ref<Skill>) {
  constexpr double manyCoins = 2;
  if (box->Properties.Type != data::DungeonBoostType::EmptyBox || !IsLootEnabled()) return;
  const double rule = activeModifier(DungeonModifierType::DungeonBoostBoxBonusCoins) ? manyCoins : 1;
  const double coins = CalculateStandardCoinRoll(coinsPerDefender(), 1, true) * rule;
  payCoinsAt(box->object().position(), std::max(1.0, coins * DUNGEON_BOOST_EMPTY_BOX_COIN_GAIN_CONTROLLER));
}

void LootSystem::onBuildingDestroyed(Ref<SceneObject> building) {
  const double coins = districtCoinTable().GetStatIncrease(DistrictSoftCurrencyData::IncreaseType::Building,
                                                           DistrictUtils::GetCurrentDistrictNumber());
  payCoinsAt(
      building->position(),
      coins * coinFactorFromEffects(&data::SkillEffectData::m_effectSoftCurrencyForDestroyingBuildings));
}
void LootSystem::onPropDestroyed(Ref<SceneObject> prop) {
  const double coins = districtCoinTable().GetStatIncrease(DistrictSoftCurrencyData::IncreaseType::Prop,
                                                           DistrictUtils::GetCurrentDistrictNumber() + 1);
  payCoinsAt(prop->position(),
             coins * coinFactorFromEffects(&data::SkillEffectData::m_effectSoftCurrencyForDestroyingProps));
}

void LootSystem::awardBossRewards(ActiveDungeon& run) {
  const bool trainRuns = player().progress.BossTrain.Active;
  const double total =
      CalculateStandardCoinRoll(App::ConfigMeta::BossCoinDropCurve(run.Floor, trainRuns), 1, true);
  auto& rewards = run.VisualizableBossRewards.emplace();
  rewards.CoinDropCount = gameRandom().whole(3, 7);
  rewards.CoinsPerDrop = total / rewards.CoinDropCount;
  if (activeModifier(DungeonModifierType::MonsterNoCoins)) return;
  for (const double coins : MathUtil::DistributeValuesIntoChunksDouble(total, rewards.CoinDropCount)) {
    if (coins > 0) CmdGainResources({.type = ResourceType::Coin, .amount = coins, .instant = true});
  }
}

void LootSystem::triggerResourceExplosion(ResourceType type, Vector3 centre, double amountPerDrop,
                                          int dropCount, const std::string& trackingId) {
  if (isSuperFrenzyActive()) return;
  for (int drop = 0; drop < dropCount; ++drop) {
    const float angle = gameRandom().between(0, 2 * std::numbers::pi_v<float>);
    CmdGainResources({.type = type,
                      .amount = amountPerDrop,
                      .instant = true,
                      .analyticsSourceOrSinkId = trackingId,
                      .worldPt = centre + Vector3{std::cos(angle), 0, std::sin(angle)}});
  }
}

bool LootSystem::grantRetirementTriggerChestIfAllowed() {
  Player& player = GameLogic::player();
  if (player.progress.getCurrentFloor() < RETIREMENT_MIN_FLOOR || canRetire(player)) return false;
  player.shop.UnclaimedRewards.emplace_back(data::ChestType::RetirementTrigger, data::RewardType::Default);
  return true;
}

bool LootSystem::awardRetirementBossDrops(ActiveDungeon& run, bool isWildBoss) {
  if (isWildBoss) return false;
  Player& player = GameLogic::player();
  const bool isNew = grantRetirementTriggerChestIfAllowed();
  const auto chest = getFirstUnclaimedRetirementTriggerChest(player);
  if (!chest) return isNew;
  auto& shown =
      run.VisualizableBossRewards ? *run.VisualizableBossRewards : run.VisualizableBossRewards.emplace();
  shown.Tokens = App::ConfigMeta::RetirementTokenReward(run.Floor);
  chest->addResourceDrop(ResourceType::PrestigeCurrency, shown.Tokens);
  const auto nextBoss = [&](int floor) -> std::optional<int> {
    const int ahead = DistrictUtils::GetNextBossDistrictNumber(player, floor - 1);
    return ahead > 0 ? std::optional(floor - 1 + ahead) : std::nullopt;
  };
  if (App::ConfigMeta::BossShouldDropFrenzyPotionAtFloor(nextBoss, run.Floor)) {
    chest->addPotionDrop(data::PotionType::Frenzy, 1);
    shown.FrenzyPotions = 1;
  }
  return isNew;
}

double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses) {
  if (!applyBonuses) return std::floor(DoubleUtils::clampToFinite(baseCoinReward * multiplier));
  const auto active = player().squad.ActiveCharacter();
  return App::ConfigMeta::doubledCoinsWithBonus(
      baseCoinReward, multiplier,
      active ? active->GetStat(data::BaseStat::SoftCurrencyForDestroying)
             : coinFactorWithoutSkillEffects(player()));
}
}  // namespace GameLogic
