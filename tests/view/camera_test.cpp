#include "data/enums/menu_type.h"
#include "engine/device/screen.h"
#include "engine/picture/drawn_in_front.h"
#include "engine/space/navigation.h"
#include "fight/combat/death.h"
#include "fight/squad/boss_fight_places.h"
#include "platform/device/performance.h"
#include "player/events/collection_events.h"
#include "seen_fight.h"
#include "view/cutscenes/basic_timeline_controller.h"
#include "view/effects/building_destruction_effects.h"
#include "view/room/camera_occluder.h"

namespace {
using namespace GameLogic;
struct CameraViewTest : testing::Test, SeenFight {
  PlayerView::RoomCamera& camera = *View::RoomView->RoomCamera;
  PlayerView::VirtualCameraController& controller = *camera.VirtualCameraController;

  // Returns how tall a character is on the screen, as a share of the screen's height.
  float heightOf(CharacterInstance& character) {
    const auto view = viewOf(character);
    return camera.MainCamera->toViewport(view->top()).y -
           camera.MainCamera->toViewport(view->object().position()).y;
  }
  // Adds a boss of this kind, and lets the camera show the fight against it. Returns the boss.
  CharacterInstance& beginBossFight(Vector3 place, const std::string& kind) {
    auto& boss = defender(place, kind);
    boss.IsBoss = true;
    frames(60);
    controller.InitialiseBossFightTargets();
    return boss;
  }
};

Routine<> beginRun(Ref<PlayerView::VirtualCameraController> camera) {
  co_await nextFrame();
  camera->Initialise();
}
}  // namespace

TEST_F(CameraViewTest, AMonsterFillsMoreOfTheScreenInEachTier) {
  auto& dino = monster("dino");
  controller.Initialise();
  float before = 0.3f;
  for (int tier = 1; tier <= 5; ++tier) {
    dino.MonsterInstanceData->SetEvoLevel(tier);
    collectionEvents().MonsterEvoTierUp(dino.MonsterInstanceData, {});
    frames(120);
    EXPECT_GT(heightOf(dino), before) << tier;
    before = heightOf(dino);
  }
  EXPECT_LT(before, 0.46f);
}

TEST_F(CameraViewTest, TheCameraStaysBetweenTheHousesWhenTheMonsterWalksBesideThem) {
  auto& dino = monster("dino");
  controller.Initialise();
  for (const float x : {-3.4f, 3.4f}) {
    dino.PhysicsBody->object().setPosition({x, 0, 0});
    frames(60);
    EXPECT_LT(std::abs(camera.MainCamera->object().position().x), 4.6f) << x;
  }
}

TEST_F(CameraViewTest, TheMonsterStaysInTheMiddleWhenItFightsBesideTheHouses) {
  auto& dino = monster("dino");
  controller.Initialise();
  for (const float x : {-3.4f, 3.4f}) {
    dino.PhysicsBody->object().setPosition({x, 0, 0});
    dino.Facing = {x > 0 ? -1.f : 1.f, 0, 0};
    dino.PhysicsBody->object().setRotation(Quaternion::looking(dino.Facing));
    frames(300);
    EXPECT_NEAR(camera.MainCamera->toViewport(dino.position()).x, 0.5f, 0.15f) << x;
  }
}

TEST_F(CameraViewTest, TheMonsterStandsHigherWhileAPanelIsOpenAlsoUnderAPopup) {
  auto& dino = monster("dino");
  controller.Initialise();
  frames(300);
  using enum data::MenuType;
  const auto heightAfter = [&](data::MenuType left, data::MenuType now) {
    PlayerView::viewEvents().MenuChanged({left}, {now});
    frames(300);
    return camera.MainCamera->toViewport(dino.position()).y;
  };
  const float withPanel = heightAfter(NONE, Story), without = heightAfter(Story, NONE);
  EXPECT_GT(withPanel, without + 0.03f);
  EXPECT_NEAR(heightAfter(NONE, Story), withPanel, 0.01f);
  EXPECT_NEAR(heightAfter(Story, ThinPopupMenu), withPanel, 0.01f);
  EXPECT_NEAR(heightAfter(ThinPopupMenu, Story), withPanel, 0.01f);
  EXPECT_NEAR(heightAfter(Story, NONE), without, 0.01f);
}

