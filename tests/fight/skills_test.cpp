#include "fight/commands/skills.h"

#include <fstream>

#include "../folder.h"
#include "data/characters/enemies.h"
#include "data/config/app.h"
#include "data/enums/skill_type.h"
#include "data/skills/skill_tables.h"
#include "engine/formats/json_records.h"
#include "engine/system/log.h"
#include "fight.h"
#include "fight/buffs/buff_system.h"
#include "fight/combat/death.h"
#include "fight/commands/character_control.h"
#include "fight/commands/gameplay.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/loot/loot_system.h"
#include "fight/skills/skill_parts.h"
#include "fight/skills/skill_system.h"
#include "fight/statistics/hero_stat_recording_system.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/profile/hero_stats.h"
#include "player/rewards/coins.h"
#include "player/rewards/remote_reward.h"

namespace GameLogic {
namespace {
using data::BaseStat, data::SkillImmunityType, data::TargetGroupType;

// A dinosaur that looks north and learns its skills in each test.
struct SkillsTest : testing::Test, Fight {
  TestFolder folder;
  Resources written;
  std::vector<std::unique_ptr<data::MonsterSkillDatabase>> tables;
  CharacterInstance& dino = monster("dino");
  Skills::SkillSystem& system = *Binder::NewSkillSystem;
  const double damage = dino.GetStat(BaseStat::SkillDamage);

  SkillsTest() {
    written.addFolder(folder);
    dino.Skills.clear();
    dino.Facing = {0, 0, 1};
    bystander();
  }

