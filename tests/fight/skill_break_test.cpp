#include "ai/casting.h"
#include "fight.h"
#include "fight/combat/death.h"
#include "fight/combat/skill_break_system.h"
#include "fight/commands/skills.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/phases/time_system.h"
#include "fight/skills/skill_system.h"
#include "player/tables/database.h"

namespace {
using namespace GameLogic;

// A boss charges a skill for a second, and hits everybody around it half a second later.
struct SkillBreaks : testing::Test, Fight {
  static constexpr size_t Stomp = 1;
  CharacterInstance &dino = monster("dino"), &boss = defender({0, 0, 2}, "dino_boss");
  SkillBreakSystem& breaks = *Binder::SkillBreakSystem;
  int interrupted = 0;
  Subscription hears = skillEvents().SkillBreakActivated.connect([this](Fighter) { ++interrupted; });

  SkillBreaks() {
    boss.IsBoss = true;
    boss.CurrentHp = 1e9;
    bystander();
  }
  void charge() {
    // The monster's skill may have pushed one of them away.
    dino.PhysicsBody->object().setPosition({});
    boss.PhysicsBody->object().setPosition({0, 0, 2});
    dino.Skills[Stomp]->ResetCooldown();
    boss.Skills[Stomp]->ResetCooldown();
    boss.PhysicsBody->start(AiView::PerformSkillAfterDelay(boss, Stomp, 1, 0.5f));
  }
  void pass(double seconds) { frames(int(std::lround(seconds * 50))); }
  bool isHurt() const { return dino.CurrentHp < dino.MaxLife(); }
};

// The dino's Stomp hits 0.5 s after the tap.
TEST_F(SkillBreaks, AHitInterruptsTheBossUntilItsBlow) {
  const std::pair<double, bool> taps[] = {{0.1, true}, {0.5, true}, {0.8, true}, {1.4, false}};
  for (const auto& [tapped, isInTime] : taps) {
    interrupted = 0;
    dino.CurrentHp = dino.MaxLife();
    charge();
    pass(tapped);
    EXPECT_TRUE(CmdActivateSkill(dino, Stomp)) << tapped;
    pass(3);
    EXPECT_EQ(interrupted, isInTime) << tapped;
    EXPECT_EQ(isHurt(), !isInTime) << tapped;
  }
}

TEST_F(SkillBreaks, OnlyABossThatChargesIsInterrupted) {
  auto& soldier = defender({0, 0, 2.5f});
  soldier.CurrentHp = 1e9;
  skillEvents().CharacterSkillChargeUpStarted(soldier, 1, 0.5f);
  ASSERT_TRUE(CmdActivateSkill(dino, Stomp));
  pass(1);
  EXPECT_TRUE(dino.Skills[Stomp]->IsOnCooldown()) << "the skill has hit both";
  EXPECT_EQ(interrupted, 0);
}

TEST_F(SkillBreaks, ABossThatDiesOrDisappearsChargesNoLonger) {
  auto& second = defender({2, 0, 0}, "dino_boss");
  second.IsBoss = true;
  skillEvents().CharacterSkillChargeUpStarted(second, 1, 0.5f);
  pass(0.1);
  ASSERT_TRUE(breaks.CanBossBeInteruppted(second));
  CmdKillCharacter(second, {});
  pass(0.1);
  EXPECT_FALSE(breaks.activeCharge());
  charge();
  pass(0.5);
  ASSERT_TRUE(breaks.activeCharge());
  CmdDestroyCharacter(boss);
  EXPECT_FALSE(breaks.activeCharge());
}

TEST_F(SkillBreaks, APauseDoesNotLengthenTheTimeToInterruptTheBoss) {
  charge();
  pass(0.5);
  const Token pause = Binder::TimeSystem->pause(PauseType::Default);
  EXPECT_TRUE(breaks.CanBossBeInteruppted(boss));
  pass(1.2);
  EXPECT_FALSE(breaks.CanBossBeInteruppted(boss));
}
}  // namespace
