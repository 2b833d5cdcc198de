#include "devtools/arena.h"

#include "../engine/world.h"
#include "engine/content/resources.h"

namespace DevTools {
namespace {
TEST(ArenaTest, AimsEachTimeAtTheSameDefenders) {
  World world;
  auto& stage = world.object(false);
  resources().instantiate("Gallery/Arena", stage);
  stage.setActive(true);
  world.frames(1);
  auto& arena = *stage.findBelow<Arena>();
  for (int time = 0; time < 4; ++time) {
    arena.choose({.who = "plant", .life = 1e6});  // it strikes along a lane
    world.frames(120);
    EXPECT_EQ(arena.result().hits.size(), 5u) << "time " << time;
  }
}
}  // namespace
}  // namespace DevTools