  // Gives the dinosaur the skill that `lines` describe, in the format of MonsterSkillDatabase. Returns the
  // skill.
  Skill& learn(const std::string& lines, SkillTree tree = {}) {
    const std::string name = "Skills" + std::to_string(tables.size());
    std::ofstream(folder / (name + ".txt")) << "dino\n" << lines;
    tables.push_back(
        std::make_unique<data::MonsterSkillDatabase>(written.table<data::MonsterSkillData>(name)));
    const auto& record = tables.back()->GetDefinitionByStringId("dino")->m_skills.at(0);
    dino.Skills.push_back(std::make_shared<Skill>(system.processor(), dino, record, std::move(tree)));
    return *dino.Skills.back();
  }
  bool use(size_t slot = 0) { return CmdActivateSkill(dino, slot); }
  CharacterInstance& sturdy(Vector3 at) {
    auto& soldier = defender(at);
    soldier.CurrentHp = 1e6;
    return soldier;
  }
  double taken(const CharacterInstance& target) const { return (1e6 - target.CurrentHp) / damage; }
};

TEST_F(SkillsTest, ASkillHitsExactlyTheTargetsInItsArea) {
  auto &ahead = sturdy({0, 0, 5}), &aside = sturdy({5, 0, 0}), &behind = sturdy({0, 0, -5});
  const struct {
    const char* area;
    bool ahead, aside, behind;
  } areas[] = {{"area=Circle radius=3", false, false, false},
               {"area=Circle radius=6", true, true, true},
               {"area=Circle position=0,0,4 radius=2", true, false, false},
               {"area=Cone radius=6 degrees=90", true, false, false},
               {"area=Cone radius=6 degrees=90 rotation=90", false, true, false},
               {"area=Rect position=0,0,4 width=2 height=6", true, false, false},
               {"area=Rect width=12 height=2", false, true, false},
               {"area=Rect width=12 height=12", true, true, true},
               {"area=Rect width=12 height=12 pattern=Agro", true, false, false},
               {"area=Global", true, true, true}};
  for (auto& [area, hitsAhead, hitsAside, hitsBehind] : areas) {
    dino.Skills.clear();
    learn("  blow\n    once\n      step\n        AddTargets " + std::string(area) +
          "\n        DealDamage effect=damage_200\n");
    for (auto* one : {&ahead, &aside, &behind}) one->CurrentHp = 1e6;
    ASSERT_TRUE(use()) << area;
    EXPECT_NEAR(taken(ahead), hitsAhead ? 2 : 0, 0.05) << area;
    EXPECT_NEAR(taken(aside), hitsAside ? 2 : 0, 0.05) << area;
    EXPECT_NEAR(taken(behind), hitsBehind ? 2 : 0, 0.05) << area;
    frames(10);
  }
}

TEST_F(SkillsTest, ASkillWithTwoUsesWaitsForTheSecondTapBeforeItCoolsDown) {
  auto& soldier = sturdy({0, 0, 2});
  Skill& skill = learn(R"(  kicks  m_cooldown=10
    left
      step
        AddTargets  radius=5
        DealDamage  effect=damage_100
    right  m_usableTime=2
      step
        ClearTargets
        AddTargets  radius=5
        DealDamage  effect=damage_200
)");
  EXPECT_TRUE(use());
  EXPECT_FALSE(use()) << "the skill is still running";
  frames(10);
  EXPECT_FALSE(skill.IsOnCooldown());
  EXPECT_TRUE(system.processor().GetActiveAbility(skill)->IsInSequenceUsableTime());
  EXPECT_TRUE(use());
  frames(2);
  EXPECT_NEAR(taken(soldier), 3, 0.05);
  EXPECT_NEAR(skill.CooldownTimeRemaining, 10, 0.1);
  skill.ReduceCooldownByPercentage(0.2f);
  EXPECT_NEAR(skill.CooldownTimeRemaining, 8, 0.1);
  frames(10);
  EXPECT_FALSE(use());

  skill.ResetCooldown();
  EXPECT_TRUE(use());
  frames(105);
  EXPECT_FALSE(skill.IsOnCooldown()) << "the second tap is still possible";
  frames(10);
  EXPECT_TRUE(skill.IsOnCooldown()) << "without a second tap the skill cools down";
}

TEST_F(SkillsTest, WithoutCooldownsASkillIsReadyAtOnce) {
  learn("  stomp  m_cooldown=10\n    once\n      step\n        PlayAnimation pose\n");
  App::ConfigApp::CHEAT_NO_SKILL_COOLDOWNS = true;
  for (int i = 0; i < 2; ++i) {
    EXPECT_TRUE(use());
    frames(50);
  }
  App::ConfigApp::CHEAT_NO_SKILL_COOLDOWNS = false;
}

TEST_F(SkillsTest, UsesAndKillsAreCountedForEachSkill) {
  make<HeroStatRecordingSystem>();
  auto& weak = defender({0, 0, 2});
  sturdy({0, 0, 2});
  learn("  stomp\n    once\n      step\n        AddTargets radius=5\n        DealDamage effect=damage_500\n");
  learn("  surf\n    once\n      step\n        PlayAnimation pose\n");
  weak.CurrentHp = 1;
  HeroStats& stats = *player.progress.CumulativeHeroStats;
  // Older versions of the game counted skills by other names. These must not disturb the new counts.
  stats = fromJsonLenient<HeroStats>(readJson(R"({"SkillActivationCounts": {"NONE": 90},
                                           "SkillDamageCounts": {"Leap": 1e99}})"),
                                     "stats", logError);
  EXPECT_FALSE(stats.getMostUsedSkill());
  ASSERT_TRUE(use(0));
  for (int i = 0; i < 2; ++i) {
    frames(50);
    EXPECT_TRUE(use(1));
  }
  EXPECT_EQ(stats.SkillMinionKills.at("stomp"), 1);
  stats = fromJsonLenient<HeroStats>(toJson(stats), "stats", logError);
  ASSERT_TRUE(stats.getMostUsedSkill() && stats.getMostDeadlySkill());
  EXPECT_EQ(stats.getMostUsedSkill()->m_id, "surf");
  EXPECT_EQ(stats.getMostDeadlySkill()->m_id, "stomp");
}

// The target may stand where the monster cannot go, such as in a house. The dash must still end.
TEST_F(SkillsTest, ADashThatCannotArriveEnds) {
  sturdy({0, 0, 40});
  learn(R"(  run
    once
      step
        MoveSelf  autoTarget=yes pattern=Furtherest direct=yes range=60 seconds=0.3
)");
  ASSERT_TRUE(use());
  frames(10);
  EXPECT_TRUE(dino.IsExecutingMovement);
  frames(20);
  EXPECT_FALSE(dino.IsExecutingSkill || dino.ExternallyControlled.on());
}

// The fixture then destroys the scene, and with it the monster's body, while the dash still runs.
TEST_F(SkillsTest, ADashEndsSafelyWhenTheSceneIsDestroyed) {
  learn(R"(  run
    once
      step
        MoveSelf  amount=14 drag=0.5
)");
  ASSERT_TRUE(use());
  frames(3);
  ASSERT_TRUE(dino.IsExecutingMovement);
}

// Stops the skill in three ways. The caster must be free afterwards, and the target must take no more damage.
TEST_F(SkillsTest, AnInterruptedSkillFreesItsCasterAndStopsItsDamage) {
  auto& soldier = sturdy({0, 0, 30});
  soldier.Facing = {0, 0, 1};
  const auto layer = dino.PhysicsBody->object().layer;
  learn(R"(  run
    once
      step
        AddTargets    radius=40
        DealDamageOverTime  effect=damage_200 seconds=2 every=0.5
        MoveSelf      amount=14 drag=0.5
        Wait          seconds=100
)");
  const std::function<void()> ends[] = {[&] { system.processor().StopCharacterSkills(dino, false); },
                                        [&] { CmdStartCounterSkill(dino, 0.1f); },
                                        [&] { CmdKillCharacter(dino, {}); }};
  for (auto& end : ends) {
    dino.Skills[0]->ResetCooldown();
    soldier.CurrentHp = 1e6;
    ASSERT_TRUE(use());
    frames(10);
    EXPECT_TRUE(dino.IsExecutingSkill && dino.IsExecutingMovement && dino.ExternallyControlled.on());
    EXPECT_GT(length(dino.Velocity), 1);
    end();
    frames(1);
    EXPECT_FALSE(dino.IsExecutingSkill || dino.IsExecutingMovement || dino.ExternallyControlled.on());
    EXPECT_EQ(length(dino.Velocity), 0);
    EXPECT_EQ(dino.PhysicsBody->object().layer, layer);
    const double before = taken(soldier);
    frames(60);
    EXPECT_EQ(taken(soldier), before);
  }
}

// A skill that is interrupted while it charges has no effect, but still has to cool down.
TEST_F(SkillsTest, ASkillThatIsInterruptedWhileItChargesCoolsDown) {
  const Skill& skill = learn(R"(  run  m_cooldown=30
    once
      step
        Wait  seconds=1
)");
  CmdStartCounterSkill(dino, 0.1f);
  EXPECT_TRUE(skill.IsOnCooldown());
}

TEST_F(SkillsTest, DamageOverTimeComesInEqualParts) {
  auto& soldier = sturdy({0, 0, 2});
  learn(R"(  itch
    once
      step
        AddTargets  radius=5
        DealDamageOverTime  effect=damage_300 seconds=3 every=1
)");
  use();
  EXPECT_NEAR(taken(soldier), 1, 0.05) << "at once";
  frames(75);
  EXPECT_NEAR(taken(soldier), 2, 0.05);
  frames(200);
  EXPECT_NEAR(taken(soldier), 3, 0.05);
}

TEST_F(SkillsTest, LoopAndChanceActionsRunTheirActions) {
  auto& soldier = sturdy({0, 0, 2});
  learn(R"(  dice
    once
      step
        AddTargets  radius=5
        Loop  count=3
          DealDamage  effect=damage_100
        Chance  chance=0
          DealDamage  effect=damage_200
        Chance  chance=1
          DealDamage  effect=damage_1000
)");
  use();
  EXPECT_NEAR(taken(soldier), 3 + 2, 0.05);
}

// An open menu stops attacks, but not the skills that run already.
TEST_F(SkillsTest, SkillsGoOnWhileAMenuHoldsTheFight) {
  auto& soldier = sturdy({0, 0, 2});
  learn(R"(  fuse
    burn
      step
        AddTargets  radius=5
        Wait        seconds=0.4
        DealDamage  effect=damage_300
)");
  ASSERT_TRUE(use());
  frames(5);
  const Token menu = holdFight();
  EXPECT_EQ(taken(soldier), 0);
  frames(25);
  EXPECT_NEAR(taken(soldier), 3, 0.05);
}

const std::string spin = R"(  top
    spin
      step
        ActivateState  state=spinning
    m_states
      spinning  m_duration=0.5
        m_steps
          end
            AddTargets  radius=5
            DealDamage  effect=damage_300
)";