TEST_F(CameraViewTest, TheHeadOfABossStaysBelowItsHealthBar) {
  constexpr float bar = 0.87f;  // lower edge of the boss's health bar; 0: bottom of the screen, 1: top
  monster("dino");
  controller.Initialise();
  auto& boss = beginBossFight({0, 0, 7}, "gorilla_boss");
  for (const Vector3 place : {Vector3{0, 0, 7}, {0, 0, 3}, {-2.8f, 0, 0.9f}, {2.8f, 0, 0.9f}}) {
    boss.PhysicsBody->object().setPosition(place);
    frames(180);
    const Vector3 head = camera.MainCamera->toViewport(viewOf(boss)->top());
    EXPECT_GT(head.y, 0.55f) << place.x;
    EXPECT_LT(head.y, bar) << place.x;
  }
}

TEST_F(CameraViewTest, NoButtonCoversTheFeetOfMonsterAndBoss) {
  auto& dino = monster("dino");
  controller.Initialise();
  auto& boss = beginBossFight({0, 0, 4}, "gorilla_boss");
  boss.PhysicsBody->object().setPosition(placeOfBoss(boss, {0, 0, 4}));
  dino.PhysicsBody->object().setPosition(placeAgainstBoss(dino, boss));
  for (const int height : {960, 1200}) {
    screen().resize(540, height);
    frames(120);
    const float buttons = 0.38f * 540 / float(height);  // their upper edge, as a share of the height
    constexpr float portraits = 0.17f;                  // their right edge, as a share of the width
    for (auto* one : {&dino, &boss}) {
      const Vector3 feet = camera.MainCamera->toViewport(viewOf(*one)->object().position());
      EXPECT_GT(feet.y, buttons) << height;
      EXPECT_GT(feet.x, portraits) << height;
    }
  }
  screen().resize(1080, 1920);
}

TEST_F(CameraViewTest, TheMonsterAndTheFaceOfABossAreInsideThePicture) {
  auto& dino = monster("dino");
  controller.Initialise();
  const auto expectInside = [&](Vector3 place, float radius, const std::string& what) {
    for (const float side : {-radius, radius}) {
      const float seen = camera.MainCamera->toViewport(place + camera.MainCamera->right() * side).x;
      EXPECT_TRUE(seen > 0 && seen < 1) << what << ": " << seen;
    }
  };
  for (const std::string id : {"gorilla_boss", "boss_mech_v1_s3_01", "boss_carrier"}) {
    auto& boss = defender({0, 0, 4}, id);
    boss.IsBoss = true;
    boss.PhysicsBody->adaptToCharacter();
    frames(60);
    controller.InitialiseBossFightTargets();
    SceneObject& body = boss.PhysicsBody->object();
    const auto model = viewOf(boss)->object().findWithin<Model>(true);
    const Vector3 front = model->data()->bounds.high * model->object().world().scale.x;
    for (const float aside : {-3.f, 0.f, 3.f}) {
      for (const float turn : {90.f, 180.f, 270.f}) {
        if ((turn - 180) * aside < 0)
          continue;  // a boss at the edge of the street does not look at the houses
        body.setPosition({aside, 0, 2.5f});
        body.setRotation(Quaternion::euler({0, turn, 0}));
        frames(240);
        const std::string where = id + " at " + std::to_string(aside) + ", turned by " + std::to_string(turn);
        const Vector3 middle = model->object().position();  // some models stand behind the character's place
        const Vector3 face =
            Vector3{middle.x, viewOf(boss)->top().y * 0.7f, middle.z} + body.forward() * front.z;
        expectInside(face, front.x * 0.6f, "face of " + where);
        expectInside(dino.position(), dino.Radius(), "monster beside " + where);
      }
    }
    CmdDestroyCharacter(boss);
  }
}

