// Tests the scene after a victory over a boss: the boss falls beside the squad's leader, then the whole squad
// cheers.
#include "../view/menu_fight.h"
#include "engine/content/resources.h"
#include "engine/space/navigation.h"
#include "fight/combat/berserk_system.h"
#include "fight/combat/death.h"
#include "fight/commands/skills.h"
#include "fight/squad/squad.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "online/server_error_popup.h"
#include "player/events/gameplay_events.h"
#include "player/events/shop_events.h"
#include "player/profile/hero_stats.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/stage/district_transition_effect.h"
#include "ui/stage/stage_screen.h"
#include "view/city/city_view.h"
#include "view/room/boss_fight_ending.h"

namespace PlayerView {
namespace {
using GameLogic::CharacterInstance;

struct BossVictoryTest : testing::Test, MenuFight {
  CharacterInstance& dino = monster("dino");
  VirtualCameraController& controller = *View::RoomView->RoomCamera->VirtualCameraController;
  const Camera& eye = *View::RoomView->RoomCamera->MainCamera;
  const std::vector<GameLogic::Fighter>& squad = player.squad.CharacterInstances;

  BossVictoryTest() {
    View::System<TransitionSystem> = make<TransitionSystem>();
    View::System<StageScreen> = screen<StageScreen>("Hud/StageScreen");
    View::System<DistrictTransitionEffect> =
        screen<DistrictTransitionEffect>("ScreenTransitions/DistrictTransitionEffect");
    bystander();
    controller.Initialise();
  }
  template <class T>
  Ref<T> screen(const std::string& name) {
    return resources().instantiate("Prefabs/UI/" + name, scene.root())->template findHere<T>();
  }

