#include "data/economy/prestige.h"
#include "data/enums/perk_type.h"
#include "fight.h"
#include "fight/characters/enemy_instance_data.h"
#include "fight/combat/attack.h"
#include "fight/commands/character_control.h"
#include "fight/commands/gameplay.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill.h"

namespace GameLogic {
namespace {
using data::DamageType, data::PerkType;

struct Damage : testing::Test, Fight {
  CharacterInstance& dino = monster("dino");
  CharacterInstance& soldier = defender({3, 0, 0});
  std::vector<DealtDamage> blows;
  Subscription hear =
      combatEvents().CharacterDealtDamage.connect([this](const DealtDamage& blow) { blows.push_back(blow); });
};

// Damage is reported with its fraction; only the health that is left is rounded.
TEST_F(Damage, HealthIsRoundedAndDamageIsNot) {
  const double nan = std::numeric_limits<double>::quiet_NaN();
  struct Case {
    double before, amount, after, told;
  };
  for (const auto& c : std::initializer_list<Case>{
           {10, 0.5, 10, 0.5}, {10, 1.5, 8, 1.5}, {10, -4, 10, 0}, {10, nan, 10, 0}, {3, 10, 0, 10}}) {
    soldier.CurrentHp = c.before;
    hit(soldier, c.amount, dino);
    EXPECT_EQ(soldier.CurrentHp, c.after) << c.amount;
    EXPECT_EQ(blows.back().amount, c.told);
  }
  EXPECT_TRUE(soldier.IsDead) << "the soldier is dead when hit() returns";
  const size_t told = blows.size();
  hit(soldier, 1, dino);
  EXPECT_EQ(blows.size(), told) << "a dead character takes no damage";
}

TEST_F(Damage, CriticalHitsRaiseDamageAndArmourLowersIt) {
  EXPECT_GT(dino.GetStat(data::BaseStat::CritDamage), 1);
  EXPECT_DOUBLE_EQ(DamageUtils::CalculateMeleeDamage(dino, true).amount,
                   dino.DamagePerHit() * dino.GetStat(data::BaseStat::CritDamage));
  Binder::BuffSystem->startBuff(
      soldier,
      {.BaseStat1 = data::BaseStatProperty::UniversalArmorBonus, .Modifier = 0.5f, .DurationSeconds = 1});
  hit(soldier, 3, dino);
  EXPECT_DOUBLE_EQ(blows.back().amount, 2) << "armour of 1.5 divides the damage";
}

TEST_F(Damage, FootstepsDoNotHurtBosses) {
  auto& boss = defender({0.5f, 0, 0}, "tank_v1_s2_01");
  boss.IsBoss = true;
  soldier.PhysicsBody->object().setPosition({-0.5f, 0, 0});
  DamageUtils::FootstepHit(dino);
  ASSERT_EQ(blows.size(), 1u);
  EXPECT_EQ(blows[0].target.get(), &soldier);
  EXPECT_EQ(blows[0].damageType, DamageType::Footstep);
}

// The game shows with red edges and a kick of the camera that the player has not interrupted a skill.
TEST_F(Damage, ASkillOfABossIsToldOnlyIfItHurts) {
  auto& boss = defender({5, 0, 0}, "dino_boss");
  boss.IsBoss = true;
  const auto isTold = [&](double share, Ref<Skill> skill) {
    dino.CurrentHp = dino.MaxLife();
    CmdDealDamageToCharacter(boss, dino, {.amount = share * dino.MaxLife(), .skill = skill});
    return blows.back().wasCharged;
  };
  const Ref<Skill> skill = *boss.Skills.front();
  EXPECT_TRUE(isTold(0.2, skill));
  EXPECT_FALSE(isTold(0.02, skill)) << "one of many weak hits";
  EXPECT_FALSE(isTold(0.2, {})) << "an ordinary hit";
}

TEST_F(Damage, NegativeHealingTakesNoHealth) {
  dino.CurrentHp = 11;
  CmdHeal(dino, -100, true);
  EXPECT_EQ(dino.CurrentHp, 11);
}

TEST_F(Damage, TheSquadHealsOnItsWayToADistantTarget) {
  combatEvents().PlayerActiveCharacterSwitched(dino);
  soldier.PhysicsBody->object().setPosition({20, 0, 0});
  dino.TargetCharacter = soldier;
  dino.CurrentHp = 1;
  frames(100);
  EXPECT_EQ(dino.CurrentHp, dino.MaxLife());
}

TEST_F(Damage, MonstersTakeNoDamageWhenNoDefenderIsLeft) {
  soldier.IsDead = true;
  hit(dino, 50);
  EXPECT_TRUE(blows.empty());
  bystander();
  hit(dino, 50);
  EXPECT_EQ(blows.size(), 1u);
}

TEST_F(Damage, NobodyIsHurtWhileABossIsIntroduced) {
  using enum GameplayState;
  for (const auto& [state, hurts] : {std::pair(BOSS_START, false), {BOSS_FIGHT, false}, {ACTION, true}}) {
    dungeon.CurrentGameplayState = state;
    for (auto* one : {&dino, &soldier}) {
      const double before = one->CurrentHp;
      hit(*one, 1, one == &dino ? soldier : dino);
      EXPECT_EQ(one->CurrentHp < before, hurts) << nameOf(state);
    }
  }
}

TEST_F(Damage, TheMonsterCannotDieInTheFirstTutorial) {
  dungeon.DungeonId = "T1";
  hit(dino, 1e9);
  EXPECT_EQ(dino.CurrentHp, 1);
  EXPECT_FALSE(dino.IsDead);
}

// A bite hits when 80 % of the time between two attacks has passed.
TEST_F(Damage, ABiteHitsAfterItsWindUpAndSplashesOnNeighbours) {
  auto& tough = defender({1.2f, 0, 0}, "tank_v1_s2_01");
  auto& beside = defender({1.2f, 0, 1}, "tank_v1_s2_02");
  CmdSetCharacterTarget(dino, tough);
  startAttack(dino, tough);
  EXPECT_TRUE(dino.isAttacking());
  const double windUp = 0.8 / dino.AttacksPerSecond();
  frames(int(windUp / 0.02) - 1);
  EXPECT_TRUE(blows.empty());
  frames(3);
  ASSERT_EQ(blows.size(), 2u);
  EXPECT_EQ(blows[0].damageType, DamageType::Melee);
  EXPECT_EQ(blows[0].target.get(), &tough);
  EXPECT_EQ(blows[1].damageType, DamageType::Cleave);
  EXPECT_EQ(blows[1].target.get(), &beside);
  EXPECT_DOUBLE_EQ(blows[1].amount, blows[0].amount * dino.GetStat(data::BaseStat::SplashDamage));
  EXPECT_FALSE(dino.isAttacking()) << "the attack has ended";
  EXPECT_EQ(tough.AttackedByCharacters, std::vector{Ref(dino)});

  // An attack misses a target that has walked away.
  startAttack(dino, tough);
  tough.PhysicsBody->object().setPosition({20, 0, 0});
  frames(60);
  EXPECT_EQ(blows.size(), 2u);
  // The target is out of reach now. A new attack on it must end at once, so that the monster can attack
  // others.
  startAttack(dino, tough);
  EXPECT_FALSE(dino.isAttacking());
}

TEST_F(Damage, ALateAttackDoesNotDelayTheNextOne) {
  const float period = float(1 / soldier.AttacksPerSecond());
  soldier.AttackCooldownTimer = -period * 1.2f;
  soldier.resetAttackTimer();
  EXPECT_NEAR(soldier.AttackCooldownTimer, period * 0.8f, 1e-5);
}

TEST_F(Damage, APerkMakesEachSecondBlowOfABossCritical) {
  bystander();
  soldier.IsBoss = true;
  soldier.BossPerks = {{PerkType::BossCriticalHit, 2}};
  std::vector<bool> crits;
  for (int i = 0; i < 4; ++i) {
    startAttack(soldier, dino);
    frames(120);
  }
  ASSERT_EQ(blows.size(), 4u);
  for (auto& blow : blows) crits.push_back(blow.critted);
  EXPECT_EQ(crits, (std::vector{false, true, false, true}));
  EXPECT_DOUBLE_EQ(blows[1].amount, blows[0].amount * soldier.GetStat(data::BaseStat::CritDamage));
}

// Compares the damage of a bite with tests/fight/blow.py, which calculates it from the tables alone.
TEST_F(Damage, ABiteDealsTheDamageThatTheTablesPromise) {
  const auto promised = [](const std::string& arguments) {
    FILE* script = popen(("python3 tests/fight/blow.py " + arguments).c_str(), "r");
    double number = 0;
    EXPECT_EQ(fscanf(script, "%lf", &number), 1);
    EXPECT_EQ(pclose(script), 0);
    return number;
  };
  const auto bite = [this] {
    auto& tank = defender({1.2f, 0, 0}, "tank_v1_s2_03");
    CmdSetCharacterTarget(dino, tank);
    dino.AttackCooldownTimer = 0;
    startAttack(dino, tank);
    frames(50);
    const auto& blow = blows.front();
    const double amount = blow.amount / (blow.critted ? dino.GetStat(data::BaseStat::CritDamage) : 1);
    Binder::DeathSystem->killCharacter(tank);
    blows.clear();
    return amount;
  };
  monster("gorilla");
  EXPECT_NEAR(bite(), promised("1 1 0 0 dino gorilla"), 1e-4);

  dino.MonsterInstanceData->SetEvoEnhancementLevel(8);
  player.squad.Stats.SetStatLevel(data::BaseStat::AttackDamage, 7);
  const auto& values = database<data::PrestigeBuffValuesDatabase>();
  for (int level = 1; level <= 2; ++level) {
    player.collection.PrestigeBuffs["buff_attack_damage"].push_back(
        {level, values.GetDefinitionByIndex(level - 1)->m_attackDamage});
  }
  EXPECT_NEAR(bite(), promised("1 8 7 2 dino gorilla"), 1e-4);
}

struct Shots : Damage {
  data::ProjectileData shot = *database<data::ProjectileDatabase>().GetDefinitionByStringId("SoldierBullet");