TEST_F(SkillsTest, TheLastBlowOfASkillComesUnlessItsCasterDies) {
  auto& soldier = sturdy({0, 0, 2});
  learn(spin);
  ASSERT_TRUE(use());
  frames(20);
  EXPECT_EQ(taken(soldier), 0);
  frames(10);
  EXPECT_NEAR(taken(soldier), 3, 0.05);
  ASSERT_TRUE(use());
  frames(5);
  CmdKillCharacter(dino, {});
  frames(40);
  EXPECT_NEAR(taken(soldier), 3, 0.05);
}

// If a skill's last blow came after the removal of its caster, it could start buffs without an owner.
TEST_F(SkillsTest, ASkillsLastBlowStrikesBeforeItsCasterIsRemoved) {
  auto& soldier = defender({0, 0, 2});
  soldier.CurrentHp = 1;
  learn(spin);
  ASSERT_TRUE(use());
  frames(5);
  CmdDestroyCharacter(dino);
  EXPECT_TRUE(soldier.IsDead);
  frames(2);
  EXPECT_EQ(Binder::BuffSystem->running(), 0);
}

// When the game starts anew during a fight, characters return to the pool while their skills still run.
TEST(EverybodysSkillsTest, EachSkillEndsWhenItsCasterReturnsToThePool) {
  const auto [monsters, defenders] = [] {
    const Fight tables;
    return std::pair(database<data::MonsterDatabase>().GetDefinitionIds(),
                     database<data::EnemyDatabase>().GetDefinitionIds());
  }();
  int used = 0;
  const auto use = [&](std::string_view id, bool isMonster, size_t slot, int frames) {
    Fight fight;
    auto& monster = fight.monster(isMonster ? id : "dino");
    auto& caster = isMonster ? monster : fight.defender({0, 0, 4}, id);
    for (const float z : {2.f, 5.f, 8.f}) fight.defender({0, 0, z});
    fight.bystander();
    if (slot >= caster.Skills.size()) return false;
    used += CmdActivateSkill(caster, slot);
    fight.frames(frames);
    Binder::CharacterPool->forceReturnAll();
    EXPECT_FALSE(caster.IsExecutingMovement || caster.ExternallyControlled.on()) << id << slot;
    return true;
  };
  for (const int frames : {5, 20}) {
    for (auto& id : monsters) {
      for (size_t slot = 0; use(id, true, slot, frames); ++slot) {
      }
    }
    for (auto& id : defenders) {
      for (size_t slot = 0; use(id, false, slot, frames); ++slot) {
      }
    }
  }
  EXPECT_GT(used, 100);
}