  CharacterInstance& bossAt(Vector3 place) {
    auto& boss = defender(place, "gorilla_boss");
    boss.IsBoss = room.MainBossSummoned = true;
    return boss;
  }
  void beginFight() {
    frames(60);
    controller.InitialiseBossFightTargets();
  }
  void kill(CharacterInstance& boss) { GameLogic::CmdKillCharacter(boss, {.killer = dino}); }
  void winAgainst(CharacterInstance& boss) {
    kill(boss);
    room.EndCondition = GameLogic::RoomEndCondition::NORMAL_COMPLETION;
    GameLogic::gameplayEvents().RoomCompleted(&room);
    frames(5);
  }
  // Lets time pass until the leader leaps for joy.
  void untilSquadLeaps() {
    const float height = viewOf(dino)->heightAt(viewOf(dino)->size()) * BossFightEnding::leapOfWinner;
    until([this, height] { return viewOf(dino)->object().position().y > 0.8f * height; });
  }
  bool seesFaceOf(CharacterInstance& one) {
    const SceneObject& body = viewOf(one)->object();
    return dot(body.forward(), eye.object().position() - body.position()) > 0;
  }
};
}  // namespace

// All monsters cheer, also one whose skill is still running, and one that died and has just been revived.
TEST_F(BossVictoryTest, TheBossFallsInSlowMotionAndThenTheWholeSquadCheers) {
  auto& moth = monster("moth");
  auto& gorilla = monster("gorilla");
  auto& boss = bossAt({0, 0, 7});
  beginFight();
  hit(moth, 1e9);
  frames(60);
  ASSERT_TRUE(GameLogic::CmdActivateSkill(gorilla, 2));
  winAgainst(boss);
  EXPECT_LT(scene.clock.scale, 0.5);
  EXPECT_TRUE(seesFaceOf(boss));
  untilSquadLeaps();
  frames(20);
  EXPECT_EQ(scene.clock.scale, 1);
  for (auto* member : {&dino, &moth, &gorilla}) EXPECT_EQ(stateOf(*member), "CHEER");
}

TEST_F(BossVictoryTest, ATapEndsTheSceneWhenTheSquadCheers) {
  auto& boss = bossAt({0, 0, 7});
  beginFight();
  winAgainst(boss);
  press(), release();
  untilSquadLeaps();
  frames(30);
  EXPECT_TRUE(controller.isDeathCameraActive()) << "a tap during the fall cuts nothing short";
  press(), release();
  frames(30);
  EXPECT_FALSE(controller.isDeathCameraActive()) << "the next city's curtain has closed";
}

TEST_F(BossVictoryTest, TheLeaderStandsBeforeTheFallingBossAndTheOthersBehindIt) {
  CharacterInstance* all[] = {&dino, &monster("moth"), &monster("gorilla")};
  auto& boss = bossAt({0, 0, 7});
  beginFight();
  // The fight leaves a monster on each side of the boss.
  for (int i = 0; i < 3; ++i)
    all[i]->PhysicsBody->object().setPosition(boss.position() + Vector3{float(i - 1), 0, float(i - 1) * 2});
  winAgainst(boss);
  frames(60);  // until the camera has arrived
  const SceneObject& camera = eye.object();
  const auto ahead = [&](Vector3 place) { return dot(place - camera.position(), camera.forward()); };
  for (auto* member : all) {
    const float behindBoss = ahead(member->position()) - ahead(boss.position());
    EXPECT_GT(member == &dino ? -behindBoss : behindBoss, 0.5f) << member->Id;
    EXPECT_LT(dot(viewOf(*member)->object().forward(), camera.forward()), -0.5f) << member->Id;
  }
}

TEST_F(BossVictoryTest, OnlyTheLastOfTwoBossesIsShownFalling) {
  CharacterInstance* twins[] = {&bossAt({-2, 0, 7}), &bossAt({2, 0, 7})};
  beginFight();
  kill(*twins[0]);
  frames(5);
  EXPECT_EQ(controller.ActiveVirtualCamera(), controller.m_bossFightCamera)
      << "one of two bosses still fights";
  winAgainst(*twins[1]);
  EXPECT_TRUE(controller.isDeathCameraActive());
  EXPECT_FALSE(viewOf(*twins[0])->IsVisible);
  EXPECT_TRUE(viewOf(*twins[1])->IsVisible);
}

struct BossVictoryPlaceTest : BossVictoryTest, testing::WithParamInterface<float> {};
INSTANTIATE_TEST_SUITE_P(AcrossTheStreet, BossVictoryPlaceTest, testing::Values(-3.4f, 0.f, 3.4f));

// The whole leader and most of each other monster must be visible, even if the boss fell at the street's edge
// or a monster was unconscious.
TEST_P(BossVictoryPlaceTest, TheSquadIsVisibleInFrontOfAFallenBoss) {
  for (auto* id : {"gorilla", "moth"}) monster(id);
  auto& boss = bossAt({GetParam(), 0, 7});
  beginFight();
  squad[1]->IsDead = true;
  winAgainst(boss);
  untilSquadLeaps();
  frames(40);
  const auto away = [&](const CharacterInstance& one) {
    return distance(eye.object().position(), one.position());
  };
  for (auto& member : squad) {
    EXPECT_FALSE(member->IsDead);
    EXPECT_LT(away(*member), away(boss));
    for (const float side : {-1.f, 1.f}) {
      const bool isOuterSide = (member->position().x - squad[0]->position().x) * side > 0;
      const float shown = isOuterSide ? 0.5f : 1;  // an arm or a wing may be outside the picture
      const Vector3 edge = member->position() + Vector3{side * shown * member->Radius(), 0, 0};
      const float seen = eye.toViewport(edge).x;
      EXPECT_TRUE(seen > 0 && seen < 1) << seen;
    }
  }
  until([this] { return !controller.isDeathCameraActive(); });
  EXPECT_EQ(controller.ActiveVirtualCamera(), controller.m_mainVirtualCamera);
  EXPECT_FALSE(squad[1]->PhysicsBody->object().isSwitchedOn()) << "only the leader stays in the street";
}

struct BossVictorySquadTest : BossVictoryTest, testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Monsters, BossVictorySquadTest, testing::Values(1, 2, 3));

