#include "fight.h"
#include "logic/characters/enemy_instance_data.h"
#include "logic/commands/character_control.h"
#include "logic/events/collection_events.h"
#include "logic/events/combat_events.h"
#include "logic/rewards/reward.h"

namespace GameLogic {
namespace {
using data::BaseStat;

struct Characters : testing::Test, Fight {};

TEST_F(Characters, HaveTheStatsOfTheirRowsAndTheSizeOfTheirBodies) {
  const auto& dino = monster("dino");
  EXPECT_EQ(dino.CurrentHp, dino.MaxLife());
  EXPECT_GT(dino.MaxLife(), 0);
  EXPECT_FLOAT_EQ(dino.Radius(), 0.5f * 1.75f);

  dino.MonsterInstanceData->SetEvoLevel(2);
  collectionEvents().MonsterEvoTierUp(dino.MonsterInstanceData, {});
  EXPECT_FLOAT_EQ(dino.Radius(), 0.8f * 1.75f);

  const auto& soldier = defender({5, 0, 0});
  EXPECT_FLOAT_EQ(soldier.Radius(), 0.25f);
  EXPECT_FLOAT_EQ(soldier.MaxLife(), 35 * double(dungeon.DistrictData->m_difficultyMultiplier));
  EXPECT_GT(soldier.muzzle().y, 0.3f);
  EXPECT_FLOAT_EQ(defender({8, 0, 0}, "combat_jeep_s1_01").Radius(), 1.05f);
  EXPECT_FLOAT_EQ(defender({0, 0, 5}, "bomb_bot_s1_01").AttackRange(), 0.1f);

  SpawningData boss;
  boss.Character = Binder::CharacterResources->getBoss("gorilla");
  boss.IsCityBoss = true;
  const data::BossData bossData{.m_bossEvo = 3, .m_bossHealthMultiplier = 2};
  boss.DistrictBossData = &bossData;
  const auto& gorilla = CmdSpawnCharacter(boss);
  EXPECT_TRUE(gorilla.IsBoss);
  EXPECT_EQ(gorilla.EvoLevel(), 3);
  EXPECT_FLOAT_EQ(gorilla.Radius(), 1.05f * 1.25f * 1.75f);
  const auto& evolved = database<data::MonsterEvoDatabase>().step(11);
  EXPECT_FLOAT_EQ(gorilla.MaxLife(), (1 + evolved.m_maxHealthIncrease) *
                                         (360 * 2 * double(dungeon.DistrictData->m_difficultyMultiplier)));
}

// Whoever held one before its return knows nothing of its next life.
TEST_F(Characters, ComeBackFromThePoolAsNew) {
  auto& soldier = defender({5, 0, 0});
  const Ref<CharacterInstance> before = soldier;
  const std::string id = soldier.Id;
  EXPECT_EQ(id.substr(0, 20), "Enemy_soldier_s1_01_");
  soldier.AttackSourceCounter = 7;
  soldier.IsDead = true;
  Binder::CharacterPool->returnObject(soldier);
  EXPECT_FALSE(before);
  EXPECT_FALSE(soldier.PhysicsBody->object().active());
  EXPECT_EQ(Binder::CharacterPool->taken(), 0);

  auto& next = defender({1, 0, 0});
  EXPECT_EQ(&next, &soldier);
  EXPECT_NE(next.Id, id);
  EXPECT_EQ(next.AttackSourceCounter, 0);
  EXPECT_FALSE(next.IsDead);
  EXPECT_EQ(next.PhysicsBody->AttachedCharacter.get(), &next);
}

TEST_F(Characters, WalkWhereTheyWantToAndStandInNobody) {
  auto& dino = monster("dino");
  std::vector<Ref<CharacterInstance>> soldiers;
  for (int i = 0; i < 12; ++i) soldiers.push_back(defender({10 + float(i % 4), 0, float(i / 4)}));
  for (int frame = 0; frame < 200; ++frame) {
    for (auto& soldier : soldiers) {
      CmdSetCharacterTarget(*soldier, dino, dino.position());
      const Vector3 way = groundDirection(soldier->position(), dino.position());
      CmdSetCharacterVelocityAndFacing(*soldier, way * soldier->MovementSpeed(), way);
    }
    frames(1, 1 / 30.);
  }
  for (auto& soldier : soldiers) {
    EXPECT_LT(DistBetween(*soldier, dino), 4);
    EXPECT_GT(DistBetween(*soldier, dino), dino.Radius());
    for (auto& other : soldiers) {
      if (other != soldier) EXPECT_GT(DistBetween(*soldier, *other), 0.4f);
    }
  }
  EXPECT_TRUE(errors.empty());
}

TEST_F(Characters, TellOnceWhomTheyAimAt) {
  auto& dino = monster("dino");
  auto& soldier = defender({5, 0, 0});
  int told = 0;
  const auto hold = combatEvents().CharacterTargetUpdated.connect(
      [&](Ref<CharacterInstance>, Ref<CharacterInstance>) { ++told; });
  CmdSetCharacterTarget(dino, soldier);
  CmdSetCharacterTarget(dino, soldier);
  EXPECT_EQ(told, 1);
  CmdSetCharacterTarget(dino, soldier, Vector3{1, 0, 0});
  EXPECT_EQ(told, 2);
}

TEST_F(Characters, FlyWhenTheyArePushedAndStayInTheCity) {
  auto& soldier = defender({27, 0, 0});
  soldier.PhysicsBody->start(CmdPushCharacter(soldier, {24, 0, 0}));
  EXPECT_TRUE(soldier.ExternallyControlled.on());
  frames(60);
  EXPECT_FALSE(soldier.ExternallyControlled.on());
  EXPECT_EQ(soldier.Velocity, Vector3{});
  EXPECT_GT(soldier.position().x, 28);
  EXPECT_LT(soldier.position().x, 31);

  // A push that ends early gives the character back.
  soldier.PhysicsBody->start(CmdPushCharacter(soldier, {-24, 0, 0}));
  soldier.PhysicsBody->stopRoutines();
  EXPECT_FALSE(soldier.ExternallyControlled.on());
}
}  // namespace
}  // namespace GameLogic
