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
  enum Skills : size_t { Surf, Stomp, Temper };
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

TEST_F(SkillBreaks, ATapInterruptsTheBossUntilItsBlow) {
  for (const double late : {0.1, 0.5, 0.9, 1.1, 1.3, 1.4}) {
    interrupted = 0;
    charge();
    pass(late);
    EXPECT_TRUE(CmdActivateSkill(dino, Stomp)) << late;
    pass(0.6);
    EXPECT_EQ(interrupted, 1) << late;
    pass(2.5);
    EXPECT_FALSE(isHurt()) << late;
  }
  charge();
  pass(1.7);
  EXPECT_TRUE(isHurt()) << "nobody has interrupted the boss";
}

// Otherwise, players who tap all the time would interrupt most charged skills by chance.
TEST_F(SkillBreaks, ATapBeforeTheChargeDoesNotInterruptTheBoss) {
  ASSERT_TRUE(CmdActivateSkill(dino, Stomp));
  pass(0.1);
  boss.PhysicsBody->start(AiView::PerformSkillAfterDelay(boss, Stomp, 1, 0.5f));
  pass(1);
  EXPECT_TRUE(dino.Skills[Stomp]->IsOnCooldown()) << "the skill has hit the boss";
  EXPECT_TRUE(breaks.CanBossBeInteruppted(boss));
  EXPECT_EQ(interrupted, 0);
}

TEST_F(SkillBreaks, ABossThatDisappearsChargesNoLonger) {
  charge();
  pass(0.5);
  ASSERT_TRUE(breaks.activeCharge());
  CmdDestroyCharacter(boss);
  EXPECT_FALSE(breaks.activeCharge());
}

TEST_F(SkillBreaks, TheBossWaitsNoLongerForASkillThatFails) {
  const auto moveAway = [&] { dino.PhysicsBody->object().setPosition({0, 0, -9}); };
  const auto stop = [&] { Binder::NewSkillSystem->processor().StopCharacterSkills(dino, false); };
  const auto die = [&] { CmdKillCharacter(dino, {}); };
  const std::pair<const char*, std::function<void()>> failures[] = {
      {"misses", moveAway}, {"is stopped", stop}, {"loses its user", die}};
  for (auto& [what, happens] : failures) {
    charge();
    pass(1.2);
    ASSERT_TRUE(CmdActivateSkill(dino, Stomp)) << what;
    pass(0.1);
    EXPECT_TRUE(breaks.isHeldBack(boss)) << what;
    const double left = breaks.activeCharge()->secondsLeft;
    happens();
    pass(1);
    EXPECT_FALSE(breaks.isHeldBack(boss)) << what;
    EXPECT_GT(left, 0.1) << "the charge stands still, too";
    pass(2);
    EXPECT_FALSE(boss.IsExecutingSkill) << what;
    EXPECT_TRUE(boss.Skills[Stomp]->IsOnCooldown()) << "the boss has completed its skill";
  }
  EXPECT_EQ(interrupted, 0);
}

TEST_F(SkillBreaks, APauseChangesNothingForABossThatWaits) {
  Binder::TimeSystem = make<TimeSystem>();
  charge();
  pass(1.4);
  CmdActivateSkill(dino, Stomp);
  pass(0.1);
  {
    const Token pause = Binder::TimeSystem->pause(PauseType::Default);
    pass(5);
  }
  EXPECT_TRUE(breaks.isHeldBack(boss));
  pass(0.6);
  EXPECT_EQ(interrupted, 1);
}

TEST_F(SkillBreaks, TheBossWaitsOnceIfThePlayerChangesMonsters) {
  charge();
  pass(0.5);
  const double left = breaks.activeCharge()->secondsLeft;
  for (int changes = 0; changes < 6; ++changes) {
    combatEvents().PlayerActiveCharacterSwitched(dino);
    EXPECT_EQ(breaks.isHeldBack(boss), changes < 5) << changes;
    pass(0.125);
  }
  EXPECT_NEAR(breaks.activeCharge()->secondsLeft, left - 0.15, 0.05);
  pass(1);
  EXPECT_TRUE(isHurt()) << "nobody has interrupted the boss";
}

TEST_F(SkillBreaks, ADeadBossHoldsNobodyUp) {
  charge();
  pass(1.2);
  CmdActivateSkill(dino, Stomp);
  CmdKillCharacter(boss, {});
  pass(0.1);
  EXPECT_FALSE(breaks.activeCharge());
  auto& second = defender({2, 0, 0}, "dino_boss");
  second.IsBoss = true;
  skillEvents().CharacterSkillChargeUpStarted(second, 0.1f, 0.1f);
  pass(0.6);
  EXPECT_EQ(interrupted, 1) << "the same skill interrupts another boss that charges meanwhile";
}

TEST_F(SkillBreaks, ASkillThatHitsNobodyInterruptsTheBossToo) {
  charge();
  pass(1.3);
  ASSERT_TRUE(CmdActivateSkill(dino, Temper));
  EXPECT_FALSE(CmdActivateSkill(dino, Stomp)) << "the skill that is about to interrupt the boss goes on";
  pass(0.6);
  EXPECT_EQ(interrupted, 1);
  pass(2.5);
  EXPECT_FALSE(isHurt());
}
}  // namespace