// Tries only the first and the third skill: the second skill of some monsters only protects them.
TEST(EverybodysSkillsTest, EachMonsterInterruptsABossWithTwoSkills) {
  const auto monsters = [] {
    const Fight tables;
    return database<data::MonsterDatabase>().GetDefinitionIds();
  }();
  for (auto& id : monsters) {
    for (const size_t slot : {0u, 2u}) {
      Fight fight;
      auto& monster = fight.monster(id);
      auto &boss = fight.defender({0, 0, 2}), &soldier = fight.defender({0.5f, 0, 2});
      boss.IsBoss = true;
      boss.CurrentHp = soldier.CurrentHp = 1e6;
      fight.hit(monster, 1, boss);  // some skills hit only those who have hurt the monster
      int interrupted = 0;
      const auto hear = skillEvents().SkillBreakActivated.connect([&](Fighter) { ++interrupted; });
      skillEvents().CharacterSkillChargeUpStarted(boss, 0.5f, 0.9f);
      CmdActivateSkill(monster, slot);
      for (int i = 0; i < 100 && !interrupted; ++i) fight.frames(1);
      EXPECT_EQ(interrupted, 1) << id << slot;
      Binder::CharacterPool->forceReturnAll();  // ends the skill, which may still move the monster
    }
  }
}

