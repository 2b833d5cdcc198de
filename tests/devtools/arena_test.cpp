#include "devtools/arena.h"

#include "../engine/world.h"
#include "engine/content/resources.h"

namespace DevTools {
namespace {
TEST(ArenaTest, ASkillHitsTheSameDefendersInEachTrial) {
  World world;
  auto& stage = world.object(false);
  resources().instantiate("Gallery/Arena", stage);
  stage.setActive(true);
  world.frames(1);
  auto& arena = *stage.findWithin<Arena>();
  for (int time = 0; time < 4; ++time) {
    // The plant's skill hits only a narrow strip with 5 defenders. With a wrong aim, it would miss some of
    // them.
    arena.startChosenTrial({.who = "plant", .life = 1e6});
    world.frames(120);
    EXPECT_EQ(arena.result().hits.size(), 5u) << "time " << time;
  }
}
}  // namespace
}  // namespace DevTools