TEST_F(CameraViewTest, TheCameraTurnsUntilTheMonsterStandsBesideTheBoss) {
  auto& dino = monster("dino");
  controller.Initialise();
  auto& boss = beginBossFight({0, 0, 4}, "gorilla_boss");
  for (const float angle : {0.f, 90.f, 200.f, 300.f}) {
    const Vector3 way = Quaternion::euler({0, angle, 0}) * Vector3{0, 0, 1};
    dino.PhysicsBody->object().setPosition(boss.position() + way * (dino.Radius() + boss.Radius()));
    controller.FrameActiveCharacter(0.6);
    frames(200);
    const float monsterAt = camera.MainCamera->toViewport(viewOf(dino)->top()).x,
                bossAt = camera.MainCamera->toViewport(viewOf(boss)->top()).x;
    EXPECT_TRUE(bossAt > 0.1f && monsterAt > bossAt + 0.08f && monsterAt < 0.95f)
        << angle << ": " << bossAt << " " << monsterAt;
  }
}

TEST_F(CameraViewTest, TheCameraMovesCalmlyWhenABossDashesPastTheMonster) {
  monster("dino");
  controller.Initialise();
  auto& boss = beginBossFight({-2, 0, 4}, "boss_mech_v2_s4_01");
  frames(60);
  const SceneObject& eye = camera.MainCamera->object();
  for (int i = 0; i < 100; ++i) {
    const Vector3 looked = eye.forward(), place = eye.position();
    boss.PhysicsBody->object().setPosition({-2, 0, std::max(-4.f, 4 - float(i))});  // 50 m in a second
    frames(1);
    EXPECT_GT(dot(looked, eye.forward()), 0.9999f) << "turned by more than a degree at once";
    EXPECT_LT(distance(place, eye.position()), 1) << "metres in a frame";
  }
}

TEST_F(CameraViewTest, ANewRunMovesTheCameraToTheMonsterAtOnce) {
  auto& dino = monster("dino");
  controller.Initialise();
  auto& boss = beginBossFight({0, 0, 7}, "boss_carrier");
  CmdKillCharacter(boss, {.killer = dino});
  frames(60);
  const auto isOnItsWay = [&] {
    const SceneObject& wanted = controller.m_mainVirtualCamera->object();
    return distance(camera.MainCamera->object().position(), wanted.position()) > 0.5f;
  };
  EXPECT_TRUE(isOnItsWay());
  scene.routines.start(beginRun(controller));
  frames(4);
  EXPECT_FALSE(isOnItsWay());
}

TEST_F(CameraViewTest, TheCameraShowsWhereTheSquadHasFallenAndThenTheStreet) {
  auto& dino = monster("dino");
  controller.Initialise();
  auto& boss = beginBossFight({0, 0, 7}, "boss_mech_v1_s3_01");
  frames(120);
  CmdKillCharacter(dino, {.killer = boss});
  frames(60);
  EXPECT_TRUE(controller.isDeathCameraActive());
  const Vector3 seen = camera.MainCamera->toViewport(dino.position());
  EXPECT_TRUE(seen.x > 0.2f && seen.x < 0.8f && seen.y > 0.2f && seen.y < 0.8f) << seen.x << " " << seen.y;
  until([&] { return controller.ActiveVirtualCamera() == controller.m_mainVirtualCamera; });
}

TEST_F(CameraViewTest, ABossDoesNotHideItsOpponent) {
  auto& dino = monster("dino");
  for (auto* id : {"boss_carrier", "boss_alarm_clock", "boss_mech_v1_s3_01", "boss_mech_v2_s4_01",
                   "boss_mech_v3_s5_01"}) {
    auto& boss = defender({0, 0, 7}, id);
    boss.IsBoss = true;
    frames(60);
    const SceneObject& body = boss.PhysicsBody->object();
    const Vector3 belly{0, 1, 0},
        opponent = body.position() + body.forward() * (boss.Radius() + dino.Radius()) + belly;
    EXPECT_FALSE(viewOf(boss)->blocksView(opponent, opponent)) << id;
  }
}

