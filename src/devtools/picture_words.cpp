// Commands for scripts that measure or change how the fight is drawn.
#include <algorithm>

#include "devtools/commands.h"
#include "devtools/silhouette.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/picture/draw_counter.h"
#include "engine/picture/light/mood_lighting_handler.h"
#include "engine/picture/picture.h"
#include "engine/scene/scene.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/queries.h"
#include "platform/device/performance.h"
#include "player/game_state.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace DebugView {
namespace {
// The command "drawn" writes to the trace how many draw calls and triangles a frame needs, and how much image
// memory.
Routine<> traceDrawStatistics(Ref<Script> script, ScriptLine line) {
  constexpr double between = 4;
  Picture& picture = requireGameRenderer(*script);
  const double end =
      script->clock().time + (line.words.size() > 1 ? line.numberAt(1, "how many seconds") : 0);
  DrawStatistics most;
  // Draw this many frames first: until then, the measured memory includes images that are no longer used.
  constexpr int untilForgotten = 40;
  for (int i = 0; i < untilForgotten; ++i) picture.drawToPixels();
  while (true) {
    // Finish all earlier frames, so that the statistics below count only one frame.
    picture.drawToPixels();
    const DrawStatistics before = drawnSinceFirstCall();
    picture.drawToPixels();
    const DrawStatistics after = drawnSinceFirstCall();
    most.calls = std::max(most.calls, after.calls - before.calls);
    most.triangles = std::max(most.triangles, after.triangles - before.triangles);
    most.textures = std::max(most.textures, after.textures);
    if (script->clock().time >= end) break;
    co_await seconds(between);
  }
  trace("Drawn",
        {{"calls", most.calls}, {"triangles", most.triangles}, {"megabytes", double(most.textures) / 1e6}});
}

Routine<> printOrSetLight(Ref<Script>, ScriptLine line) {
  if (line.words.size() == 1) {
    std::printf("%s\n", Retreive(*MoodLightingHandler::all().back()).c_str());
    co_return;
  }
  const MoodDefinition mood = GetMood(line.word(1, "a mood"));
  trace("Light", {{"mood", line.words[1]}});
  MoodLightingHandler::all().back()->now =
      line.words.size() < 4
          ? mood
          : blendMoods(mood, GetMood(line.words[2]), float(line.numberAt(3, "a share of the way")));
  co_return;
}

// The command "silhouette" writes to the trace how clearly the monster and its nearest enemy differ from the
// background. "silhouette attack.png" also saves the monster's silhouette.
Routine<> traceCharacterContrast(Ref<Script> script, ScriptLine line) {
  Picture& picture = requireGameRenderer(*script);
  const auto monster = GameLogic::activeMonster();
  if (!monster) throw std::runtime_error("no monster fights yet");
  for (const auto who : {monster, GameLogic::getClosestEnemyCharacter(*monster)}) {
    const auto view = who ? PlayerView::Binder::RoomView->getCharacterViewForCharacter(who) : nullptr;
    if (!view) continue;
    const Silhouette seen(picture, {&view->object()});
    trace("Contrast", {{"who", who->Id}, {"contrast", seen.contrast()}});
    if (who == monster && line.words.size() > 1) writePng(line.words[1], seen.blackOnWhite());
  }
  co_return;
}

// The command "street" writes to the trace how light the ground is, and how much of it is strongly yellow,
// orange or red.
Routine<> traceGroundColour(Ref<Script> script, ScriptLine) {
  std::vector<SceneObject*> figures;
  for (auto& [who, view] : PlayerView::Binder::RoomView->CharacterViewManager->all()) {
    if (view) figures.push_back(&view->object());
  }
  // Ground that is as yellow as the characters' helmets would draw the eye away from the fight.
  const auto ground = Silhouette(requireGameRenderer(*script), figures).measureGroundColours();
  trace("Street", {{"warm", ground.warm}, {"lightness", ground.lightness}});
  co_return;
}

Routine<> quality(Ref<Script>, ScriptLine line) {
  platform::performance().OverridePerformanceLevel(
      enumValueAt<platform::PerformanceLevel>(line, 1, "a level"));
  co_return;
}
[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"quality", "LEVEL", "sets how much is drawn, as in the settings: quality Low", quality},
     {"drawn", "[SECONDS]",
      "writes to the trace what a frame costs the graphics card, or the most in so many seconds",
      traceDrawStatistics},
     {"light", "[MOOD [MOOD SHARE]]",
      "sets the light of the city, or a mixture of two; alone, prints it for content/Moods.txt",
      printOrSetLight},
     {"silhouette", "[FILE]",
      "writes to the trace how clearly one sees the monster; with FILE, saves it black on white",
      traceCharacterContrast},
     {"street", "", "writes to the trace how light the street is, and how much is as yellow as a helmet",
      traceGroundColour}});
}  // namespace
}  // namespace DebugView
