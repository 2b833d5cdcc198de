#include "data/world/district_definition.h"
#include "engine/space/space.h"
#include "fight/dungeon/street.h"
#include "platform/device/performance.h"
#include "player/events/gameplay_events.h"
#include "seen_fight.h"
#include "view/city/city_view.h"

namespace {
using namespace GameLogic;
using namespace PlayerView;

struct CityTest : testing::Test, SeenFight {
  const Ref<CityView> city = PlayerView::Binder::System<CityView>;

  void begin(int district = 0) {
    dungeon.setDistrict(district);
    gameplayEvents().GameplayStarted(activeRun());
    frames(40);
  }
  std::vector<std::string> blocks() {
    std::vector<std::string> all;
    for (auto& locator : city->district()->CityBlockLocators()) {
      if (!locator->block()) continue;
      const Vector3 way = locator->block()->object().forward();
      all.push_back(std::string(locator->block()->far) + std::to_string(int(way.x * 2 + way.z)));
    }
    return all;
  }
  int fallen = 0;
  Subscription hear = combatEvents().BuildingDestroyed.connect([this](auto&&...) { ++fallen; });
};
}  // namespace

TEST_F(CityTest, ADistrictAlwaysHasTheSameHouses) {
  monster("dino");
  begin();
  const auto first = blocks();
  EXPECT_GT(first.size(), 10u);
  begin(1);
  EXPECT_NE(blocks(), first);
  begin(0);
  EXPECT_EQ(blocks(), first);
}

TEST_F(CityTest, OnlyThePlayersMonstersDestroyHouses) {
  auto& dino = monster("dino");
  auto& soldier = defender({2, 0, 2});
  begin();
  const int standing = city->visibleStandingHouses();
  ASSERT_GT(standing, 0);
  const auto strike = [&](CharacterInstance& who) {
    for (int i = 0; i < 4; ++i) {
      combatEvents().GroundStruck({.source = who,
                                   .centre = {2, 0, 10},
                                   .radius = 3,
                                   .damage = 1e9,
                                   .damageType = data::DamageType::Cleave});
      frames(10);
    }
  };
  strike(soldier);
  EXPECT_EQ(city->visibleStandingHouses(), standing);
  strike(dino);
  EXPECT_GT(fallen, 0);
  int thrown = 0;
  for (auto& model : city->district()->object().findAllWithin<Model>()) {
    if (!std::string_view(model->file).ends_with("-thing")) continue;
    ++thrown;
    const auto own = model->object().findHere<CameraOccluder>();
    ASSERT_TRUE(own) << "the thing must become invisible if it hides anyone";
    own->setTransparent(true);
    const auto house = model->object().parent()->findHere<CameraOccluder>();
    for (const bool transparent : {true, false}) {
      house->setTransparent(transparent);
      EXPECT_FALSE(model->isEnabled()) << "the thing must stay invisible when its house changes";
    }
  }
  EXPECT_EQ(thrown, fallen) << "each falling house throws the thing on its roof";
  EXPECT_EQ(city->visibleStandingHouses(), standing - fallen) << "each house falls once";
  frames(20);
  for (auto& building : city->district()->object().findAllWithin<Building>()) {
    if (building->IsCulled() || building->health().isAlive) continue;
    EXPECT_TRUE(building->object().findHere<CameraOccluder>()->IsLow) << "a ruin hides nothing of a fight";
  }

  begin();
  EXPECT_EQ(city->visibleStandingHouses(), standing);
}

TEST_F(CityTest, ASkillDamagesOnlyHousesInItsArea) {
  auto& dino = monster("dino");
  begin();
  const auto strike = [&](float width, float height) {
    const GroundArea lane{
        .shape = data::TargetAreaType::Rect, .centre = {0, 0, 10}, .width = width, .height = height};
    for (int i = 0; i < 4; ++i) {
      combatEvents().GroundStruck({.source = dino,
                                   .centre = lane.centre,
                                   .radius = lane.reach(),
                                   .damage = 1e9,
                                   .damageType = data::DamageType::Magic,
                                   .area = lane});
      frames(10);
    }
    return fallen;
  };
  EXPECT_EQ(strike(1, 30), 0) << "an area along the street touches no house";
  EXPECT_GT(strike(30, 1), 0) << "an area across the street damages houses";
}