// A passive skill can contain waits. Each new event must run the whole skill again, with its waits.
TEST_F(SkillsTest, APassiveSkillRunsItsWaitsEachTime) {
  auto& soldier = sturdy({0, 0, 2});
  learn(R"(  sneeze
    m_passives
      often
        step
          m_trigger
            TimeLoopPerTime  seconds=1
          AddTargets  radius=5
          Loop  count=3
            DealDamage  effect=damage_100
            Wait        seconds=0.3
)");
  frames(60);
  EXPECT_NEAR(taken(soldier), 1, 0.05);
  frames(30);
  EXPECT_NEAR(taken(soldier), 3, 0.05);
  frames(150);
  EXPECT_NEAR(taken(soldier), 4 * 3, 0.1);
}

// Nodes of the skill tree change a skill for good. A state, such as `hot` below, changes it only for some
// seconds.
TEST_F(SkillsTest, SkillTreesAndStatesChangeASkillsNumbers) {
  const std::string rows = R"(  temper  m_cooldown=10
    shout
      step
        AddTargets near  radius=5
        DealDamage hit   effect=damage_100
        ActivateState    state=hot
    m_states
      hot  m_duration=1
        on
          shakes
    m_passives
      shakes  m_isEnabled=no
        shake
          m_trigger
            TimeLoopPerTime  seconds=0.3
          AddTargets    radius=5
          DealDamage    effect=damage_100
    m_skillTree
      harder
        1
          hit effect=damage_200
        2
          hit effect=damage_300
          temper m_cooldown=8
      longer
        1
          hot m_duration=2
      stronger
        1
          hit strength=1
        9
          hit strength=3
)";
  const auto nodes = [](int harder, int longer, int stronger = 0) {
    return SkillTree{.Nodes = {{.UnlockedLevelIndex = harder},
                               {.UnlockedLevelIndex = longer},
                               {.UnlockedLevelIndex = stronger}}};
  };
  auto& soldier = sturdy({0, 0, 2});
  const struct {
    SkillTree tree;
    double first, shakes, cooldown;
  } trees[] = {{{}, 1, 3, 10}, {nodes(1, 0), 2, 3, 10}, {nodes(9, 1), 3, 6, 8}, {nodes(1, 0, 5), 4, 3, 10}};
  for (auto& [tree, first, shakes, cooldown] : trees) {
    dino.Skills.clear();
    const Skill& skill = learn(rows, tree);
    soldier.CurrentHp = 1e6;
    use();
    EXPECT_NEAR(taken(soldier), first, 0.05);
    EXPECT_NEAR(skill.CooldownTimeRemaining, cooldown, 0.1);
    frames(200);
    EXPECT_NEAR(taken(soldier), first + shakes, 0.05);
  }

  dino.Skills.clear();
  learn(rows);
  soldier.CurrentHp = 1e6;
  use();
  auto& temper = dino.MonsterInstanceData->SkillTreeProgress.at(2);
  // The player unlocks a node of the skill tree while the skill runs. The node must take effect at the
  // skill's next use.
  temper.Nodes = nodes(1, 0).Nodes;
  collectionEvents().MonsterSkillUpgrade(dino.MonsterInstanceData, {});
  frames(20);
  ASSERT_TRUE(use());
  EXPECT_NEAR(taken(soldier), 1 + 2, 0.05);
}

// ---- Conditions that start or stop skills

// A dinosaur hits the soldier each time a condition holds. firings() returns how often this has happened.
struct SkillConditionTest : SkillsTest {
  CharacterInstance& soldier = sturdy({0, 0, 2});

