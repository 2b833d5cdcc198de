#include "devtools/arena.h"

#include "../engine/world.h"
#include "engine/content/resources.h"
#include "fight/characters/character_instance.h"
#include "player/characters/monster_instance_data.h"
#include "player/game_state.h"

namespace DebugView {
namespace {
struct ArenaTest : testing::Test, World {
  SceneObject* stage = nullptr;
  Arena& open() {
    stage = &object(false);
    resources().instantiate("Gallery/Arena", *stage);
    stage->setActive(true);
    frames(1);
    return *stage->findWithin<Arena>();
  }
};

TEST_F(ArenaTest, ASkillHitsTheSameDefendersInEachTrial) {
  auto& arena = open();
  for (int time = 0; time < 4; ++time) {
    // The plant's skill hits only a narrow strip with 5 defenders. With a wrong aim, it would miss some of
    // them.
    arena.startChosenTrial({.who = "plant", .life = 1e6});
    frames(120);
    EXPECT_EQ(arena.result().hits.size(), 5u) << "time " << time;
  }
}

// `--show` destroys the arena and opens a new one whenever a content file changes, also while a script plays.
TEST_F(ArenaTest, ANewArenaShowsWhatTheScriptHasChosen) {
  open().startChosenTrial({.who = "plant"});
  stage->destroyNow();
  open();
  EXPECT_EQ(GameLogic::activeMonster()->MonsterInstanceData->Id(), "plant");
}
}  // namespace
}  // namespace DebugView