  Shots() { shot.m_damagePerHit = 5; }
  Ref<Projectile> shoot(CharacterInstance& by, Fighter at, Vector3 aim = {}) {
    Ref<Projectile> projectile = Binder::ProjectilePool->getObject();
    projectile->spawnUsingCurve(by, by.position() + Vector3{0, 1.5f, 0}, aim, shot, at);
    return projectile;
  }
};

TEST_F(Shots, AShotHitsOnlyTheOtherSideAndReturnsToThePool) {
  auto& tank = defender({1.5f, 0, 0}, "tank_v1_s2_01");  // stands between the soldier and the dinosaur
  shoot(soldier, dino);
  EXPECT_EQ(room.ActiveProjectiles.size(), 1u);
  frames(20);
  ASSERT_EQ(blows.size(), 1u);
  EXPECT_EQ(blows[0].target.get(), &dino);
  EXPECT_EQ(blows[0].amount, 5);
  EXPECT_EQ(tank.CurrentHp, tank.MaxLife());
  EXPECT_EQ(Binder::ProjectilePool->takenCount(), 0);
  EXPECT_TRUE(room.ActiveProjectiles.empty());

  // Remove the projectile's owner, as if the soldier had died after its shot. The projectile must not hit.
  shoot(soldier, dino)->OwningCharacter = {};
  frames(20);
  EXPECT_EQ(blows.size(), 1u);

  shoot(tank, dino);
  const size_t others = room.ActiveProjectiles.size();
  shoot(soldier, dino);
  destroyAllProjectiles(room, soldier);
  EXPECT_EQ(room.ActiveProjectiles.size(), others);
  destroyAllProjectiles(room);
  EXPECT_TRUE(room.ActiveProjectiles.empty());
}

TEST_F(Shots, HomingShotsFollowTheirTargetAndGrenadesFlyInACurve) {
  soldier.PhysicsBody->object().setPosition({12, 0, 0});
  shot.m_isHoming = true;
  shot.m_speed = 10;
  shoot(soldier, dino);
  frames(25);
  dino.PhysicsBody->object().setPosition({0, 0, 4});
  frames(60);
  EXPECT_EQ(blows.size(), 1u);

  shot.m_isHoming = false;
  shot.m_curveHeight = 3;
  float highest = 0;
  const auto grenade = shoot(soldier, dino, dino.position() + Vector3{0, 1, 0});
  for (int i = 0; i < 80 && blows.size() == 1; ++i) {
    frames(1);
    highest = std::max(highest, grenade->object().position().y);
  }
  EXPECT_EQ(blows.size(), 2u);
  EXPECT_GT(highest, 2.5f);
}

TEST_F(Shots, AStunningShotStunsItsTarget) {
  shot.m_stunDurationSeconds = 1;
  shoot(soldier, dino);
  frames(20);
  EXPECT_TRUE(dino.Stunned());
  frames(60);
  EXPECT_FALSE(dino.Stunned());
}
}  // namespace
}  // namespace GameLogic
