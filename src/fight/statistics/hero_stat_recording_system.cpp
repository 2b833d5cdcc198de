#include "fight/statistics/hero_stat_recording_system.h"

#include <algorithm>
#include <cmath>

#include "data/balance/config_meta.h"
#include "data/balance/curves.h"
#include "data/enums/chest_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/skill_type.h"
#include "data/skills/skill_data.h"
#include "fight/buffs/buff.h"
#include "fight/characters/character_instance.h"
#include "fight/combat/berserk_system.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/events/shop_events.h"
#include "player/items/owned_items.h"
#include "player/profile/district_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/rewards/reward.h"

namespace GameLogic {
using data::ResourceType, data::SkillType;

namespace {
bool isLivingPlayerCharacter(Fighter killer) {
  return killer && killer->IsPlayerCharacter && !killer->IsDead;
}

void countKill(HeroStats& stats, const Kill& kill) {
  if (!isLivingPlayerCharacter(kill.killer)) return;
  const Player& player = GameLogic::player();
  const bool isBoss = kill.target->IsBoss && !kill.target->IsBossClone;
  const bool isOnTheWayBack = isSuperFrenzyActive() && Binder::SuperFrenzySystem->IsAfterPrestige;
  ++stats.MonstersKilled;
  if (isBoss && !isOnTheWayBack) {
    ++stats.BossesKilled;
    stats.CityBossesKilled +=
        DistrictUtils::DoesDistrictHaveACityBoss(player, DistrictUtils::GetCurrentDistrictNumber());
    stats.EliteBossesBeat += kill.target->IsEliteBoss;
  }
  if (!isBoss) stats.MinionsKilledDuringFrenzy += player.squad.BerserkActive;
  stats.SkillKills += kill.fromSkill != SkillType::NONE;
  if (kill.skill) ++stats.SkillMinionKills[kill.skill->Data.m_id];
  if (kill.target->Character) ++stats.CharacterTypeKillCounts[kill.target->Character->Type];
}

void countBlow(HeroStats& stats, const DealtDamage& blow) {
  if (!blow.source || !blow.source->IsPlayerCharacter) return;
  stats.DamageDealt += blow.amount;
  if (blow.skill) stats.SkillDamageCounts[blow.skill->Data.m_id] += blow.amount;
  if (!blow.critted) return;
  ++stats.CriticalHitsPerformed;
  stats.HighestCriticalHit = std::max(stats.HighestCriticalHit, blow.amount);
}

void countDebuffedEnemy(HeroStats& stats, Fighter carrier, Ref<Buff> buff) {
  if (carrier->IsPlayerCharacter) return;
  stats.EnemiesFrozen += buff->Freezes;
  stats.EnemiesPoisoned += buff->Poisons && !buff->Freezes;
  stats.EnemiesStunned += buff->Stuns;
}

void countSpawnedAllyOrBoss(HeroStats& stats, Fighter character) {
  constexpr int districtOfFirstBoss = 2;
  stats.FirstBossSummonCount +=
      character->IsBoss && DistrictUtils::GetCurrentDistrictNumber() == districtOfFirstBoss;
  stats.AlliesSummoned += character->IsCritter || character->isPlayerClone();
}
}  // namespace

template <class E, class F>
void HeroStatRecordingSystem::updateStatsOn(E& event, F add) {
  m_counted.push_back(event.connect([add](const auto&... told) {
    Progress& progress = player().progress;
    add(*progress.NonCumulativeHeroStats, told...);
    add(*progress.CumulativeHeroStats, told...);
  }));
}

void HeroStatRecordingSystem::enabled() {
  on(gameplayEvents().GameStateInitialized, &HeroStatRecordingSystem::onGameStateInitialized);
  subscribeCombatStats();
  subscribeProgressStats();
  if (App::ConfigMeta::COMBAT_STATS_ENABLED) subscribeDamageAndCoinRates();
}

void HeroStatRecordingSystem::subscribeDamageAndCoinRates() {
  using enum RealtimeCombatStats::DatapointType;
  m_counted.push_back(combatEvents().CharacterDealtDamage.connect([this](const DealtDamage& blow) {
    if (!blow.source || !blow.source->IsPlayerCharacter) return;
    const auto type = blow.source->IsSupport              ? DamageSupport
                      : blow.fromSkill != SkillType::NONE ? DamageSkill
                                                          : DamageWeapon;
    RealtimeCombatStats.addDatapoint(blow.amount, type);
  }));
  m_counted.push_back(playerEvents().ResourcesGained.connect([this](const ResourceGain& gain) {
    if (gain.type == ResourceType::Coin && gain.amount > 0 && gain.worldPt)
      RealtimeCombatStats.addDatapoint(gain.amount, Coins);
  }));
  m_counted.push_back(playerEvents().PlayerPrestiged.connect([this](int) { RealtimeCombatStats.reset(); }));
}

// The averages of damage and coins per second count only time in which the squad fights.
void HeroStatRecordingSystem::fixedStep() {
  if (isFighting()) RealtimeCombatStats.tick(float(clock().delta));
}

// Estimates HighestTokenGainWithRetirement if it is missing: the shop's token bundles depend on it.
void HeroStatRecordingSystem::onGameStateInitialized() {
  const Player& player = GameLogic::player();
  HeroStats& stats = *GameLogic::player().progress.CumulativeHeroStats;
  if (stats.HighestTokenGainWithRetirement > 0 || !player.progress.hasRetired()) return;
  stats.HighestTokenGainWithRetirement =
      std::floor(App::ConfigMeta::RetirementTokenReward(stats.HighestFloor) * stats.HighestTokenMultiplier);
}

void HeroStatRecordingSystem::subscribeCombatStats() {
  updateStatsOn(combatEvents().CharacterSpawned, countSpawnedAllyOrBoss);
  updateStatsOn(combatEvents().CharacterKilled, countKill);
  updateStatsOn(combatEvents().CharacterKilledWalking, [](HeroStats& stats, const Kill& kill) {
    stats.WalkingKills += isLivingPlayerCharacter(kill.killer);
  });
  updateStatsOn(combatEvents().CharacterDealtDamage, countBlow);
  updateStatsOn(combatEvents().BuffStarted, countDebuffedEnemy);
  updateStatsOn(combatEvents().DungeonBoostActivated, [](HeroStats& stats, auto&, Ref<Skill> skill) {
    ++stats.DungeonBoostBoxesDestroyed;
    if (skill) ++stats.SkillDungeonBoostBoxDestructionCounts[skill->Data.m_id];
  });
  updateStatsOn(combatEvents().BuildingDestroyed,
                [](HeroStats& stats, auto&) { ++stats.BuildingsDestroyed; });
  updateStatsOn(playerEvents().MultikillBonusGranted, [](HeroStats& stats, int killCount, double) {
    ++stats.MultikillsBySize[killCount];
    stats.MultikilledMonsters += killCount;
    stats.HighestMultikill = std::max(stats.HighestMultikill, killCount);
  });
  m_counted.push_back(gameplayEvents().GameplayStarted.connect([](Ref<ActiveDungeon> run) {
    if (!player().IsInBossHunt()) player().progress.recordReachedDistrict(run->Floor);
  }));
  updateStatsOn(gameplayEvents().GameplayStarted, [](HeroStats& stats, auto&) {
    stats.HighestTokenMultiplier = std::max(stats.HighestTokenMultiplier, 1.0);
  });
  updateStatsOn(skillEvents().CharacterSkillActivated, [](HeroStats& stats, const SkillExecutionStats& use) {
    if (use.skill && use.character->IsPrimaryPlayerCharacter())
      ++stats.SkillActivationCounts[use.skill->Data.m_id];
  });
  updateStatsOn(gameplayEvents().RoomCompleted, [](HeroStats& stats, Ref<Room> room) {
    using enum RoomEndCondition;
    stats.FloorsCompleted +=
        room->EndCondition == NORMAL_COMPLETION || room->EndCondition == BERSERK_COMPLETION;
  });
  // Count only a frenzy that has just begun: BerserkStart is also raised when an interrupted one goes on.
  updateStatsOn(gameplayEvents().BerserkStart, [](HeroStats& stats) {
    stats.FrenzyActivations += Binder::BerserkSystem->isJustStartedByPotion();
  });
  updateStatsOn(gameplayEvents().BossTrainStarted, [](HeroStats& stats, int) { ++stats.UsedBossTickets; });
  updateStatsOn(gameplayEvents().BossTrainEnded, [](HeroStats& stats, int charges, int killed) {
    stats.CompletedBossTickets += charges == killed;
  });
  updateStatsOn(playerEvents().PassiveProgress,
                [](HeroStats& stats, const PassiveGain& gain) { stats.OfflineKills += gain.minionKills; });
}

void HeroStatRecordingSystem::subscribeProgressStats() {
  updateStatsOn(playerEvents().ResourcesGained, [](HeroStats& stats, const ResourceGain& gain) {
    if (gain.amount <= 0) return;
    if (gain.type == ResourceType::Coin) stats.CoinsEarned += gain.amount;
    if (gain.type == ResourceType::PrestigeCurrency) stats.TokensEarned += gain.amount;
  });
  // Count ranks only in CumulativeHeroStats: a prestige resets NonCumulativeHeroStats, but not the player's
  // rank.
  m_counted.push_back(
      playerEvents().PlayerRankUpped.connect([] { ++player().progress.CumulativeHeroStats->RankUps; }));
  updateStatsOn(playerEvents().MissionSetStarted, [](HeroStats& stats) { ++stats.MissionsStarted; });
  updateStatsOn(playerEvents().MissionEnded, [](HeroStats& stats, auto&) { ++stats.MissionsCompleted; });
  updateStatsOn(collectionEvents().SquadStatUpped,
                [](HeroStats& stats, data::BaseStat, int ranks, bool) { stats.ItemUpgrades += ranks; });
  updateStatsOn(collectionEvents().ItemGained, [](HeroStats& stats, Ref<ItemInstance> item) {
    ++stats.ItemsUnlocked;
    ++stats.ItemsGainedByRarity[item->Item.Rarity()];
  });
  updateStatsOn(collectionEvents().ItemInspected, [](HeroStats& stats, Ref<ItemInstance> item) {
    ++stats.InspectionsByItem[item->Item.Data->m_id];
  });
  updateStatsOn(collectionEvents().PerkUpgraded, [](HeroStats& stats, auto&, bool) { ++stats.PerkUpgrades; });
  updateStatsOn(playerEvents().RewardConsumed, [](HeroStats& stats, const Reward& reward) {
    stats.SilverChestsOpened += reward.ChestType == data::ChestType::Boss;
    if (reward.ChestType != data::ChestType::NONE) ++stats.ChestsByType[reward.ChestType];
  });
  updateStatsOn(collectionEvents().MonsterLevelUp, [](HeroStats& stats, auto&) { ++stats.MonsterLevelUps; });
  updateStatsOn(collectionEvents().MonsterEvoUp,
                [](HeroStats& stats, auto&, auto&) { ++stats.MonsterEnhancements; });
  updateStatsOn(collectionEvents().MonsterEvoTierUp,
                [](HeroStats& stats, auto&, auto&) { ++stats.MonsterEnhancements; });
  updateStatsOn(collectionEvents().MonsterCraft,
                [](HeroStats& stats, auto&, bool) { ++stats.MaterialsCrafted; });
  updateStatsOn(collectionEvents().MonsterSkillUpgrade,
                [](HeroStats& stats, auto&, auto&) { ++stats.SkillPointsUsed; });
  updateStatsOn(collectionEvents().MonsterGachaRewarded,
                [](HeroStats& stats, const std::vector<Reward>& rewards, bool) {
                  constexpr int multiple = 10;
                  stats.GatchasOpened += rewards.size() >= multiple ? multiple : 1;
                });
  updateStatsOn(shopEvents().FreeGiftReceived,
                [](HeroStats& stats, data::AdCategory) { ++stats.FreeGiftsClaimed; });
  updateStatsOn(shopEvents().FOMOPurchased, [](HeroStats& stats) { ++stats.FOMOPurchases; });
}

// Counts the time played in real time, whatever the speed of the game.
void HeroStatRecordingSystem::update() {
  if (!Binder::GameState.Player) return;
  m_seconds += clock().unscaledDelta;
  if (m_seconds < 1) return;
  m_seconds = 0;  // a frame counts as one second at most
  ++player().progress.NonCumulativeHeroStats->SecondsPlayedActive;
  ++player().progress.CumulativeHeroStats->SecondsPlayedActive;
}
}  // namespace GameLogic