TEST_P(BossVictorySquadTest, TheWinnerAndTheFallenBossAreWholeAndLarge) {
  constexpr float counters = 0.9f, large = 0.45f;  // shares of the screen
  for (auto* id : {"gorilla", "moth"}) {
    if (int(squad.size()) < GetParam()) monster(id);
  }
  auto& boss = bossAt({0, 0, 7});
  beginFight();
  winAgainst(boss);
  const auto expectToSeeBoth = [&](const char* when) {
    float left = 1, right = 0;
    for (auto* one : {&dino, &boss}) {
      const Vector3 side{one->Radius(), 0, 0};
      for (const Vector3 place :
           {one->position() - side, one->position() + side, viewOf(*one)->topOfMovingHead()}) {
        const Vector3 seen = eye.toViewport(place);
        EXPECT_TRUE(seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < counters)
            << one->Id << when << seen.x << ' ' << seen.y;
        left = std::min(left, seen.x), right = std::max(right, seen.x);
      }
    }
    EXPECT_GT(right - left, large) << when;
  };
  frames(60);
  expectToSeeBoth(" while the boss falls ");
  untilSquadLeaps();
  frames(60);
  expectToSeeBoth(" while the squad cheers ");
}

// If a boss falls at the end of the street, the squad must not cheer beyond that end: the monsters could not
// walk back.
TEST_F(BossVictoryTest, TheCheeringSquadStandsOnTheStreet) {
  for (auto* id : {"gorilla", "moth"}) monster(id);
  for (auto& grown : squad) {
    grown->MonsterInstanceData->SetEvoLevel(5);
    grown->PhysicsBody->adaptToCharacter();
  }
  auto& boss = bossAt({0, 0, -29});
  dino.PhysicsBody->object().setPosition({2, 0, -29});
  beginFight();
  winAgainst(boss);
  untilSquadLeaps();
  frames(30);
  for (auto& member : squad) EXPECT_TRUE(navigationOf(scene).nearest(member->position(), 0.5f));
}

TEST_F(BossVictoryTest, NoFaceOfTheCheeringSquadIsHiddenByAnother) {
  constexpr float apart = 0.2f;  // share of the screen's width
  for (auto* id : {"gorilla", "moth"}) monster(id);
  for (auto& grown : squad) {
    grown->MonsterInstanceData->SetEvoLevel(4);
    grown->PhysicsBody->adaptToCharacter();
  }
  auto& boss = bossAt({0, 0, 7});
  beginFight();
  winAgainst(boss);
  untilSquadLeaps();
  frames(50);  // until all have landed
  std::vector<Vector3> faces;
  for (auto& member : squad) faces.push_back(eye.toViewport(viewOf(*member)->top()));
  for (size_t i = 0; i < faces.size(); ++i) {
    const Vector3 way = faces[i] - faces[(i + 1) % faces.size()];
    EXPECT_GT(std::hypot(way.x, way.y / eye.aspect()), apart) << i;
  }
  until([this] { return !controller.isDeathCameraActive(); });
  frames(20);
  EXPECT_NEAR(viewOf(*squad[0])->object().position().y, 0, 0.1) << "the leader stands in the street again";
}

// The server grants the chest while the boss still falls. The player has reached the next district then.
TEST_F(BossVictoryTest, TheChestAppearsWhenTheSquadLeaps) {
  GameLogic::gameplayEvents().GameplayStarted(&dungeon);  // shows the HUD
  const auto& chest = View::DungeonHud->TaskPanel->m_rewardIntroAnimationItem->object();
  auto& boss = bossAt({0, 0, 7});
  beginFight();
  winAgainst(boss);
  player.progress.CumulativeHeroStats->HighestFloor = dungeon.Floor + 2;
  GameLogic::shopEvents().NewBossChestAdded();
  frames(20);
  EXPECT_FALSE(chest.isSwitchedOn());
  EXPECT_TRUE(View::DungeonHud->TaskPanel->IsRewardIntroAnimationActive()) << "the district's banner waits";
  untilSquadLeaps();
  frames(2);
  EXPECT_TRUE(chest.isSwitchedOn());
}

TEST_F(BossVictoryTest, AFrenzyWaitsWhileTheSquadCheersAfterItsFirstVictoryOverABoss) {
  const GameLogic::BerserkSystem& frenzy = *GameLogic::Binder::BerserkSystem;
  GameLogic::Binder::BerserkSystem->setSavedSeconds(40);
  player.squad.BerserkActive = true;
  auto& boss = bossAt({0, 0, 7});
  beginFight();
  winAgainst(boss);
  const float left = frenzy.BerserkSecondsRemaining();
  untilSquadLeaps();
  EXPECT_EQ(stateOf(dino), "CHEER");
  EXPECT_GT(left, 30);
  EXPECT_EQ(frenzy.BerserkSecondsRemaining(), left);
  until([this] { return !controller.isDeathCameraActive(); });
  frames(30);
  EXPECT_LT(frenzy.BerserkSecondsRemaining(), left);
  EXPECT_TRUE(player.squad.BerserkActive);
}