  Skill& waitFor(const std::string& condition) {
    dino.Skills.clear();
    Skill& skill =
        learn("  watch\n    m_passives\n      always\n        step\n          m_trigger\n            " +
              condition + "\n          AddTargets  radius=5\n          DealDamage  effect=damage_100\n");
    soldier.CurrentHp = 1e6;
    return skill;
  }
  int firings() {
    frames(3);
    return int(std::lround(taken(soldier)));
  }
  void blow(CharacterInstance& target, data::DamageType type, Ref<Skill> by = {}) {
    CmdDealDamageToCharacter(
        dino, target, {.amount = 1, .damageType = type, .fromSkill = data::SkillType::Slam, .skill = by});
  }
};

TEST_F(SkillConditionTest, AttackHitConditionsHoldOnlyForTheirKindOfDamage) {
  using enum data::DamageType;
  const struct {
    const char* asksFor;
    bool melee, step, own, other;
  } hits[] = {{"AttackHit  normal=yes", true, false, false, false},
              {"AttackHit  footsteps=yes", false, true, false, false},
              {"AttackHit  skills=yes onlyThisSkill=yes", false, false, true, false},
              {"AttackHit  skills=yes notThisSkill=yes", false, false, false, true}};
  for (auto& [asksFor, melee, step, own, other] : hits) {
    const auto fires = [&](data::DamageType type, bool isOwn) {
      Skill& skill = waitFor(asksFor);
      Skill& another = learn("  idle\n    once\n      step\n        Wait\n");
      blow(soldier, type, type == Magic ? (isOwn ? &skill : &another) : nullptr);
      frames(1);  // only one frame: in the next one, the skill would react to its own damage
      return taken(soldier) > 0.5;
    };
    EXPECT_EQ(fires(Melee, false), melee) << asksFor;
    EXPECT_EQ(fires(Footstep, false), step) << asksFor;
    EXPECT_EQ(fires(Magic, true), own) << asksFor;
    EXPECT_EQ(fires(Magic, false), other) << asksFor;
  }
}

TEST_F(SkillConditionTest, EachConditionHoldsAtTheRightMoment) {
  waitFor("TimeLoopPerTime  seconds=0.5");
  frames(130);
  EXPECT_EQ(firings(), 5);
  waitFor("TimeLoopPerTime  seconds=0.35");
  frames(106, 1 / 30.);
  EXPECT_EQ(firings(), 10) << "a timer is exact at any frame length";

  waitFor("MonsterSwapped");
  EXPECT_EQ(firings(), 0);
  combatEvents().PlayerActiveCharacterSwitched(dino);
  EXPECT_EQ(firings(), 1);
  EXPECT_EQ(firings(), 1) << "once";

  waitFor("HealthThreshold  is=LessThan share=0.9");
  EXPECT_EQ(firings(), 0);
  dino.CurrentHp = dino.MaxLife() * 0.4;
  EXPECT_GT(firings(), 0);
  dino.CurrentHp = dino.MaxLife();

  waitFor("TargetEntersRange  radius=3");
  EXPECT_EQ(firings(), 1) << "the soldier is in range";
  EXPECT_EQ(firings(), 1) << "a soldier that stays in range counts once";
  defender({2, 0, 0}).CurrentHp = 1e6;
  EXPECT_EQ(firings(), 2);
}

TEST_F(SkillConditionTest, RangeConditionsFindBuildings) {
  auto& house = scene.root().addChild("House", false);
  house.layer = ::Layer::DestructibleStatics;
  house.add<Collider>().size = {2, 4, 2};
  house.setPosition({0, 2, 12});
  house.setActive(true);
  waitFor("TargetInRange  who=Buildings area=Rect position=0,0,5 width=2 height=10");
  EXPECT_EQ(firings(), 0);
  waitFor("TargetEntersRange  who=Buildings area=Rect position=0,0,5 width=2 height=10");
  house.setPosition({0, 2, 10.5f});
  EXPECT_EQ(firings(), 1);
  EXPECT_EQ(firings(), 1) << "a house that stays in range counts once";
}

TEST_F(SkillsTest, SkillsStopWhenABossComes) {
  learn("  shout\n    once\n      step\n        Wait  seconds=50\n");
  ASSERT_TRUE(use());
  gameplayEvents().GameplayStateChangeStarted(GameplayState::ACTION, GameplayState::ACTION);
  EXPECT_TRUE(dino.IsExecutingSkill);
  gameplayEvents().GameplayStateChangeStarted(GameplayState::ACTION, GameplayState::BOSS_START);
  EXPECT_FALSE(dino.IsExecutingSkill);
  EXPECT_EQ(dino.Skills.size(), 1u);
}