TEST_F(CameraViewTest, TheStrongestCameraShakeWinsAndAPauseStopsIt) {
  monster("dino");
  controller.Initialise();
  controller.ShakeCamera(10, 0.5f);
  controller.ShakeCamera(2, 1);
  frames(1);
  EXPECT_GT(controller.m_mainVirtualCamera->shake, 9);
  Token still = controller.PauseShake();
  frames(1);
  EXPECT_EQ(controller.m_mainVirtualCamera->shake, 0);
  still.release();
  frames(100);
  EXPECT_EQ(controller.m_mainVirtualCamera->shake, 0);
}

TEST_F(CameraViewTest, AHouseBeforeTheMonsterIsInvisible) {
  auto& dino = monster("dino");
  controller.Initialise();
  frames(30);
  SceneObject& house = object();
  auto& model = house.add<Model>();
  model.file = "Models/City/flats";
  const auto place = [&](Vector3 at) { house.setPosition({at.x, 0, at.z}); };
  place(lerp(dino.position(), camera.MainCamera->object().position(), 0.5f));
  auto& occluder = house.add<PlayerView::CameraOccluder>();
  frames(60);
  EXPECT_EQ(occluder.Alpha, 0);
  place({60, 0, 0});
  frames(60);
  EXPECT_TRUE(occluder.IsOpaque());
  EXPECT_FALSE(model.material) << "the house has its own material again";
}

TEST_F(CameraViewTest, ARuinIsHiddenOnlyBeforeABossThatArrives) {
  monster("dino");
  controller.Initialise();
  auto& boss = beginBossFight({0, 0, 7}, "gorilla_boss");
  frames(60);
  SceneObject& ruin = object();
  ruin.add<Model>().file = "Models/City/flats";
  auto& occluder = ruin.add<PlayerView::CameraOccluder>();
  occluder.IsLow = true;
  const auto placeBeforeBoss = [&] {
    const Vector3 middle = lerp(boss.position(), camera.MainCamera->object().position(), 0.5f);
    ruin.setPosition({middle.x, 0, middle.z});
    frames(30);
  };
  placeBeforeBoss();
  EXPECT_TRUE(occluder.IsOpaque());
  {
    PlayerView::BasicTimelineController scene("BossIntro", boss.position(), {}, 1);
    scene.SetCharacter("Boss", boss);
    const Wait ends = scene.play();
    frames(5);
    placeBeforeBoss();
    EXPECT_FALSE(occluder.IsOpaque());
  }
  frames(60);
  EXPECT_TRUE(occluder.IsOpaque());
}

TEST_F(CameraViewTest, ALampBesideAFallenBossIsHiddenUntilTheCameraReturns) {
  auto& dino = monster("dino");
  controller.Initialise();
  auto& boss = beginBossFight({0, 0, 7}, "gorilla_boss");
  frames(60);
  SceneObject& lamp = object();
  lamp.add<Model>().file = "Models/City/flats";
  auto& occluder = lamp.add<PlayerView::CameraOccluder>();
  occluder.IsLow = true;
  lamp.setPosition(boss.position() + Vector3{boss.Radius() * 1.5f, 0, -1});
  frames(30);
  EXPECT_TRUE(occluder.IsOpaque());
  CmdKillCharacter(boss, {.killer = dino});
  frames(30);
  EXPECT_FALSE(occluder.IsOpaque());
  until([&] { return !controller.isDeathCameraActive(); });
  frames(60);
  EXPECT_TRUE(occluder.IsOpaque());
}

// By default, ClearSight makes houses before the monster transparent, and the camera stays where it is.
TEST_F(CameraViewTest, AHouseBeforeTheMonsterChangesTheCameraOnlyIfThereIsAnAlternative) {
  const auto& dino = monster("dino");
  controller.Initialise();
  frames(60);
  SceneObject& house = object();
  house.layer = ::Layer::DestructibleStatics;
  house.setPosition(lerp(dino.position(), camera.MainCamera->object().position(), 0.5f));
  house.add<Collider>().size = {2, 2, 2};
  frames(600);
  EXPECT_EQ(controller.ActiveVirtualCamera(), controller.m_mainVirtualCamera);

  auto& alternative = object().add<VirtualCamera>();
  controller.m_alternativeVirtualCameras = {alternative};
  frames(600);
  EXPECT_EQ(controller.ActiveVirtualCamera().get(), &alternative);
  house.setPosition({40, 0, 0});
  frames(600);
  EXPECT_EQ(controller.ActiveVirtualCamera(), controller.m_mainVirtualCamera);
}

