#include "data/tables/remote_balancing.h"

#include <gtest/gtest.h>

#include "data/characters/limits.h"
#include "data/characters/monsters.h"
#include "data/characters/projectiles.h"
#include "data/looks/menus.h"
#include "data/tables/archive.h"
#include "data/tables/database_system.h"

using namespace data;

namespace {
const std::string caps = "player m_max_health=0.7\nenemy";

struct RemoteBalancingTest : testing::Test {
  Resources builtIn{{"content"}};
  int updates = 0;
  Subscription hears = RemoteBalancingManager::OnBalancingDataUpdated.connect([this] { ++updates; });

  static float leastHealth(RemoteBalancingManager& manager) {
    const DatabaseSystem tables(manager.resources());
    return tables.GetDatabase<DebuffCapDatabase>().GetDefinitionByStringId("player")->m_max_health;
  }
  // A download that changes one table.
  static std::string archive(std::string_view table, const std::string& text) {
    return writeArchive({{std::string(table), text}});
  }
};
}  // namespace

TEST_F(RemoteBalancingTest, ReplacesTheTablesThatItBrings) {
  RemoteBalancingManager manager(builtIn);
  const float before = leastHealth(manager);
  manager.LoadRemoteBalancingData(writeArchive({{std::string(DebuffCapDatabase::table), caps},
                                                {std::string(MenuDatabase::table), "no menus"},
                                                {"ArtResourceObjects/DialogResources", "nobody speaks"}}),
                                  "1.4.2");
  EXPECT_EQ(leastHealth(manager), 0.7f);
  EXPECT_EQ(RemoteBalancingManager::version().text(), "1.4.2");
  EXPECT_EQ(updates, 1);
  EXPECT_GT(DatabaseSystem(manager.resources()).GetDatabase<MenuDatabase>().Count(), 0);
  EXPECT_EQ(leastHealth(manager), 0.7f);

  // The next start without a download has the built-in tables, and still tells the version.
  RemoteBalancingManager next(builtIn);
  EXPECT_EQ(leastHealth(next), before);
  EXPECT_EQ(RemoteBalancingManager::version().text(), "1.4.2");
}

TEST_F(RemoteBalancingTest, KeepsTheBuiltInTablesWhenTheDownloadIsBad) {
  const std::pair<std::string, std::string> downloads[] = {
      {"PK\x03\x04", "2.0.0"},
      {archive(DebuffCapDatabase::table, "player m_max_health=lots\nenemy"), "2.0.0"},
      {archive(DebuffCapDatabase::table, caps), "two"},
      {R"({"../../etc/passwd":"x"})", "2.0.0"},
      // All of these read right. The code asks for caps of "enemy", other tables name the bullet, and players
      // own gorillas.
      {archive(DebuffCapDatabase::table, "player m_max_health=0.7"), "2.0.0"},
      {archive(ProjectileDatabase::table, "Rocket"), "2.0.0"},
      {archive(MonsterDatabase::table, "dino m_category=monster_category_1 m_maxHealth=7"), "2.0.0"},
  };
  const Version before = RemoteBalancingManager::version();
  for (auto& [archive, version] : downloads) {
    RemoteBalancingManager manager(builtIn);
    manager.LoadRemoteBalancingData(archive, version);
    EXPECT_NE(leastHealth(manager), 0.7f) << archive;
    EXPECT_EQ(RemoteBalancingManager::version(), before);
  }
  EXPECT_EQ(updates, 0);
}

TEST_F(RemoteBalancingTest, AMissingTableIsNamed) {
  Resources empty;
  try {
    DatabaseSystem{empty};
    FAIL();
  } catch (const std::exception& error) {
    EXPECT_EQ(error.what(),
              std::string("there is no Data/DatabaseObjects/MonsterCategoryDatabase below content/"));
  }
}

TEST(Version, IsThreeNumbers) {
  EXPECT_EQ(Version::read("1.4.2"), (Version{.Major = 1, .Patch = 4, .Minor = 2}));
  for (auto text : {"", "1", "1.2", "1.2.3.4", "1.2.x", "1..2", "1.2.70000"})
    EXPECT_FALSE(Version::read(text)) << text;
}
