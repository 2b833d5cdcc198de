#include "data/characters/limits.h"
#include "data/enums/perk_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/skill_type.h"
#include "fight.h"
#include "fight/buffs/boost_system.h"
#include "fight/buffs/boosts.h"
#include "fight/characters/perks.h"
#include "fight/combat/frenzy_system.h"
#include "fight/combat/skill_break_system.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/commands/skills.h"
#include "fight/dungeon/dungeon_boost.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/phases/time_system.h"
#include "fight/skills/skill.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/tables/database.h"

namespace GameLogic {
namespace {
using data::BaseStat, data::BaseStatProperty, data::CharacterCondition, data::PerkType;

struct Buffs : testing::Test, Fight {
  CharacterInstance& dino = monster("dino");
  CharacterInstance& soldier = defender({3, 0, 0});
  BuffSystem& buffs = *Binder::BuffSystem;

  Buffs() { bystander(); }
  // Stuns the soldier for `duration` seconds, and returns how long this really lasts: repeated stuns are
  // shorter.
  double secondsStunned(float duration) {
    buffs.startBuff(soldier, {.Stuns = true, .DurationSeconds = duration});
    int steps = 0;
    for (; soldier.Stunned() && steps < 1000; ++steps) frames(1);
    return steps * 0.02;
  }
};

// Each further stun of a defender is half as long, down to a quarter.
TEST_F(Buffs, RepeatedStunsGetShorterForDefendersOnly) {
  EXPECT_NEAR(secondsStunned(2), 2, 0.05);
  EXPECT_NEAR(secondsStunned(2), 1, 0.05);
  EXPECT_NEAR(secondsStunned(2), 0.5, 0.05);
  EXPECT_NEAR(secondsStunned(2), 0.5, 0.05);

  int changes = 0;
  const auto hear = combatEvents().CharacterConditionChanged.connect(
      [&](Fighter, CharacterCondition, bool state) { changes += state ? 100 : 1; });
  buffs.startBuff(dino, {.Stuns = true, .DurationSeconds = 1});
  buffs.startBuff(dino, {.Stuns = true, .DurationSeconds = 2});
  frames(60);
  EXPECT_TRUE(dino.Stunned()) << "the longer stun still lasts";
  frames(60);
  EXPECT_FALSE(dino.Stunned());
  EXPECT_EQ(changes, 201) << "the end of the stun is reported once";
}

TEST_F(Buffs, BuffsThatABossHasCastEndWithItsDeath) {
  soldier.IsBoss = true;
  buffs.startBuff(dino, {.SourceCharacter = soldier, .Stuns = true, .DurationSeconds = 100});
  buffs.startBuff(soldier, {.Webs = true, .DurationSeconds = 10});
  EXPECT_FLOAT_EQ(soldier.Buffs[0]->TimeRemaining, 2) << "a web holds a boss for a fifth of the time";
  hit(soldier, 1e9);
  EXPECT_FALSE(dino.Stunned());
}

TEST_F(Buffs, AWebStunsUntilAnotherStunEnds) {
  buffs.startBuff(soldier, {.Webs = true, .DurationSeconds = 100});
  EXPECT_TRUE(soldier.Stunned());
  EXPECT_EQ(getNumberOfBuffsWithCondition(soldier, CharacterCondition::Stun), 0);
  buffs.startBuff(soldier, {.Stuns = true, .DurationSeconds = 1});
  buffs.endBuff(*soldier.Buffs.back());
  EXPECT_FALSE(soldier.Stunned());
  EXPECT_TRUE(soldier.has(CharacterCondition::Webbed));
}

TEST_F(Buffs, BuffsRaiseStatsAndLowerThemOnlyToTheCap) {
  const double before = dino.GetStat(BaseStat::MovementSpeed), damage = dino.DamagePerHit();
  buffs.startBuff(dino, {.BaseStat1 = BaseStatProperty::MovementSpeed,
                         .BaseStat2 = BaseStatProperty::DamagePerHit,
                         .Modifier = 0.5f,
                         .DurationSeconds = 1});
  EXPECT_NEAR(dino.GetStat(BaseStat::MovementSpeed), before * 1.5, 1e-4);
  EXPECT_NEAR(dino.DamagePerHit(), damage * 1.5, 1e-4);
  frames(60);
  EXPECT_EQ(dino.GetStat(BaseStat::MovementSpeed), before);
  for (int i = 0; i < 5; ++i) {
    buffs.startBuff(dino,
                    {.BaseStat1 = BaseStatProperty::MovementSpeed, .Modifier = -0.8f, .DurationSeconds = 1});
  }
  const auto* caps = database<data::DebuffCapDatabase>().GetDefinitionByStringId("player");
  EXPECT_NEAR(dino.GetStat(BaseStat::MovementSpeed), before * caps->m_movement_speed, 1e-4);
}

// The soldier's death ends several buffs while the buff system goes through all of them. This must cause no
// error.
TEST_F(Buffs, DamageOverTimeKillsAndEndsWithItsVictim) {
  auto& other = defender({5, 0, 0});
  soldier.CurrentHp = 12;
  for (int i = 0; i < 3; ++i) {
    buffs.startBuff(soldier, {.SourceCharacter = dino, .DamagePerSecond = 10, .DurationSeconds = 4});
    buffs.startBuff(other, {.HealingPerSecond = 1, .DurationSeconds = 4});
  }
  EXPECT_EQ(buffs.running(), 6u);
  frames(30);
  EXPECT_TRUE(soldier.IsDead);
  EXPECT_EQ(soldier.KilledBy.get(), &dino);
  EXPECT_TRUE(soldier.Buffs.empty());
  frames(200);
  EXPECT_EQ(getNumberOfBuffsWithId(dino, App::ConfigGameplay::SPURT_BUFF_ID), 0);
  EXPECT_EQ(buffs.running(), 0u);
}

TEST_F(Buffs, ImmunityPerksProtectThePlayersMonsters) {
  const PerkInstance immunity{PerkType::DebuffImmunity, 1};
  ASSERT_TRUE(App::ConfigPerks::SHARED_DATA(immunity.Type).AllConditionsImmunity);
  wear({immunity});
  buffs.startBuff(dino, {.Stuns = true, .DurationSeconds = 1});
  EXPECT_FALSE(dino.Stunned());
  EXPECT_EQ(dino.Buffs.size(), 1u) << "an immune monster still shows the effect";
  buffs.startBuff(dino, {.Stuns = true, .HasFixedStunDuration = true, .DurationSeconds = 1});
  EXPECT_EQ(dino.StunnedCount, 0);
  const double speed = dino.GetStat(BaseStat::MovementSpeed);
  const PerkInstance cold{PerkType::BossAuraIce, -0.5f};
  for (int i = 0; i < 2; ++i) buffs.startOrRefreshBuffFromPerk(dino, cold, soldier);
  EXPECT_EQ(dino.GetStat(BaseStat::MovementSpeed), speed)
      << "a renewed effect must not change an immune monster";
  buffs.startBuff(soldier, {.Stuns = true, .DurationSeconds = 1});
  EXPECT_TRUE(soldier.Stunned()) << "the player's equipment does not protect defenders";
}

TEST_F(Buffs, AurasEndWhenTheirConditionEnds) {
  wear({{PerkType::AuraDamageBonus, 0.1f}, {PerkType::AuraFullHpDamage, 1}});
  const double alone = dino.MonsterInstanceData->GetFinalStat(BaseStat::AttackDamage, {}, true);
  defender({2, 0, 2});
  frames(2);
  const auto aura = getBuffFromPerk(dino, PerkType::AuraDamageBonus);
  ASSERT_TRUE(aura);
  EXPECT_FLOAT_EQ(aura->Modifier, 0.2f) << "two defenders are near, and each gives 0.1";
  EXPECT_GT(dino.DamagePerHit(), alone);
  EXPECT_TRUE(getBuffFromPerk(dino, PerkType::AuraFullHpDamage));
  const Ref<ItemInstance> weapon = player.squad.Items[0];
  EXPECT_EQ(aura->HudSprite, weapon->Item.Data->m_spriteId) << "the icon is that of the weapon";
  EXPECT_TRUE(buffOf({PerkType::AuraDamageBonus}, {}).HudSprite.empty());
  collectionEvents().ItemEquipped(dino, {}, weapon);
  EXPECT_EQ(dino.DamagePerHit(), alone) << "without the weapon there is no aura";
  frames(2);
  hit(dino, 10, soldier);
  frames(60);
  EXPECT_FALSE(getBuffFromPerk(dino, PerkType::AuraFullHpDamage));
  EXPECT_EQ(getNumberOfBuffsWithCondition(dino, CharacterCondition::Stun), 0);
}

TEST_F(Buffs, EachKillSpeedsTheMonsterUpToALimit) {
  hit(defender({4, 0, 0}), 1000, dino);
  EXPECT_EQ(getNumberOfBuffsWithId(dino, App::ConfigGameplay::SPURT_BUFF_ID), 1);
  for (int i = 0; i < 8; ++i) hit(defender({4, 0, 0}), 1000, dino);
  EXPECT_EQ(getNumberOfBuffsWithId(dino, App::ConfigGameplay::SPURT_BUFF_ID), 7);
  EXPECT_EQ(getSpurtBuffStrength(dino), 1);
  frames(200);
  EXPECT_EQ(getSpurtBuffStrength(dino), 0);
}

TEST_F(Buffs, BoostsRunInServerTime) {
  clock.utc = 1000;
  CmdActivateBoost(data::BoostType::Speed, "");
  frames(2);
  const auto buff = getBuffFromBoost(dino, data::BoostType::Speed);
  ASSERT_TRUE(buff);
  clock.utc += 100;
  EXPECT_NEAR(getRemainingBoostSeconds(data::BoostType::Speed), buff->DurationSeconds - 100, 1);
  CmdActivateBoost(data::BoostType::Speed, "");
  frames(2);
  EXPECT_NEAR(getBuffFromBoost(dino, data::BoostType::Speed)->TimeRemaining, buff->DurationSeconds, 1);
  clock.utc += 1000;
  frames(2);
  EXPECT_TRUE(player.wallet.BoostStartTimestamps.empty());
}

TEST_F(Buffs, SuperFrenzyCannotBeStoppedBeforeItsLastKill) {
  auto& frenzy = *Binder::SuperFrenzySystem;
  frenzy.Active = true;
  frenzy.TargetFloor = 10;
  const double damage = dino.DamagePerHit();
  frames(2);
  EXPECT_GT(dino.DamagePerHit(), damage);
  hit(dino, 100, soldier);
  EXPECT_EQ(dino.CurrentHp, dino.MaxLife());
  for (int i = 0; i < 72; ++i) {
    EXPECT_TRUE(frenzy.Active) << i;
    hit(defender({4, 0, 0}), 1000, dino);
  }
  EXPECT_FALSE(frenzy.Active);
  EXPECT_EQ(dungeon.CurrentGameplayState, GameplayState::SUPER_FRENZY_END);
}

TEST_F(Buffs, AllHitsOfTheSquadAreCriticalForSixSecondsAfterAnInterruption) {
  auto& gorilla = monster("gorilla");
  soldier.IsBoss = true;
  const auto chance = [](const CharacterInstance& who) { return who.GetStat(data::BaseStat::CritChance); };
  const double usual = chance(dino);
  for (int i = 0; i < 2; ++i) {
    frames(200);  // the second interruption begins the six seconds anew
    skillEvents().CharacterSkillChargeUpStarted(soldier, 1, 0.5f);
    Binder::SkillBreakSystem->SkillBreak(soldier);
    frames(5);
    EXPECT_NEAR(chance(dino), usual + 1, 0.001);
    EXPECT_GE(chance(gorilla), 1);
    EXPECT_LT(chance(soldier), 1);
  }
  frames(280);
  EXPECT_GE(chance(dino), 1);
  frames(60);
  EXPECT_EQ(chance(dino), usual);
}

TEST_F(Buffs, BuffsFromOneSourceAddUpAndCanBeExtended) {
  static const int source = 0;
  const BuffEffect growth{.Source = &source,
                          .BaseStat1 = BaseStatProperty::DamagePerHit,
                          .Modifier = 0.2f,
                          .ModifierBuildupTick = 0.5f,
                          .ViewScaleModifier = 0.5f,
                          .DurationSeconds = 2};
  buffs.startBuff(dino, growth);
  buffs.StartBuffWithDelay(dino, {.Source = &source, .ViewScaleModifier = 0.3f, .DurationSeconds = 1}, 0.5f);
  frames(20);
  EXPECT_EQ(getNumberOfBuffsFromSource(dino, &source), 1);
  frames(20);
  EXPECT_EQ(getNumberOfBuffsFromSource(dino, &source), 2);
  EXPECT_FLOAT_EQ(getTotalBuffModifierFromSource(dino, &source), 0.4f);
  EXPECT_FLOAT_EQ(getTargetViewScaleForCharacter(dino), 1.4f);
  buffs.refreshBuff(*getBuffFromSource(dino, &source), 2);
  frames(90);
  EXPECT_EQ(getNumberOfBuffsFromSource(dino, &source), 1);
  EXPECT_EQ(getTargetViewScaleForCharacter(soldier), 1);
}

TEST_F(Buffs, FrenzySystemRunsForAMinuteAndLongerWithKills) {
  auto& frenzy = *Binder::FrenzySystem;
  const double damage = dino.DamagePerHit();
  frenzy.activateFrenzy();
  EXPECT_NEAR(dino.DamagePerHit(), damage * 2, 1e-4);
  frames(50);
  const float before = frenzy.getNormalizedFrenzyGauge();
  playerEvents().MultikillBonusGranted(3, 10);
  EXPECT_NEAR(frenzy.getNormalizedFrenzyGauge() - before, 0.5f / 60, 1e-4);
  frames(60 * 50);
  EXPECT_FALSE(frenzy.isFrenzyActive());
  EXPECT_EQ(dino.DamagePerHit(), damage);
  frenzy.activateFrenzy();
  hit(dino, 1e9, soldier);
  EXPECT_FALSE(frenzy.isFrenzyActive());
}

TEST_F(Buffs, BoxesStunOrPoisonDefendersAndGiveCoins) {
  auto& box = scene.root().addChild("Box").add<DungeonBoost>();
  box.Properties = {.Type = data::DungeonBoostType::BuffBox, .BuffPerkType = PerkType::DungeonBoostStun};
  CmdActivateDungeonBoost(box, {});
  EXPECT_TRUE(soldier.Stunned());
  EXPECT_FALSE(dino.Stunned());
  box.Properties = {.Type = data::DungeonBoostType::BuffBox,
                    .BuffPerkType = PerkType::DungeonBoostPoison,
                    .ShopEntryId = "FixedSizeCoinBundleB",
                    .DoDestroyOnActivation = true};
  CmdActivateDungeonBoost(box, {});
  const auto poison = getBuffFromSource(soldier, &box);
  ASSERT_TRUE(poison);
  EXPECT_GT(poison->DamagePerSecond, 0);
  EXPECT_EQ(player.wallet.getResourceAmount(data::ResourceType::Coin), 2500);
  const Ref<DungeonBoost> broken = box;
  frames(1);
  EXPECT_FALSE(broken);
}

TEST_F(Buffs, OnlyBlowsOfThePlayersSideBreakBoxes) {
  int broken = 0;
  const auto count = combatEvents().DungeonBoostActivated.connect([&](auto, auto) { ++broken; });
  auto& box = scene.root().addChild("Box").add<DungeonBoost>();
  box.initialize({3, 0, 0}, {.Type = data::DungeonBoostType::EmptyBox, .NumActivationsMax = 2});
  const auto strike = [](Fighter who, Vector3 at) {
    combatEvents().GroundStruck({.source = who, .centre = at, .radius = 1});
  };
  strike(soldier, {3, 0, 0});
  strike(dino, {0, 0, 0});
  EXPECT_EQ(broken, 0);
  for (int i = 0; i < 3; ++i) strike(dino, {2, 0, 0});
  EXPECT_EQ(broken, 2) << "the box breaks no more than twice";

  EXPECT_EQ(room.ActiveDungeonBoosts.size(), 1u);
  box.IsOnscreen = true;
  box.flagForOffscreenDestroy();
  frames(2);
  EXPECT_EQ(room.ActiveDungeonBoosts.size(), 1u) << "the box stays while it is on the screen";
  box.IsOnscreen = false;
  frames(2);
  EXPECT_TRUE(room.ActiveDungeonBoosts.empty());
}

// Each skill button belongs to one group of skills. Slam and Whirlwind are in the same group.
TEST_F(Buffs, ANewSkillReplacesTheActiveSkillOfItsGroup) {
  using enum data::SkillType;
  using Types = std::vector<data::SkillType>;
  EXPECT_EQ(dino.ActiveSkillTypes, (Types{Whirlwind, Leap, Clone}));
  CmdAssignActiveSkill(dino, Slam);
  EXPECT_EQ(dino.ActiveSkillTypes, (Types{Leap, Clone, Slam}));
  EXPECT_EQ(getActiveSkillInstanceForGroup(dino, 0)->SkillType, Slam);
  EXPECT_EQ(getActiveSkillSlotIndex(dino, Whirlwind), -1);
  EXPECT_EQ(getUnlockedSkillInstances(dino, 0).size(), 2u);

  // In a super frenzy, a skill that the monster has used is replaced by another one for the same button.
  Binder::SuperFrenzySystem->Active = true;
  gameplayEvents().GameplayStateChanged({}, GameplayState::SUPER_FRENZY_START);
  skillEvents().CharacterSkillActivated({.character = dino, .skillType = Slam});
  EXPECT_TRUE(isSkillActive(dino, Whirlwind));
  // The super frenzy ends after 72 kills. The monster then has its own skills again.
  for (int i = 0; i < 72; ++i) hit(defender({4, 0, 0}), 1000, dino);
  EXPECT_TRUE(isSkillActive(dino, Slam));

  getSkillInstance(dino, Slam)->Rank = 3;
  EXPECT_EQ(getBaseStatModifier(dino, BaseStatProperty::SkillDamage), 1);
  dungeon.Modifiers = {data::DungeonModifierType::HeroIncreasedSkillCooldowns};
  EXPECT_NEAR(getSkillCooldown(dino, Slam), 8 * 1.33f, 1e-4);

  dino.ActiveSkillTypes = {NONE, Whirlwind};
  CmdAssignActiveSkill(dino, Slam);
  EXPECT_EQ(dino.ActiveSkillTypes, (Types{NONE, Slam})) << "an empty slot stays";
}
}  // namespace
}  // namespace GameLogic
