#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/system/random.h"
#include "fight/commands/skills.h"
#include "fight/skills/skill_system.h"
#include "fight/squad/switch_character.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/events/collection_events.h"
#include "player/profile/player.h"

namespace DebugView {
using namespace GameLogic;

namespace {
// Gives the monster a random tier, and random levels of its skills.
void randomiseTierAndSkills(CharacterInstance& monster) {
  auto& owned = *monster.MonsterInstanceData;
  owned.SetEvoLevel(gameRandom().whole(1, 6));
  collectionEvents().MonsterEvoUp(owned, {});
  for (auto& tree : owned.SkillTreeProgress) {
    for (auto& node : tree.Nodes) node.UnlockedLevelIndex = gameRandom().whole(0, 4);
  }
  GameLogic::Binder::NewSkillSystem->processor().RebuildSkillOfCharacter(monster);
}

// The command "soak 600" plays at random for 600 s.
Routine<> soak(Ref<Script> script, ScriptLine line) {
  const double until = script->clock().time + line.numberAt(1, "seconds");
  while (script->clock().time < until) {
    co_await seconds(gameRandom().between(0.1f, 1.5f));
    const auto monster = activeMonster();
    if (!monster) continue;
    player().settings.AutoSummonBosses = true;
    const int what = gameRandom().whole(0, 40);
    if (what == 0) randomiseTierAndSkills(*monster);
    if (what == 1) execute(CmdSwitchActiveCharacter(size_t(gameRandom().whole(0, 3))));
    if (what == 2) GameLogic::Binder::NewSkillSystem->processor().ResetCooldowns();
    if (what > 2) CmdActivateSkill(*monster, size_t(gameRandom().whole(0, 3)));
  }
  trace("Soaked", {{"objects", SceneObject::countAll()}, {"routines", int(script->scene().routines.size())}});
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"soak", "SECONDS", "uses skills and switches monsters at random, in every phase of the run", soak}});
}  // namespace
}  // namespace DebugView
