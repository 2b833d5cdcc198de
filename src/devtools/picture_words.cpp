// What the camera shows of the fight, in numbers.
#include <algorithm>
#include <map>

#include "devtools/silhouette.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/picture/draw_counter.h"
#include "engine/picture/light/surroundings.h"
#include "engine/picture/picture.h"
#include "engine/scene/scene.h"
#include "logic/characters/character_instance.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/dungeon/more_queries.h"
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
  int faces = 0;                // so often it looked towards the camera,
  int seen = 0;                 // and was wholly in the picture
  int hidden = 0;               // somebody stood before a quarter of its face
  int turns = 0;                // so often the camera went round to its other side
  float looksNorth = 0;
  int army = 0;  // of so many defenders one saw something, summed up
};

// What somebody takes of the screen, in shares of it.
struct Outline {
  float left, low, right, high, away;

  bool isSeen() const { return away > 0 && left < 1 && right > 0 && low < 1 && high > 0; }
  float coveredBy(const Outline& other) const {
    const float wide = std::min(right, other.right) - std::max(left, other.left);
    const float tall = std::min(high, other.high) - std::max(low, other.low);
    return wide <= 0 || tall <= 0 ? 0 : wide * tall / ((right - left) * (high - low));
  }
};
Outline outlineOf(const Camera& camera, const PlayerView::CharacterView& view) {
  const Bounds box = view.object().findBelow<Model>(true)->bounds();
  Outline outline{1e9f, 1e9f, -1e9f, -1e9f, 1e9f};
  for (int corner = 0; corner < 8; ++corner) {
    const Vector3 at =
        camera.toViewport({corner & 1 ? box.low.x : box.high.x, corner & 2 ? box.low.y : box.high.y,
                           corner & 4 ? box.low.z : box.high.z});
    outline = {std::min(outline.left, at.x), std::min(outline.low, at.y), std::max(outline.right, at.x),
               std::max(outline.high, at.y), std::min(outline.away, at.z)};
  }
  return outline;
}

Outline faceOf(const Camera& camera, const PlayerView::CharacterView& monster) {
  constexpr float chin = 0.5f, wide = 0.25f;  // shares of its height
  const Vector3 feet = monster.object().position(), top = monster.top();
  const Vector3 low = camera.toViewport(lerp(feet, top, chin)), high = camera.toViewport(top);
  const float across = camera.toViewport(top + camera.right() * (wide * length(top - feet))).x - high.x;
  return {high.x - across, low.y, high.x + across, high.y, high.z};
}

// In a boss fight one looks at the boss, past the squad; else at the monster, past its enemies.
void lookAtArmy(Framing& framing, const Camera& camera, GameLogic::Fighter shown) {
  constexpr float much = 0.25f;
  const auto& room = *PlayerView::Binder::RoomView;
  const Outline face = faceOf(camera, *room.getCharacterViewForCharacter(shown));
  float covered = 0;
  for (auto& other : GameLogic::everybody()) {
    const auto view = room.getCharacterViewForCharacter(other);
    if (!view || !view->IsVisible || other->IsDead || other == shown) continue;
    const Outline outline = outlineOf(camera, *view);
    if (!outline.isSeen()) continue;
    framing.army += !other->IsPlayerCharacter;
    if (outline.away < face.away) covered = std::max(covered, face.coveredBy(outline));
  }
  framing.hidden += covered > much;
}

void look(Framing& framing) {
  const auto monster = GameLogic::activeMonster();
  const auto& room = PlayerView::Binder::RoomView;
  const auto view = monster ? room->getCharacterViewForCharacter(monster) : nullptr;
  if (!view || !view->IsVisible || monster->IsDead || !GameLogic::isFighting()) return;
  const Camera& camera = *room->RoomCamera->MainCamera;
  const Vector3 feet = view->object().position();
  const Vector3 low = camera.toViewport(feet), high = camera.toViewport(view->top());
  const auto isInside = [](Vector3 at) { return at.z > 0 && std::min({at.x, at.y, 1 - at.x, 1 - at.y}) > 0; };
  framing.heights.push_back(high.y - low.y);
  framing.seen += isInside(low) && isInside(high);
  framing.faces += dot(view->object().forward(), camera.object().position() - feet) > 0;
  const float north = camera.object().forward().z > 0 ? 1.f : -1.f;
  framing.turns += std::exchange(framing.looksNorth, north) == -north;
  const auto boss = GameLogic::getFirstAliveBoss();
  lookAtArmy(framing, camera, boss ? boss : monster);
}

// "framing 300": watches for so many seconds, and traces how large the monster was, whether one saw its face,
// how often the camera went round and somebody hid it, and how many defenders were to be seen, in boss fights
// and elsewhere.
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
                      {"face", double(framing.faces) / double(heights.size())},
                      {"turns", framing.turns},
                      {"hidden", double(framing.hidden) / double(heights.size())},
                      {"army", double(framing.army) / double(heights.size())},
                      {"seen", double(framing.seen) / double(heights.size())}});
  }
}
// "drawn": traces what one picture of the fight costs the graphics card; "drawn 300": what the dearest one of
// so many seconds does.
Routine<> drawn(Ref<Script> script, ScriptLine line) {
  constexpr double between = 4;
  Picture& picture = pictureOf(*script);
  const double end =
      script->clock().time + (line.words.size() > 1 ? line.numberAt(1, "how many seconds") : 0);
  DrawnSoFar most;
  constexpr int untilForgotten = 40;  // the library keeps what it drew on before for so many frames
  for (int i = 0; i < untilForgotten; ++i) picture.look();
  while (true) {
    const DrawnSoFar before = drawnSoFar();
    picture.look();
    const DrawnSoFar after = drawnSoFar();
    most.calls = std::max(most.calls, after.calls - before.calls);
    most.triangles = std::max(most.triangles, after.triangles - before.triangles);
    most.textures = std::max(most.textures, after.textures);
    if (script->clock().time >= end) break;
    co_await seconds(between);
  }
  trace("Drawn",
        {{"calls", most.calls}, {"triangles", most.triangles}, {"megabytes", double(most.textures) / 1e6}});
}

// "light garden", "light garden evening .5": the light of the city, or between two.
Routine<> light(Ref<Script>, ScriptLine line) {
  const Mood mood = moodNamed(line.word(1, "a mood"));
  Surroundings::all().back()->now =
      line.words.size() < 4
          ? mood
          : between(mood, moodNamed(line.words[2]), float(line.numberAt(3, "a share of the way")));
  co_return;
}

// "silhouette attack.png": the monster black on white, and how far it and the nearest defender stand out from
// what is round them.
Routine<> silhouette(Ref<Script> script, ScriptLine line) {
  Picture& picture = pictureOf(*script);
  const auto monster = GameLogic::activeMonster();
  if (!monster) throw std::runtime_error("no monster fights yet");
  for (const auto who : {monster, GameLogic::getClosestEnemyCharacter(*monster)}) {
    const auto view = who ? PlayerView::Binder::RoomView->getCharacterViewForCharacter(who) : nullptr;
    if (!view) continue;
    const Silhouette seen(picture, view->object());
    trace("Contrast", {{"who", who->Id}, {"contrast", seen.contrast()}});
    if (who == monster && line.words.size() > 1) writePng(line.words[1], seen.blackOnWhite());
  }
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
    registerScriptWord("drawn", drawn) && registerScriptWord("evolve", evolve) &&
    registerScriptWord("light", light) && registerScriptWord("silhouette", silhouette);
}  // namespace
}  // namespace DevTools
