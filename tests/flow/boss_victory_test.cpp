// Tests what happens when a boss has fallen, until the next district begins.
#include "../view/menu_fight.h"
#include "engine/content/resources.h"
#include "fight/combat/death.h"
#include "flow/transition_system.h"
#include "player/events/gameplay_events.h"
#include "player/events/shop_events.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/stage/stage_screen.h"

namespace PlayerView {
namespace {
using GameLogic::CharacterInstance;

struct BossVictoryTest : testing::Test, MenuFight {
  CharacterInstance& dino = monster("dino");
  VirtualCameraController& controller = *View::RoomView->RoomCamera->VirtualCameraController;

  BossVictoryTest() {
    View::System<TransitionSystem> = make<TransitionSystem>();
    View::System<StageScreen> = screen<StageScreen>("Hud/StageScreen");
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
};
}  // namespace

TEST_F(BossVictoryTest, TheCameraShowsAFallenBossAndThenTheStreet) {
  auto& boss = bossAt({0, 0, 7});
  auto& last = defender({3, 0, 7});
  beginFight();
  kill(boss);
  frames(5);
  kill(last);  // as the game does with all defenders after a victory
  frames(5);
  EXPECT_TRUE(controller.isDeathCameraActive());
  until([this] { return !controller.isDeathCameraActive(); });
  EXPECT_EQ(controller.ActiveVirtualCamera(), controller.m_mainVirtualCamera);
}

TEST_F(BossVictoryTest, TheCameraReturnsToTheFightWhileAnotherPartOfASplitBossLives) {
  auto &first = bossAt({-2, 0, 7}), &second = bossAt({2, 0, 7});
  beginFight();
  kill(first);
  frames(5);
  EXPECT_TRUE(controller.isDeathCameraActive());
  until([this] { return !controller.isDeathCameraActive(); });
  EXPECT_EQ(controller.ActiveVirtualCamera(), controller.m_bossFightCamera);
  kill(second);
  until([this] { return controller.ActiveVirtualCamera() == controller.m_mainVirtualCamera; });
}

TEST_F(BossVictoryTest, OnlyTheLastBossFallsInSlowMotionWhileTheSquadCheers) {
  auto& moth = monster("moth");
  CharacterInstance* twins[] = {&bossAt({-2, 0, 7}), &bossAt({2, 0, 7})};
  beginFight();
  kill(*twins[0]);
  frames(5);
  EXPECT_EQ(scene.clock.scale, 1);
  EXPECT_NE(stateOf(dino), "CHEER");
  kill(*twins[1]);
  frames(5);
  EXPECT_LT(scene.clock.scale, 0.5);
  for (auto* member : {&dino, &moth}) EXPECT_EQ(stateOf(*member), "CHEER");
}

TEST_F(BossVictoryTest, ANewChestFliesToThePanelBeforeTheDistrictIsAnnounced) {
  GameLogic::gameplayEvents().GameplayStarted(&dungeon);  // shows the HUD
  const auto& panel = *View::DungeonHud->TaskPanel;
  GameLogic::shopEvents().NewBossChestAdded();
  frames(20);
  EXPECT_TRUE(panel.m_rewardIntroAnimationItem->object().isSwitchedOn());
  EXPECT_FALSE(View::System<StageScreen>->isAnnouncingDistrict());
  until([&] { return !panel.IsRewardIntroAnimationActive(); });
  EXPECT_TRUE(View::System<StageScreen>->isAnnouncingDistrict());
}

}  // namespace PlayerView