TEST_F(CameraViewTest, ADefenderIsInvisibleOnlyNearTheCamera) {
  auto& dino = monster("dino");
  controller.Initialise();
  controller.SetEvoCameraTarget(1, true);
  frames(30);
  for (const std::string id : {"tank_v1_s2_01", "soldier_s1_03"}) {
    SCOPED_TRACE(id);
    auto& shooter = defender({0, 0, 30}, id);
    const auto alphaAt = [&](float wayToCamera) {
      const Vector3 place = lerp(dino.position(), camera.MainCamera->object().position(), wayToCamera);
      shooter.PhysicsBody->object().setPosition({place.x, 0, place.z});
      frames(60);
      return viewOf(shooter)->object().findHere<PlayerView::CameraOccluder>()->Alpha;
    };
    EXPECT_EQ(alphaAt(0.8f), 0);
    EXPECT_EQ(alphaAt(0.2f), 1);
  }
}

// More of them would hide the monster after a great blow.
TEST_F(CameraViewTest, ThreeOfManyDefendersKilledAtOnceFlyTowardsTheCamera) {
  auto& dino = monster("dino");
  controller.Initialise();
  frames(30);
  const Vector3 eye = camera.MainCamera->object().position();
  const Vector3 before = groundDirection(dino.position(), eye) * 1.5f;
  std::vector<Ref<CharacterInstance>> soldiers;
  for (int i = 0; i < 12; ++i) soldiers.push_back(defender({before.x, 0, before.z}));
  frames(5);
  std::map<CharacterInstance*, Vector3> places;
  for (auto& one : soldiers) {
    places[one.get()] = viewOf(*one)->object().position();
    CmdKillCharacter(*one, {.killer = dino});
  }
  frames(20);
  const auto fliesToCamera = [&](auto& one) {
    const Vector3 from = places[one.get()];
    return dot(groundDirection(from, viewOf(*one)->object().position()), groundDirection(from, eye)) > 0.5f;
  };
  EXPECT_EQ(std::ranges::count_if(soldiers, fliesToCamera), 3);
}

TEST_F(CameraViewTest, AThrownDefenderFillsAFifthOfTheScreenAtMost) {
  auto& dino = monster("dino");
  controller.Initialise();
  frames(30);
  // Place the camera as on a phone, where it is nearer than on the wide screen of this test.
  const Camera& seenBy = *camera.MainCamera;
  seenBy.object().findHere<CameraRig>()->setEnabled(false);
  seenBy.object().setPosition(dino.position() + Vector3{0, 3.3f, 6});
  seenBy.object().setRotation(Quaternion::looking({0, -0.2f, -1}));
  for (const float before : {1.f, 1.5f, 2.f, 3.f}) {
    auto& soldier = defender(dino.position() + Vector3{0, 0, before});
    frames(5);
    const auto view = viewOf(soldier);
    const auto heightInPicture = [&] {
      const Vector3 feet = seenBy.toViewport(view->object().position()),
                    head = seenBy.toViewport(view->top());
      const bool isSeen = head.z > 0 && head.y > 0 && feet.y < 1;
      return isSeen ? head.y - feet.y : 0;
    };
    const float standing = heightInPicture();
    CmdKillCharacter(soldier, {.killer = dino});
    for (int i = 0; i < 70; ++i) {  // until the next defender may fly towards the camera
      frames(1);
      EXPECT_LE(heightInPicture(), std::max(0.21f, standing * 1.05f)) << before << " m before the monster";
    }
  }
}

TEST_F(CameraViewTest, InAFightTheMonsterIsDrawnOverEverythingButAFallenBoss) {
  auto& dino = monster("dino");
  controller.Initialise();
  frames(2);
  EXPECT_EQ(drawnInFront().get(), &viewOf(dino)->object());
  auto& boss = defender({0, 0, 3}, "gorilla_boss");
  boss.IsBoss = true;
  controller.InitialiseBossFightTargets();
  CmdKillCharacter(boss, {.killer = dino});
  frames(5);
  EXPECT_FALSE(drawnInFront()) << "the boss is seen falling, not the monster behind it";
}