// ---- Status effects and triggers

struct StatusTest : SkillsTest {
  CharacterInstance& soldier = sturdy({0, 0, 2});

  std::shared_ptr<StatusEffect> effect(const data::SkillEffectData& record, data::StackType stack = {},
                                       int limit = 1, float duration = 1) {
    auto made = createStatusEffectIfAny(record);
    made->StackType = stack;
    made->StackLimit = limit;
    made->Duration = duration;
    made->Origin = StatusEffectOriginEnum::SKILL;
    return made;
  }
  static data::SkillEffectData slow(float share) {
    data::SkillEffectData effect;
    effect.m_effectMovementSpeed = -share;
    return effect;
  }
  void lay(const std::shared_ptr<StatusEffect>& one) {
    system.StatusEffectProcessor.ActivateStatusEffect(one, soldier);
  }
};

TEST_F(StatusTest, StatusEffectsAreFoundByTheirCaster) {
  const auto first = effect(slow(0.1f), data::StackType::None, 0);
  const auto second = effect(slow(0.2f), data::StackType::None, 0);
  first->Caster = second->Caster = dino;
  lay(first);
  lay(second);
  const auto found = system.StatusEffectProcessor.GetActiveStatModifiers(dino);
  ASSERT_EQ(found.size(), 2u);
  EXPECT_EQ(found[0]->StatusEffect, second) << "the latest effect comes first";
  EXPECT_TRUE(system.StatusEffectProcessor.GetActiveStatModifiers(soldier).empty());
}

TEST_F(StatusTest, StatusEffectsStackByTheirStackType) {
  using enum data::StackType;
  const struct {
    data::StackType stack;
    int limit;
    size_t afterThree;
    float elapsed;  // seconds since the oldest remaining effect began or was renewed
  } stacks[] = {{None, 0, 3, 0.4f}, {Stack, 2, 2, 0.4f}, {Replace, 0, 1, 0}, {ReApply, 0, 1, 0}};
  for (auto& [stack, limit, afterThree, elapsed] : stacks) {
    const auto one = effect(slow(0.1f), stack, limit);
    lay(one);
    frames(10);
    lay(one);
    frames(10);
    lay(one);
    ASSERT_EQ(soldier.StatusEffects.size(), afterThree) << nameOf(stack);
    EXPECT_NEAR(soldier.StatusEffects[0]->TimeElapsed, elapsed, 0.03) << nameOf(stack);
    frames(60);
    EXPECT_TRUE(soldier.StatusEffects.empty()) << nameOf(stack);
  }
}

TEST_F(StatusTest, StatusEffectsChangeStatsAndGiveImmunity) {
  const double speed = soldier.GetStat(BaseStat::MovementSpeed);
  data::SkillEffectData fast;
  fast.m_effectMovementSpeed = 0.5f;
  lay(effect(fast));
  EXPECT_NEAR(soldier.GetStat(BaseStat::MovementSpeed), speed * 1.5, 0.05);
  frames(60);
  EXPECT_NEAR(soldier.GetStat(BaseStat::MovementSpeed), speed, 0.05);

  const auto immune = [&](SkillImmunityType category) {
    data::SkillEffectData record;
    record.m_immuneToCategoryId = category;
    lay(effect(record));
  };
  immune(SkillImmunityType::StatModifier_MovementSpeed);
  immune(SkillImmunityType::Damage);
  immune(SkillImmunityType::Heal);
  lay(effect(slow(0.5f)));
  hit(soldier, 10, dino);
  // The soldier has more health than its maximum. Healing would lower its health to that maximum, but the
  // soldier is immune to healing.
  CmdHeal(soldier, 10, true);
  EXPECT_NEAR(soldier.GetStat(BaseStat::MovementSpeed), speed, 0.05);
  EXPECT_EQ(taken(soldier), 0);
  frames(60);
  hit(soldier, 10, dino);
  EXPECT_GT(taken(soldier), 0);
}

