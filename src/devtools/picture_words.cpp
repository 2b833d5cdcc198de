// What the camera shows of the fight, in numbers.
#include <algorithm>
#include <map>

#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/picture/draw_counter.h"
#include "engine/picture/picture.h"
#include "engine/scene/scene.h"
#include "logic/characters/character_instance.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/events/collection_events.h"
#include "logic/game_state.h"
#include "logic/player/monster_instance_data.h"
#include "logic/rewards/reward.h"
#include "platform/device/performance.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace DevTools {
namespace {
struct Framing {
  std::vector<double> heights;  // of the monster, in shares of the screen
  int faces = 0;                // so often it looked towards the camera
};

void look(Framing& framing) {
  const auto monster = GameLogic::activeMonster();
  const auto& room = PlayerView::Binder::RoomView;
  const auto view = monster ? room->getCharacterViewForCharacter(monster) : nullptr;
  if (!view || !view->IsVisible || monster->IsDead || !GameLogic::isFighting()) return;
  const Camera& camera = *room->RoomCamera->MainCamera;
  const Vector3 feet = view->object().position();
  framing.heights.push_back(camera.toViewport(view->top()).y - camera.toViewport(feet).y);
  framing.faces += dot(view->object().forward(), camera.object().position() - feet) > 0;
}

// "framing 300": watches for so many seconds, and traces how large the monster was and whether one saw its
// face, in boss fights and elsewhere.
Routine<> framing(Ref<Script> script, ScriptLine line) {
  co_await until([] { return GameLogic::isFighting(); });
  const double end = script->clock().time + line.numberAt(1, "how many seconds");
  std::map<bool, Framing> seen;  // by whether a boss is there
  while (script->clock().time < end) {
    const auto room = GameLogic::activeRoom();
    look(seen[room && room->MainBossSummoned]);
    co_await seconds(0.1);
  }
  for (auto& [isBossFight, framing] : seen) {
    auto& heights = framing.heights;
    if (heights.empty()) continue;
    std::ranges::sort(heights);
    trace("Framing", {{"boss", isBossFight},
                      {"seconds", double(heights.size()) / 10},
                      {"least", heights[heights.size() / 20]},
                      {"usual", heights[heights.size() / 2]},
                      {"face", double(framing.faces) / double(heights.size())}});
  }
}
// "drawn": traces what one picture of the fight costs the graphics card.
Routine<> drawn(Ref<Script> script, ScriptLine) {
  const auto picture = script->scene().root().find<Picture>();
  if (!picture) throw std::runtime_error("nothing is drawn without a window");
  picture->look();
  const DrawnSoFar before = drawnSoFar();
  picture->look();
  const DrawnSoFar after = drawnSoFar();
  trace("Drawn", {{"calls", after.calls - before.calls}, {"triangles", after.triangles - before.triangles}});
  co_return;
}
// "evolve 3": the monster that fights now, to this tier.
Routine<> evolve(Ref<Script>, ScriptLine line) {
  const auto monster = GameLogic::activeMonster();
  if (!monster || !monster->MonsterInstanceData) throw std::runtime_error("no monster fights yet");
  monster->MonsterInstanceData->SetEvoLevel(int(line.numberAt(1, "the tier")));
  GameLogic::collectionEvents().MonsterEvoUp(monster->MonsterInstanceData, {});
  co_return;
}
// "quality Low": as the player chooses it.
Routine<> quality(Ref<Script>, ScriptLine line) {
  using platform::PerformanceLevel;
  for (auto& [name, value] : namesOf(PerformanceLevel{})) {
    if (name == line.word(1, "a level"))
      platform::performance().OverridePerformanceLevel(PerformanceLevel(value));
  }
  co_return;
}
[[maybe_unused]] const bool known =
    registerScriptWord("framing", framing) && registerScriptWord("quality", quality) &&
    registerScriptWord("drawn", drawn) && registerScriptWord("evolve", evolve);
}  // namespace
}  // namespace DevTools
