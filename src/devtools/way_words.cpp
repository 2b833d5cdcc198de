#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "fight/characters/character_instance.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/queries.h"
#include "player/characters/character.h"

namespace DebugView {
namespace {
std::string_view roleOf(const GameLogic::CharacterInstance& who) {
  if (who.IsBoss) return "boss";
  if (who.IsMonster) return "monster";
  return who.IsPlayerCharacter ? "helper" : "defender";
}

// The command "ways 60" writes to the trace where characters stand, ten times a second for 60 s.
Routine<> traceCharacterPositions(Ref<Script> script, ScriptLine line) {
  const double end = script->clock().time + line.numberAt(1, "how many seconds");
  while (script->clock().time < end) {
    for (auto& who : GameLogic::allCharacters()) {
      if (!who || who->IsDead || !who->PhysicsBody->object().isSwitchedOn()) continue;
      trace("Stands", {{"who", std::string_view(who->Id)},
                       {"as", std::string_view(who->Character->Id)},
                       {"side", roleOf(*who)},
                       {"x", double(who->position().x)},
                       {"z", double(who->position().z)},
                       {"walks", who->Velocity != Vector3{}},
                       {"radius", double(who->Radius())}});
    }
    co_await seconds(0.1);
  }
}

[[maybe_unused]] const bool registeredAtStart =
    addCommands({{"ways", "SECONDS", "writes to the trace where characters stand, ten times a second",
                  traceCharacterPositions}});
}  // namespace
}  // namespace DebugView
