#include "player/profile/hero_stats.h"

#include "data/economy/missions.h"
#include "data/enums/resource_type.h"
#include "data/enums/skill_type.h"
#include "fight/buffs/buff.h"
#include "fight/characters/character_instance.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/dungeon_boost.h"
#include "fight/events/combat_events.h"
#include "fight/loot/loot_system.h"
#include "fight/skills/status_effects.h"
#include "fight/statistics/hero_stat_recording_system.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/missions/missions.h"
#include "player/profile/district_utils.h"
#include "player/rewards/reward.h"
#include "profile.h"

namespace GameLogic {
namespace {
// A dinosaur and a defender that exist only as data, not in the scene. kill() only reports the defender's
// death.
struct HeroStatsTest : testing::Test, Profile {
  CharacterInstance monster, defender;
  ActiveDungeon& run = *(Binder::GameState.ActiveDungeon = std::make_shared<ActiveDungeon>());
  Room& room = *(run.ActiveRoom = std::make_shared<Room>());

  HeroStatsTest() {
    Binder::SuperFrenzySystem = make<SuperFrenzySystem>();
    monster.IsPlayerCharacter = monster.IsMonster = true;
    monster.MonsterInstanceData = dino();
    player().squad.CharacterInstances = {&monster};
  }
  HeroStats& stats() { return *player().progress.CumulativeHeroStats; }
  double coins() { return player().wallet.getResourceAmount(data::ResourceType::Coin); }
  void kill(data::SkillType skill = {}) {
    combatEvents().CharacterKilled({&defender, &monster, false, skill});
  }
};

TEST_F(HeroStatsTest, KillsAreCountedByVictimAndCause) {
  make<HeroStatRecordingSystem>();
  struct Case {
    const char* what;
    std::function<void(HeroStatsTest&)> happened;
    double killed;
    int bosses, cityBosses, bySkill, inFrenzy;
  };
  for (const Case& c : std::initializer_list<Case>{
           {"a soldier", [](HeroStatsTest& f) { f.kill(); }, 1, 0, 0, 0, 0},
           {"by a skill", [](HeroStatsTest& f) { f.kill(data::SkillType::Slam); }, 1, 0, 0, 1, 0},
           {"in a frenzy", [](HeroStatsTest& f) { f.player().squad.BerserkActive = true, f.kill(); }, 1, 0, 0,
            0, 1},
           {"a boss", [](HeroStatsTest& f) { f.defender.IsBoss = true, f.kill(); }, 1, 1, 0, 0, 0},
           // `Floor` 6 is the last district of the first city, so its boss is the city's boss.
           {"a city's boss", [](HeroStatsTest& f) { f.run.Floor = 6, f.defender.IsBoss = true, f.kill(); }, 1,
            1, 1, 0, 0},
           {"a boss's copy",
            [](HeroStatsTest& f) { f.defender.IsBoss = f.defender.IsBossClone = true, f.kill(); }, 1, 0, 0, 0,
            0},
           {"after its own death", [](HeroStatsTest& f) { f.monster.IsDead = true, f.kill(); }, 0, 0, 0, 0,
            0},
           {"by nobody",
            [](HeroStatsTest& f) {
              combatEvents().CharacterKilled({&f.defender, {}});
            },
            0, 0, 0, 0, 0}}) {
    stats() = {};
    run.Floor = 0;
    monster.IsDead = defender.IsBoss = defender.IsBossClone = player().squad.BerserkActive = false;
    c.happened(*this);
    EXPECT_EQ(stats().MonstersKilled, c.killed) << c.what;
    EXPECT_EQ(stats().BossesKilled, c.bosses) << c.what;
    EXPECT_EQ(stats().CityBossesKilled, c.cityBosses) << c.what;
    EXPECT_EQ(stats().SkillKills, c.bySkill) << c.what;
    EXPECT_EQ(stats().MinionsKilledDuringFrenzy, c.inFrenzy) << c.what;
  }
  EXPECT_EQ(player().progress.NonCumulativeHeroStats->MonstersKilled, 6)
      << "the record of this run counts too";
}

TEST_F(HeroStatsTest, DistrictsSummonsAndDamageAreCounted) {
  auto& recorder = make<HeroStatRecordingSystem>();
  const auto end = [&](RoomEndCondition how) {
    room.EndCondition = how;
    gameplayEvents().RoomCompleted(&room);
  };
  for (auto& [name, value] : namesOf(RoomEndCondition{})) end(static_cast<RoomEndCondition>(value));
  EXPECT_EQ(stats().FloorsCompleted, 2) << "only won districts count";

  run.Floor = 11;
  gameplayEvents().GameplayStarted(&run);
  player().EventIdForProfileData = 5;
  run.Floor = 20;
  gameplayEvents().GameplayStarted(&run);
  EXPECT_EQ(stats().HighestFloor, 12) << "boss hunts do not count";

  for (const size_t rewards : {9, 10, 11})
    collectionEvents().MonsterGachaRewarded(std::vector<Reward>(rewards), false);
  EXPECT_EQ(stats().GatchasOpened, 21);

  combatEvents().CharacterDealtDamage(
      {.source = &monster, .target = &defender, .amount = 40, .critted = true});
  combatEvents().CharacterDealtDamage(
      {.source = &defender, .target = &monster, .amount = 99, .critted = true});
  EXPECT_EQ(stats().HighestCriticalHit, 40);

  Buff ice({.Stuns = true, .Poisons = true, .Freezes = true});
  combatEvents().BuffStarted(&defender, &ice);
  combatEvents().BuffStarted(&monster, &ice);
  EXPECT_EQ(stats().EnemiesFrozen * 100 + stats().EnemiesPoisoned * 10 + stats().EnemiesStunned, 101);

  frames(100, 0.11);
  EXPECT_EQ(stats().SecondsPlayedActive, 10) << "the rest of the frame that ends a second does not count";
  recorder.setEnabled(false);
  recorder.setEnabled(true);
  playerEvents().PlayerRankUpped();
  EXPECT_EQ(stats().RankUps, 1) << "a recorder that was switched off and on counts once";
}

TEST_F(HeroStatsTest, DefendersDropNoCoinsDuringABossFight) {
  auto& loot = make<LootSystem>();
  run.DistrictData = DistrictUtils::GetMapDataForDistrict(player(), 0);
  kill();
  const double ofOne = coins();
  EXPECT_GT(ofOne, 0);
  defender.IsBoss = true;
  kill();
  EXPECT_EQ(coins(), ofOne) << "the last boss drops no coins like a defender";
  CharacterInstance other;
  other.IsBoss = true;
  room.ActiveCharacters = {&other};
  kill();
  EXPECT_EQ(coins(), 2 * ofOne);
  room.MainBossSummoned = true;
  kill();
  EXPECT_EQ(coins(), 2 * ofOne);

  int blows = 0;
  const auto hold = playerEvents().MultikillBonusGranted.connect([&](int, double) { ++blows; });
  for (const int killed : {0, 2, 3})
    combatEvents().CharacterMeleeAttackEnded({.source = &monster, .killCount = killed});
  EXPECT_EQ(blows, 1);
  EXPECT_GT(coins(), 2 * ofOne);
  loot.destroyNow();
}

TEST_F(HeroStatsTest, TokensForThePrestigeAreCollectedInOneChest) {
  auto& loot = make<LootSystem>();
  run.Floor = 5;
  loot.awardBossRewards(run);
  EXPECT_GE(run.VisualizableBossRewards->CoinDropCount, 3);
  EXPECT_LE(run.VisualizableBossRewards->CoinDropCount, 6);
  EXPECT_FALSE(loot.awardRetirementBossDrops(run, true)) << "wild bosses give no reward for a prestige";
  EXPECT_TRUE(loot.awardRetirementBossDrops(run, false));
  EXPECT_FALSE(loot.awardRetirementBossDrops(run, false)) << "only one such reward can wait";
  ASSERT_EQ(player().shop.UnclaimedRewards.size(), 1u);
  EXPECT_EQ(player().shop.UnclaimedRewards.front().total(data::ResourceType::PrestigeCurrency), 4);
  loot.triggerResourceExplosion(data::ResourceType::Coin, {}, 5, 3);
  EXPECT_EQ(coins(), 15);
  loot.destroyNow();
}

TEST_F(HeroStatsTest, StatusEffectsRaiseTheCoinsFromHousesAndProps) {
  auto& loot = make<LootSystem>();
  const auto paid = [this](auto& event) {
    const double before = coins();
    event(Ref<SceneObject>(object()));
    return coins() - before;
  };
  auto& events = combatEvents();
  const double house = paid(events.BuildingDestroyed), thing = paid(events.PropDestroyed);
  ASSERT_GT(house, 0);
  ASSERT_GT(thing, 0);
  data::SkillEffectData tips;
  tips.m_effectSoftCurrencyForDestroyingBuildings = 1;
  tips.m_effectSoftCurrencyForDestroyingProps = 3;
  monster.StatusEffects.push_back(
      std::make_shared<ActiveStatusEffect>(createStatusEffectIfAny(tips), &monster));
  EXPECT_DOUBLE_EQ(paid(events.BuildingDestroyed), 2 * house);
  EXPECT_DOUBLE_EQ(paid(events.PropDestroyed), 4 * thing);
  monster.StatusEffects.clear();
  loot.destroyNow();
}

TEST_F(HeroStatsTest, AnEmptyBoxGivesCoins) {
  make<HeroStatRecordingSystem>();
  auto& loot = make<LootSystem>();
  auto& box = make<DungeonBoost>();
  for (const auto type : {data::DungeonBoostType::BuffBox, data::DungeonBoostType::EmptyBox}) {
    EXPECT_EQ(coins(), 0);
    box.Properties.Type = type;
    combatEvents().DungeonBoostActivated(box, {});
  }
  EXPECT_GE(coins(), 1);
  EXPECT_EQ(stats().DungeonBoostBoxesDestroyed, 2);
  loot.destroyNow();
}

TEST_F(HeroStatsTest, MultikillsAreCountedBySize) {
  make<HeroStatRecordingSystem>();
  for (const int killed : {4, 4, 5}) playerEvents().MultikillBonusGranted(killed, 1);
  data::MissionsData mission;
  mission.m_goalName.kind = data::MissionKind::Multikill;
  mission.m_requirement = 4;
  EXPECT_EQ(GetValue(stats(), mission), 2);
  SetValue(stats(), mission, 7);
  EXPECT_EQ(GetValue(stats(), mission), 7);
}

TEST(HeroStatsRecord, AddingTwoRecordsKeepsTheHighestDistrict) {
  HeroStats all{.HighestFloor = 5, .RankUps = 3, .GatchasOpened = 2},
      more{.HighestFloor = 4, .RankUps = 5, .GatchasOpened = 9};
  all.add(more);
  EXPECT_EQ(all.HighestFloor, 5);
  EXPECT_EQ(all.RankUps, 8);
  EXPECT_EQ(all.GatchasOpened, 2) << "counted once for the player";
  EXPECT_EQ(all.getMostKilledEnemy(), data::CharacterType::UNSPECIFIED);
  all.copyFrom(more);
  EXPECT_EQ(all.RankUps, 5);
  EXPECT_EQ(all.GatchasOpened, 2);
}

TEST(Tracking, EachMonstersSecondsInTheFightAreCounted) {
  PlayerTrackingData tracking;
  tracking.GameplayStart("dino", 100);
  tracking.OnChangeMonster("moth", 110);
  tracking.RoomEnded(115);
  EXPECT_EQ(tracking.level.MonstersUsed["dino"].SecondsSpent, 10);
  EXPECT_EQ(tracking.level.MonstersUsed["moth"].SecondsSpent, 5);
  tracking.RoomEnded(118);
  EXPECT_EQ(tracking.level.MonstersUsed["moth"].SecondsSpent, 8);

  tracking.OnPlayerCharacterDied("dino");
  tracking.ResetDeathCount(130);
  tracking.RoomEnded(135);
  EXPECT_EQ(tracking.level.MonstersUsed.size(), 1u)
      << "monsters that fell before the boss fight do not count for it";
  EXPECT_EQ(tracking.level.MonstersUsed["moth"].SecondsSpent, 5);
}
}  // namespace
}  // namespace GameLogic