TEST_F(CameraViewTest, AHouseBeforeABossIsTransparentEvenInACrowd) {
  monster("dino");
  controller.Initialise();
  for (int i = 0; i < 15; ++i) defender({float(i % 5) - 2, 0, -1 - float(i / 5)});
  defender({0, 0, 25}, "gorilla_boss").IsBoss = true;
  SceneObject& house = object();
  house.add<Model>().file = "Models/City/flats";
  house.setPosition({0, 0, 22.5f});
  auto& occluder = house.add<PlayerView::CameraOccluder>();
  frames(60);
  EXPECT_FALSE(occluder.IsOpaque());
}

TEST_F(CameraViewTest, ASmallThingThatFliesPastTheCameraIsHiddenBeforeItFillsThePicture) {
  monster("dino");
  controller.Initialise();
  frames(30);
  SceneObject& thing = object();
  thing.add<Model>().file = "Models/Garden/school-thing";
  thing.setPosition({40, 0, 40});
  auto& occluder = thing.add<PlayerView::CameraOccluder>();
  occluder.IsSmall = true;
  const SceneObject& eye = camera.MainCamera->object();
  const Vector3 aside = camera.MainCamera->right() * 2;
  for (int i = 0; i < 8; ++i) {
    thing.setPosition(eye.position() + aside);
    frames(1);
  }
  EXPECT_EQ(occluder.Alpha, 0);
}

// If the camera stands inside a house, the house must be hidden, even on devices without transparent houses.
TEST_F(CameraViewTest, AHouseAroundTheCameraIsHidden) {
  using platform::PerformanceLevel;
  monster("dino");
  controller.Initialise();
  frames(30);
  SceneObject& house = object();
  auto& model = house.add<Model>();
  model.file = "Models/City/flats";
  house.setPosition({40, 0, 40});
  house.add<PlayerView::CameraOccluder>();
  SceneObject &tripod = object(), &actor = object();
  tripod.setPosition({40, 1, 40});
  actor.setPosition({40, 1, 60});
  auto& scenes = object().add<VirtualCamera>();
  scenes.follow = tripod;
  scenes.lookAt = actor;
  scenes.offset = {};
  scenes.blendTime = 0;
  for (const auto level : {PerformanceLevel::High, PerformanceLevel::Low}) {
    platform::performance().OverridePerformanceLevel(level);
    scenes.priority = 3000;
    frames(2);
    EXPECT_FALSE(model.isEnabled()) << "the house is hidden from the first frame";
    scenes.priority = 0;
    frames(30);
    EXPECT_TRUE(model.isEnabled());
  }
  platform::performance().OverridePerformanceLevel(PerformanceLevel::High);
}

TEST_F(CameraViewTest, AHitHouseCracksShakesAndFalls) {
  using PlayerView::BuildingDestructionEffects;
  SceneObject& house = object();
  SceneObject& walls = house.addChild("walls");
  auto& model = walls.add<Model>();
  model.file = "Models/City/flats";
  auto& effects = house.add<BuildingDestructionEffects>();
  effects.ShakeTargets = {walls};
  effects.Hit(0.5f, 0.5f, data::DamageType::Magic);
  frames(3);
  EXPECT_EQ(model.looks.displayCracks, 1);
  EXPECT_GT(model.looks.flash, 0);
  EXPECT_FALSE(walls.local().rotation == Quaternion());
  effects.CleanUp();
  EXPECT_TRUE(walls.local().rotation == Quaternion()) << "an interrupted shake leaves the house upright";
  EXPECT_EQ(model.looks.displayCracks, 0);

  effects.SetState(BuildingDestructionEffects::BuildingState::Destroyed, {5, 0, 0});
  frames(10);
  EXPECT_LT(walls.local().position.y, 0);
  frames(60);
  EXPECT_EQ(walls.local().position, Vector3{}) << "the walls are reset for their next use";
}
