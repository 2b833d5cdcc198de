#include <gtest/gtest.h>
#include <map>

#include "../engine/content/content_world.h"
#include "data/characters/limits.h"
#include "data/skills/skill_tables.h"
#include "data/skills/skill_texts.h"

using namespace data;

namespace {
constexpr std::string_view leap = R"(
dino
  leap  m_cooldown=9
    jump
      land
        m_trigger
          AnimationPointReached  point=Point_2
        AddTargets near  who=Enemies,Buildings area=Circle position=0,0,1 radius=3.5
        DealDamage hit   effect=damage_100
        MoveSelf shove   m_isEnabled=no amount=9
        Chance luck      chance=0.25
          Wait  seconds=2
    m_skillTree
)";

struct SkillDataTest : testing::Test, ContentWorld {
  // Returns the dino's skill "leap". `levels` lists the levels of the only node in the skill's tree.
  SkillData skill(const std::string& levels) {
    write("Skills", std::string(leap) + "      node\n" + levels);
    resources.clearCacheIfFilesChanged();
    const MonsterSkillDatabase skills(resources.table<MonsterSkillData>("Skills"));
    return skills.GetDefinitionByStringId("dino")->m_skills.at(0);
  }
  static const SkillActionData& action(const SkillData& skill, int index) {
    return skill.m_sequences.at(0).m_steps.at(0).m_actions.at(index);
  }
};
}  // namespace

TEST_F(SkillDataTest, EachTypeOfActionHasItsOwnFields) {
  const SkillData dino = skill("");
  const auto& near = std::get<SkillAction_AddTargets>(action(dino, 0).m_values);
  EXPECT_EQ(near.radius, 3.5f);
  EXPECT_TRUE(includes(near.who, TargetSelectionType::Buildings));
  EXPECT_FALSE(includes(near.who, TargetSelectionType::Allies));
  EXPECT_EQ(std::get<SkillAction_DealDamage>(action(dino, 1).m_values).effect, "damage_100");
  const auto& luck = action(dino, 3);
  EXPECT_EQ(std::get<SkillAction_Wait>(luck.m_nestedActions.at(0).m_values).seconds, 2);
  const auto& trigger = dino.m_sequences[0].m_steps[0].m_trigger.m_conditions.at(0);
  EXPECT_EQ(std::get<SkillCondition_AnimationPointReached>(trigger.m_values).point,
            SkillAnimationPointType::Point_2);

  EXPECT_EQ(dino.m_translateStringIdName, "DINO_SKILL_0_BASE_NAME");
  EXPECT_EQ(dino.m_skillTree.at(0).m_translateStringIdDescription, "DINO_SKILL_0_NODE_0_DESC");
}

TEST_F(SkillDataTest, UpgradesChangeTheFieldsThatTheyName) {
  const SkillData dino = skill(R"(        1
          near radius=4.5
          leap m_cooldown=7
        2
          shove amount=12
)");
  SkillData changed = dino;
  for (auto& level : dino.m_skillTree[0].m_levels) {
    for (auto& change : level.m_changes) applyChange(change, changed);
  }
  EXPECT_EQ(std::get<SkillAction_AddTargets>(action(changed, 0).m_values).radius, 4.5f);
  EXPECT_EQ(changed.m_cooldown, 7);
  EXPECT_TRUE(action(changed, 2).m_isEnabled);
  EXPECT_EQ(std::get<SkillAction_MoveSelf>(action(changed, 2).m_values).amount, 12);
  EXPECT_EQ(dino.m_cooldown, 9);
}

TEST_F(SkillDataTest, MissingLevelsAreInterpolated) {
  const SkillData dino = skill(R"(        1
          shove
          near radius=4 position=0,0,2
        5
          near radius=6 position=0,0,4
        6
          near radius=9
          leap m_cooldown=7
)");
  const auto radii = numbersOf({.component = "near", .field = "radius"}, dino, dino.m_skillTree.at(0), {});
  EXPECT_EQ(radii.levels, (std::vector{4., 4.5, 5., 5.5, 6., 9.}));
  SkillData third = dino;
  applyChange(dino.m_skillTree[0].m_levels.at(2).m_changes.at(0), third);
  EXPECT_EQ(std::get<SkillAction_AddTargets>(action(third, 0).m_values).position, (Vector3{0, 0, 3}));
}

TEST_F(SkillDataTest, DescriptionsGetTheNumbersOfEachLevel) {
  const SkillData dino = skill(R"(        1
          hit effect=damage_250
        2
          hit effect=damage_400
          near radius=6
)");
  const auto damaging = [](const char* id, float damage) {
    SkillEffectData effect;
    effect.m_id = id;
    effect.m_dealDamage = damage;
    return effect;
  };
  const SkillEffectDatabase effects(
      {damaging("damage_100", 1), damaging("damage_250", 2.5f), damaging("damage_400", 4)});
  const auto& node = dino.m_skillTree.at(0);

  const auto damage = numbersOf({.component = "hit", .field = "effect"}, dino, node, effects);
  EXPECT_EQ(damage.base, 1);
  EXPECT_EQ(damage.levels, (std::vector{2.5, 4.0}));
  const auto radius = numbersOf({.component = "near", .field = "radius"}, dino, node, effects);
  EXPECT_EQ(radius.base, 3.5);
  EXPECT_EQ(radius.levels, std::vector{6.0});
}

