#include "logic/events/combat_events.h"
#include "logic/events/gameplay_events.h"
#include "seen_fight.h"
#include "view/city/city_view.h"

namespace {
using namespace GameLogic;
struct CityTest : testing::Test, SeenFight {};
}  // namespace

TEST_F(CityTest, ADistrictLooksTheSameWheneverItIsEntered) {
  const auto names = [](int district) {
    std::vector<std::string> all;
    for (auto& part : PlayerView::planDistrict(district).squares) all.push_back(part.part);
    return all;
  };
  EXPECT_FALSE(names(3).empty());
  EXPECT_EQ(names(3), names(3));
  EXPECT_NE(names(3), names(4));
}

TEST_F(CityTest, HousesFallToWhomThePlayerLeadsAndToNobodyElse) {
  const auto city = PlayerView::Binder::System<PlayerView::CityView>;
  gameplayEvents().GameplayStarted(activeRun());
  auto& dino = monster("dino");
  auto& soldier = defender({2, 0, 2});
  frames(20);
  const int standing = city->housesStanding();
  ASSERT_GT(standing, 0);

  int fallen = 0;
  const auto hear = combatEvents().BuildingDestroyed.connect([&](auto&&...) { ++fallen; });
  const auto strike = [&](CharacterInstance& who) {
    for (int i = 0; i < 12; ++i)
      combatEvents().GroundStruck({.source = who, .centre = {7, 0, 0}, .radius = 3, .damage = 1e9});
    frames(60);
  };
  strike(soldier);
  EXPECT_EQ(city->housesStanding(), standing);
  strike(dino);
  EXPECT_GT(fallen, 0);
  EXPECT_EQ(city->housesStanding(), standing - fallen) << "each house falls once";
}
