// What the game makes of the profile that the server keeps, over several sessions.
#include "../logic/profile.h"
#include "home.h"
#include "logic/commands/resources.h"
#include "logic/missions/missions.h"

namespace {
struct PlayerComesBack : ServerTest, Profile {
  void logIn() {
    ServerTest::player.logIn();
    GameLogic::CreatePlayer(ServerTest::player.profile());
  }
  void save() { ServerTest::player.save(GameLogic::LocalDataToRemoteData(Profile::player())); }
};
}  // namespace

TEST_F(PlayerComesBack, FindsWhatHeLeft) {
  logIn();
  GameLogic::Player* now = &Profile::player();
  EXPECT_EQ(now->squad.Loadout.MonsterIds.size(), 3u);
  EXPECT_EQ(now->progress.LastCompletedDistrict, -1);
  ASSERT_TRUE(now->progress.CurrentMissionSet);
  EXPECT_EQ(now->progress.CurrentMissionSet->Instances.size(), 7u);

  GameLogic::CmdGainResources(data::ResourceType::Coin, 1234);
  now->progress.LastCompletedDistrict = 4;
  now->progress.CumulativeHeroStats.MonstersKilled = 60;
  now->squad.ActiveCharacterIndex = 2;
  save();
  const auto left = toJson(GameLogic::LocalDataToRemoteData(*now)).text();
  start();  // another day, another server
  logIn();
  EXPECT_EQ(toJson(GameLogic::LocalDataToRemoteData(Profile::player())).text(), left);
}