TEST_F(CityTest, ALampBeforeAFighterIsInvisible) {
  auto& dino = monster("dino");
  begin();
  PlayerView::Binder::RoomView->RoomCamera->VirtualCameraController->Initialise();
  frames(30);
  Ref<CameraOccluder> lamp;
  for (auto& prop : city->district()->object().findAllWithin<Prop>()) {
    if (prop->IsCulled() || prop->Id != "City/lamp" || lamp) continue;
    lamp = prop->object().findHere<CameraOccluder>();
  }
  ASSERT_TRUE(lamp);
  const Vector3 eye = PlayerView::Binder::RoomView->RoomCamera->MainCamera->object().position();
  const auto hold = [&](Vector3 place) {
    for (int i = 0; i < 60; ++i) {
      lamp->object().setPosition(place);
      frames(1);
    }
  };
  hold(lerp(dino.position(), eye, 0.5f));
  EXPECT_EQ(lamp->Alpha, 0) << "a lamp becomes invisible, not transparent";
  hold(dino.position() + Vector3{8, 0, 0});
  EXPECT_TRUE(lamp->IsOpaque());
  auto& soldier = defender({6, 0, 0});
  hold(lerp(soldier.position(), eye, 0.1f));
  EXPECT_FALSE(lamp->IsOpaque()) << "an attacking defender must be visible too";
  soldier.IsDead = true;
  hold(lamp->object().position());
  EXPECT_TRUE(lamp->IsOpaque());
}

TEST_F(CityTest, TallThinPropsCanBecomeTransparent) {
  monster("dino");
  begin();
  int lamps = 0;
  for (auto& prop : city->district()->object().findAllWithin<Prop>()) {
    if (prop->IsCulled() || prop->Id != "City/lamp") continue;
    ++lamps;
    EXPECT_TRUE(prop->object().findHere<CameraOccluder>());
  }
  EXPECT_GT(lamps, 0);
}

TEST_F(CityTest, APropWithANewIdShowsItsNewModel) {
  monster("dino");
  begin();
  for (auto& prop : city->district()->object().findAllWithin<Prop>()) {
    if (prop->IsCulled() || prop->Id != "City/lamp") continue;
    prop->Id = "Garden/gnome";
    prop->RefreshProxy();
    EXPECT_EQ(prop->instance()->file, "Models/Garden/gnome");
    return;
  }
  FAIL() << "there is no lamp";
}

TEST_F(CityTest, StepsThrowPropsUpAtHighPerformanceAndNeverBreakThem) {
  using enum platform::PerformanceLevel;
  auto& dino = monster("dino");
  int broken = 0;
  const Subscription hear = combatEvents().PropDestroyed.connect([&](auto&&...) { ++broken; });
  for (const auto level : {Low, High}) {
    platform::performance().OverridePerformanceLevel(level);
    begin(int(level));
    auto props = city->district()->object().findAllWithin<Prop>();
    const auto lamp =
        std::ranges::find_if(props, [](auto& prop) { return !prop->IsCulled() && prop->Id == "City/lamp"; });
    ASSERT_NE(lamp, props.end());
    const Vector3 before = (*lamp)->object().position();
    combatEvents().GroundStruck({.source = dino,
                                 .centre = before,
                                 .radius = 2,
                                 .damage = 1e9,
                                 .damageType = data::DamageType::Footstep});
    frames(15);
    EXPECT_TRUE((*lamp)->object().isSwitchedOn());
    EXPECT_EQ((*lamp)->object().position() != before, level == High);
  }
  EXPECT_EQ(broken, 0);
}

// Only houses and props near the monster may have models. At the end of the district, all models must be back
// in their pool.
TEST_F(CityTest, OnlyNearPartsOfTheCityAreLoaded) {
  auto& dino = monster("dino");
  begin();
  District& district = *city->district();
  size_t most = 0;
  for (float z = 0; z <= 100; z += 5) {
    dino.PhysicsBody->object().setPosition({0, 0, z});
    frames(20);
    size_t there = 0;
    for (auto& proxy : district.object().findAllWithin<ProxyDbCityPrefab>()) {
      if (proxy->IsCulled()) continue;
      ++there;
      EXPECT_LT(distance(proxy->object().position(), dino.position()), 60);
    }
    EXPECT_GT(there, 10u) << z;
    most = std::max(most, there);
  }
  EXPECT_LT(most, 250u);
  EXPECT_GT(district.models().takenCount(), 0);
  district.CleanUp();
  frames(2);
  EXPECT_EQ(district.models().takenCount(), 0);
  EXPECT_EQ(district.templates().takenCount(), 0);
}

TEST(Pushes, ABlowPushesPropsAwayAndAFootstepOnlyUp) {
  Random chance(1);
  const CityHit blow{.damage = 1, .damageType = data::DamageType::Melee, .source = {}, .from = {}};
  const Push push = pushOf(blow, {2, 0, 0}, 1, 1, chance);
  // The velocity is a mix: 55 % of the speed away from the monster (here 8) and 45 % of the upward speed
  // (here 0.25).
  EXPECT_NEAR(push.velocity.x, 0.55f * 8, 0.01f);
  EXPECT_NEAR(push.velocity.y, 0.45f * 0.25f, 0.01f);
  const Push large = pushOf(blow, {2, 0, 0}, 1, 5, chance);
  EXPECT_NEAR(large.velocity.y, 0.45f * 8, 0.01f);
  const Push step = pushOf({.damage = 1, .damageType = data::DamageType::Footstep, .source = {}, .from = {}},
                           {1, 0, 0}, 1, 5, chance);
  EXPECT_EQ(step.velocity.x, 0);
  EXPECT_GT(step.velocity.y, 3);
}