// Skills can weaken defenders only down to a cap. The player would pay for a level beyond it, and get
// nothing.
TEST_F(SkillDataTest, NoLevelWeakensDefendersBeyondTheCap) {
  Resources game({"content"});
  const MonsterSkillDatabase monsters(game.table<MonsterSkillData>(MonsterSkillData::table));
  const SkillEffectDatabase effects(game.table<SkillEffectData>(SkillEffectData::table));
  const DebuffCapDatabase caps(game.table<DebuffCapData>(DebuffCapData::table));
  const auto weakens = [&](const SkillChangeData& change, SkillData skill) {
    applyChange(change, skill);
    const SkillComponent component = requireComponent(skill, change.m_changeId);
    if (component.type != &typeOf<SkillActionData>()) return false;
    const auto* laid = std::get_if<SkillAction_ApplyStatusEffect>(
        &static_cast<SkillActionData*>(component.record)->m_values);
    const auto* effect = laid ? effects.GetDefinitionByStringId(laid->effect) : nullptr;
    return effect && std::ranges::any_of(namesOf(BaseStat{}), [&, stat = 0](auto&) mutable {
             const auto which = BaseStat(stat++);
             return 1 + effect->GetEffectForStat(which) * laid->strength <
                    caps.GetDefinitionByStringId("enemy")->minDebuffFactor(which) - 1e-3;
           });
  };
  for (auto& monster : monsters.Definitions()) {
    for (auto& skill : monster.m_skills) {
      for (auto& node : skill.m_skillTree) {
        for (auto& level : node.m_levels) {
          for (auto& change : level.m_changes)
            EXPECT_FALSE(weakens(change, skill)) << monster.m_id << ' ' << node.m_id << ' ' << level.m_level;
        }
      }
    }
  }
}

// If two nodes set the same value, a point that the player spends on one of them would undo the other one.
TEST_F(SkillDataTest, NoTwoNodesSetTheSameValue) {
  Resources game({"content"});
  const MonsterSkillDatabase monsters(game.table<MonsterSkillData>(MonsterSkillData::table));
  for (auto& monster : monsters.Definitions()) {
    for (auto& skill : monster.m_skills) {
      std::map<std::pair<std::string, std::string>, std::string> changedBy;
      for (auto& node : skill.m_skillTree) {
        for (auto& level : node.m_levels) {
          for (auto& change : level.m_changes) {
            for (auto& [field, value] : change.m_values)
              EXPECT_EQ(changedBy.try_emplace({change.m_changeId, field}, node.m_id).first->second, node.m_id)
                  << monster.m_id << ' ' << skill.m_id << ' ' << change.m_changeId << ' ' << field;
          }
        }
      }
    }
  }
}

TEST_F(SkillDataTest, ReportsMistakesInSkills) {
  const std::pair<std::string, std::string> slips[] = {
      {"near raduis=4", "near: there is no field 'raduis'; did you mean 'radius'?"},
      {"near radius=wide", "near: radius=wide: a number expected"},
      {"far radius=4", "far: the skill has nothing of this name"},
  };
  for (auto& [change, problem] : slips) {
    EXPECT_EQ(failure([&] { skill("        1\n          " + change + "\n"); }), "dino: leap: " + problem);
  }
  EXPECT_EQ(
      failure([&] { skill("        1\n          near\n        4\n          near radius=7\n"); }),
      "dino: leap: near: level 1 needs a number for 'radius', from which those of the missing levels are "
      "calculated");
  write("Twins",
        "dino\n  leap\n    a\n      s\n        Wait hit seconds=1\n        Wait hit seconds=2\n"
        "    m_skillTree\n      n\n        1\n          hit seconds=3\n");
  EXPECT_EQ(failure([&] { MonsterSkillDatabase(resources.table<MonsterSkillData>("Twins")); }),
            "dino: leap: hit: the skill has several things of "
            "this name");
  write("Blank", "dino\n  leap\n    a\n      s\n        CreateVfx puff effect=dust\n");
  EXPECT_EQ(failure([&] { MonsterSkillDatabase(resources.table<MonsterSkillData>("Blank")); }),
            "dino: leap: CreateVfx puff: the skill's m_visualEffects has no 'dust'");
  write("Misnamed",
        "dino\n  leap\n    a\n      s\n        Wait rest seconds=1\n    m_translatedStringVals\n      rest "
        "secnds\n");
  EXPECT_EQ(failure([&] { MonsterSkillDatabase(resources.table<MonsterSkillData>("Misnamed")); }),
            "dino: leap: rest: there is no field 'secnds'");
  write("Unfit", "dino\n  leap\n    a\n      s\n        Wait radius=4\n");
  EXPECT_EQ(failure([&] { resources.table<MonsterSkillData>("Unfit"); }),
            "Unfit.txt:5: dino/leap/a/s/Wait: there is no field 'radius'");
}