// The effect lasts only for seconds, so it must not double the coins of missions and offline earnings.
TEST_F(StatusTest, ACoinEffectDoublesOnlyTheCoinsOfTheFight) {
  const double promised = coinFactorWithoutSkillEffects(player);
  const double falls = CalculateStandardCoinRoll(1000, 1, true);
  data::SkillEffectData coins;
  coins.m_effectSoftCurrencyForDestroyingEnemies = 1;
  system.StatusEffectProcessor.ActivateStatusEffect(effect(coins), dino);
  EXPECT_NEAR(CalculateStandardCoinRoll(1000, 1, true), 2 * falls, 1);
  EXPECT_DOUBLE_EQ(coinFactorWithoutSkillEffects(player), promised);
  EXPECT_EQ(OnlineSaveLoadHelper::RemotePassiveProgressToLocal({.PassiveCoinReward = 1000}).PassiveCoinReward,
            falls);
}

// When a character is removed, the pool uses its object again for the next defender, which must begin without
// effects.
TEST_F(StatusTest, StatusEffectsEndWhenTheirVictimIsRemoved) {
  data::SkillEffectData stun;
  stun.m_stun = true;
  const auto blow = effect(stun, {}, 1, 0);
  blow->Caster = dino;
  lay(blow);
  frames(100);
  EXPECT_TRUE(soldier.Stunned());
  EXPECT_TRUE(system.StatusEffectProcessor.GetStunExistsOnCaster(dino));
  EXPECT_FALSE(system.StatusEffectProcessor.GetStunExistsOnCaster(soldier))
      << "the soldier is the victim, not the caster";
  const auto* record = &soldier;
  CmdDestroyCharacter(soldier);
  for (int i = 0; i < 100; ++i) {
    auto& next = defender({0, 0, 2});
    EXPECT_FALSE(next.Stunned());
    if (&next == record) return;
  }
  FAIL() << "the soldier's object was not used again";
}

TEST_F(SkillsTest, ATriggerCountsTheSecondsSinceItsConditionsLastHeld) {
  data::SkillTriggerData record;
  SkillTrigger always(learn("  stomp\n"), record);
  always.Update(0.5f);
  EXPECT_EQ(always.GetTimeSinceTriggered(), 0.5f);
  EXPECT_FALSE(always.IsTriggeredNotEmpty());
  EXPECT_TRUE(always.IsTriggered());
  EXPECT_EQ(always.GetTimeSinceTriggered(), 0);

  record.m_conditions = {{.m_type = data::SkillConditionType::UserActivated, .m_id = "tap"}};
  EXPECT_EQ(SkillTrigger(*dino.Skills.back(), record).LogConditions(), "ID: tap, DESC: UserActivated\n");
}

// ---- Skills of the squad

TEST_F(SkillsTest, SquadPerksStrengthenAllMonstersOfTheSquad) {
  struct Owner : Component {};
  Skills::PerkProcessor perks(make<Owner>());
  std::ofstream(folder / "Perks.txt") << (R"(strong
  m_passives
    always
      step
        m_trigger
          TimeLoopPerTime  seconds=1
        AddTargets  who=Self
        ApplyStatModification  effect=attack_20 duration=2 stack=Replace
)");
  const data::PerkSkillDatabase table(written.table<data::PerkSkillData>("Perks"));
  Skill strong(perks, {}, *table.GetDefinitionByStringId("strong"));
  auto& gorilla = monster("gorilla");
  const double before = gorilla.DamagePerHit();
  for (int i = 0; i < 60; ++i) {
    perks.Update(0.02f);
    frames(1);
  }
  EXPECT_NEAR(gorilla.DamagePerHit(), before * 1.2, 0.05)
      << "monsters that are not in the fight get the effect too";
  EXPECT_EQ(dino.StatusEffects.size(), 1u);
  system.StatusEffectProcessor.deactivateStatusEffectsFrom("strong");
  EXPECT_TRUE(dino.StatusEffects.empty() && gorilla.StatusEffects.empty());
}
}  // namespace
}  // namespace GameLogic
