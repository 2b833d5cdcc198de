#include <algorithm>

#include "data/characters/monsters.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/system/random.h"
#include "logic/binder.h"
#include "logic/commands/execute.h"
#include "logic/commands/skills.h"
#include "logic/commands/switch_character.h"
#include "logic/player/player.h"
#include "logic/skills/skill_system.h"
#include "logic/tables/database.h"

namespace DevTools {
using namespace GameLogic;

namespace {
// Gives the monster a random tier, and random levels of its skills.
void randomiseTierAndSkills(CharacterInstance& monster) {
  auto& owned = *monster.MonsterInstanceData;
  owned.SetEvoLevel(gameRandom().whole(1, 6));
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

Routine<> bring(Ref<Script>, ScriptLine line) {
  const std::string& id = line.word(1, "a monster");
  const auto* row = activeMonster() ? tableRow<data::MonsterDatabase>(id) : nullptr;
  if (!row) throw std::runtime_error(id + " cannot fight now");
  auto& collection = player().collection;
  auto* owned = collection.GetOwnedMonsterById(id);
  if (!owned) owned = &collection.MonsterCollection.emplace_back(*row);
  if (!owned->IsSummoned()) owned->Summon();
  const auto& fighters = player().squad.CharacterInstances;
  const auto known = std::ranges::find_if(fighters, [&](auto& one) {
    return one && one->MonsterInstanceData && one->MonsterInstanceData->Id() == id;
  });
  if (known == fighters.end()) {
    CmdSwapWithCollection(activeMonster()->MonsterInstanceData->Id(), id);
  } else if (*known != activeMonster()) {
    // The game can refuse the switch. For example, a monster that has just left the fight must rest first.
    co_await CmdSwitchActiveCharacter(size_t(known - fighters.begin()));
    if (!activeMonster() || activeMonster()->MonsterInstanceData->Id() != id)
      throw std::runtime_error(id + " cannot fight now");
  }
}

[[maybe_unused]] const bool registeredAtStart =
    addCommands({{"soak", "SECONDS",
                  "uses skills and switches monsters at random, in every phase of the run", soak},
                 {"bring", "MONSTER", "this monster takes the place of the one that fights", bring}});
}  // namespace
}  // namespace DevTools