TEST_F(BossVictoryTest, ACurtainClosesOnlyBeforeNewCitiesAndNotDuringAFrenzy) {
  constexpr int lastOfCity = 6;
  player.progress.LastCompletedDistrict = lastOfCity;
  struct Case {
    bool isFrenzy;
    int farthest;
    bool hasCurtain;
  };
  for (const Case& c :
       {Case{false, lastOfCity + 1, true}, Case{true, lastOfCity + 1, false}, Case{false, 60, false}}) {
    player.squad.BerserkActive = c.isFrenzy;
    player.progress.CumulativeHeroStats->HighestFloor = c.farthest;
    EXPECT_EQ(mustLoadStreetsFor(lastOfCity + 1), c.hasCurtain) << c.isFrenzy << " " << c.farthest;
  }
}

TEST_F(BossVictoryTest, TheCameraReturnsFromAKnownBossToTheStreetsOfTheNextCity) {
  constexpr int lastOfCity = 6;
  dungeon.setDistrict(lastOfCity);
  player.progress.LastCompletedDistrict = lastOfCity;
  player.progress.CumulativeHeroStats->HighestFloor = 60;
  GameLogic::gameplayEvents().GameplayStarted(&dungeon);
  const District& district = *View::System<CityView>->district();
  const std::string before = district.districtType();
  auto& boss = bossAt({3, 0, 0});
  boss.EnemyInstanceData->WasBeaten = true;
  beginFight();
  Token answerIsLate = online::busyOverlay().hold();
  winAgainst(boss);
  EXPECT_TRUE(View::System<StageScreen>->isAnnouncingDistrict());
  frames(180);
  EXPECT_EQ(district.districtType(), before);
  EXPECT_TRUE(controller.isDeathCameraActive()) << "the next district has not begun yet";
  answerIsLate.release();
  until([this] { return !controller.isDeathCameraActive(); });
  EXPECT_NE(district.districtType(), before);
  EXPECT_TRUE(district.isBuilt());
}

TEST_F(BossVictoryTest, AKnownBossFallsToTheEndAlthoughTheSquadWinsTheNextStreetMeanwhile) {
  auto& boss = bossAt({3, 0, 0});
  boss.EnemyInstanceData->WasBeaten = true;
  player.progress.CumulativeHeroStats->HighestFloor = 60;
  beginFight();
  frames(60);  // until the camera of the fight has arrived
  winAgainst(boss);
  ASSERT_TRUE(controller.isDeathCameraActive());
  ASSERT_FALSE(room.MainBossSummoned) << "the next street has begun";
  room.CompletionTriggered = true;
  GameLogic::gameplayEvents().RoomCompleted(&room);
  frames(5);
  EXPECT_FALSE(room.CompletionTriggered) << "the street after it has begun";
  EXPECT_TRUE(controller.isDeathCameraActive());
}

TEST_F(BossVictoryTest, AFallenBossIsHiddenWhenAFrenzyGoesOn) {
  GameLogic::Binder::BerserkSystem->setEnabled(false);  // so that the frenzy does not end
  auto& boss = bossAt({3, 0, 0});
  boss.EnemyInstanceData->WasBeaten = true;
  beginFight();
  frames(60);  // until the camera of the fight has arrived
  player.squad.BerserkActive = true;
  winAgainst(boss);
  EXPECT_TRUE(viewOf(boss)->IsVisible);
  EXPECT_TRUE(controller.isDeathCameraActive());
  until([this] { return !controller.isDeathCameraActive(); });
  EXPECT_EQ(controller.ActiveVirtualCamera(), controller.m_mainVirtualCamera);
  frames(1);
  EXPECT_FALSE(viewOf(boss)->IsVisible);
}
}  // namespace PlayerView
