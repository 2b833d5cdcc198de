// The command "framing": measures how well the camera shows the fight.
#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include "engine/device/screen.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/motion/model.h"
#include "engine/scene/scene.h"
#include "engine/screens/touch_input.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/queries.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace DebugView {
namespace {
// How well the camera shows the fight. The command "framing" measures this ten times a second.
struct Framing {
  std::vector<double> heights;   // height of the monster at each check, as a share of the screen's height
  std::vector<double> soldiers;  // the same for each visible soldier near the monster
  int faces = 0;                 // number of checks at which the monster's front faced the camera
  int seen = 0;                  // number of checks at which the monster was on the screen from head to foot
  // Number of checks at which the screen's edges or the bars at its top cut off a part of the monster.
  int cut = 0;
  // Number of checks at which another character hid over a quarter of the boss's face. Without a boss, the
  // monster's face counts.
  int hidden = 0;
  int turns = 0;  // how often the camera changed between looking north and looking south
  float looksNorth = 0;
  // The most degrees that the camera has turned in 0.1 seconds of a boss fight.
  float swing = 0;
  Vector3 direction;  // last measured direction of the camera in this boss fight; zero: none
  int defenders = 0;  // number of visible defenders without the boss, added up over all checks
  int covered = 0;    // the same for those whose middle is behind a button or a bar of the HUD
  int pets = 0;       // in how many checks the pet was on the screen; there are ten checks a second
  int lost = 0;       // number of checks at which no monster of the squad could be seen in a boss fight
  // Height of the monster on the screen at each check of a boss fight, as a share of the boss's.
  std::vector<double> besideBoss;
};

// The rectangle of a character or its face on the screen, in shares of the screen, and its distance from the
// camera (`away`).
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
  const Bounds box = view.object().findWithin<Model>(true)->worldBoundsAtRest();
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
  // Shares of the monster's height: how high the chin is, and how far the face reaches to each side.
  constexpr float chin = 0.5f, wide = 0.25f;
  const Vector3 feet = monster.object().position(), top = monster.top();
  const Vector3 low = camera.toViewport(lerp(feet, top, chin)), high = camera.toViewport(top);
  const float across = camera.toViewport(top + camera.right() * (wide * length(top - feet))).x - high.x;
  return {high.x - across, low.y, high.x + across, high.y, high.z};
}

bool isSoldierNear(const GameLogic::CharacterInstance& other, Vector3 place) {
  constexpr float near = 5;  // metres
  return !other.IsPlayerCharacter && !other.IsBoss && other.Radius() < 0.5f &&
         distance(other.position(), place) < near;
}

// `place`: in shares of the screen, from its lower left corner.
bool isBehindButton(Vector2 place) {
  constexpr float menuBar = 0.08f;  // height of the bar at the lower edge, as a share of the screen's height
  return place.y < menuBar ||
         bool(controlAt({place.x * float(screen().width), place.y * float(screen().height)}));
}

// Counts the visible defenders, and checks whether another character covers more than a quarter of the face
// of `shown`.
void checkOtherCharacters(Framing& framing, const Camera& camera, GameLogic::Fighter shown) {
  constexpr float much = 0.25f;
  const auto& room = *PlayerView::Binder::RoomView;
  const Outline face = faceOf(camera, *room.getCharacterViewForCharacter(shown));
  float covered = 0;
  for (auto& other : GameLogic::allCharacters()) {
    const auto view = room.getCharacterViewForCharacter(other);
    if (!view || !view->IsVisible || other->IsDead || other == shown) continue;
    const Outline outline = outlineOf(camera, *view);
    if (!outline.isSeen()) continue;
    if (!other->IsPlayerCharacter) {
      ++framing.defenders;
      framing.covered +=
          isBehindButton({(outline.left + outline.right) / 2, (outline.low + outline.high) / 2});
    }
    if (isSoldierNear(*other, shown->position()))
      framing.soldiers.push_back(camera.toViewport(view->top()).y -
                                 camera.toViewport(view->object().position()).y);
    if (outline.away < face.away) covered = std::max(covered, face.coveredBy(outline));
  }
  framing.hidden += covered > much;
}

// Whether neither the monster's face nor its belly can be seen: each is off the screen or behind the boss.
bool isMonsterOutOfSight(const Camera& camera, const PlayerView::CharacterView& monster,
                         PlayerView::CharacterView& boss) {
  const Vector3 feet = monster.object().position(), top = monster.top(), eye = camera.object().position();
  return std::ranges::all_of(std::array{0.8f, 0.4f}, [&](float height) {
    const Vector3 place = lerp(feet, top, height), at = camera.toViewport(place);
    return at.z < 0 || std::min({at.x, at.y, 1 - at.x, 1 - at.y}) < 0 || boss.blocksView(eye, place);
  });
}

void recordCameraTurn(Framing& framing, Vector3 direction) {
  if (const Vector3 before = std::exchange(framing.direction, direction); before != Vector3{}) {
    const float turned = std::acos(std::clamp(dot(before, direction), -1.f, 1.f)) / degreesToRadians;
    framing.swing = std::max(framing.swing, turned);
  }
}

void countIfSquadIsHidden(Framing& framing, const Camera& camera, GameLogic::Fighter boss) {
  const auto& room = *PlayerView::Binder::RoomView;
  const auto bossView = room.getCharacterViewForCharacter(boss);
  framing.lost += std::ranges::all_of(GameLogic::player().squad.CharacterInstances, [&](auto& member) {
    const auto view = member && !member->IsDead ? room.getCharacterViewForCharacter(member) : nullptr;
    return !view || isMonsterOutOfSight(camera, *view, *bossView);
  });
}

// Whether a part of the monster's body, as it moves now, is beside the screen or behind the bars at its top.
bool isCutOff(const Camera& camera, const PlayerView::CharacterView& monster) {
  constexpr float bars = 0.89f;  // their lower edge, as a share of the screen's height from below
  constexpr float flesh =
      0.03f;  // how far the body reaches beside its outer bones, as a share of the screen's width
  const auto model = monster.object().findWithin<Model>(true);
  return std::ranges::any_of(model->data()->placementsOfParts(model->pose()), [&](const Placement& bone) {
    const Vector3 at = camera.toViewport(bone.combinedWith(model->object().world()).position);
    return at.x < flesh || at.x > 1 - flesh || at.y > bars;
  });
}

void measureFraming(Framing& framing) {
  const auto monster = GameLogic::activeMonster();
  const auto& room = PlayerView::Binder::RoomView;
  const auto view = monster ? room->getCharacterViewForCharacter(monster) : nullptr;
  const auto boss = GameLogic::getFirstAliveBoss();
  if (!boss) framing.direction = {};
  if (!view || !view->IsVisible || monster->IsDead || !GameLogic::isFighting()) return;
  const Camera& camera = *room->RoomCamera->MainCamera;
  const Vector3 feet = view->object().position();
  const Vector3 low = camera.toViewport(feet), high = camera.toViewport(view->top());
  const auto isInside = [](Vector3 at) { return at.z > 0 && std::min({at.x, at.y, 1 - at.x, 1 - at.y}) > 0; };
  framing.heights.push_back(high.y - low.y);
  framing.seen += isInside(low) && isInside(high);
  framing.cut += isCutOff(camera, *view);
  framing.faces += dot(view->object().forward(), camera.object().position() - feet) > 0;
  const auto pet = room->getCharacterViewForCharacter(GameLogic::player().squad.ActivePet);
  framing.pets += pet && isInside(camera.toViewport(pet->top()));
  const float north = camera.object().forward().z > 0 ? 1.f : -1.f;
  framing.turns += std::exchange(framing.looksNorth, north) == -north;
  checkOtherCharacters(framing, camera, boss ? boss : monster);
  if (!boss) return;
  countIfSquadIsHidden(framing, camera, boss);
  const auto bossView = room->getCharacterViewForCharacter(boss);
  framing.besideBoss.push_back(framing.heights.back() / (camera.toViewport(bossView->top()).y -
                                                         camera.toViewport(bossView->object().position()).y));
  recordCameraTurn(framing, camera.object().forward());
}

// The command "framing 300" measures for 300 s how the camera shows the fight, and writes that to the trace.
Routine<> measureAndTraceFraming(Ref<Script> script, ScriptLine line) {
  co_await until([] { return GameLogic::isFighting(); });
  const double end = script->clock().time + line.numberAt(1, "how many seconds");
  std::map<bool, Framing> seen;  // what the camera showed in boss fights (true) and in other fights (false)
  while (script->clock().time < end) {
    measureFraming(seen[GameLogic::isBossFight()]);
    co_await seconds(0.1);
  }
  for (auto& [isBossFight, framing] : seen) {
    auto& heights = framing.heights;
    if (heights.empty()) continue;
    std::ranges::sort(heights);
    auto& soldiers = framing.soldiers;
    std::ranges::sort(soldiers);
    auto& besideBoss = framing.besideBoss;
    std::ranges::sort(besideBoss);
    trace("Framing", {{"boss", isBossFight},
                      {"seconds", double(heights.size()) / 10},
                      {"least", heights[heights.size() / 20]},
                      {"usual", heights[heights.size() / 2]},
                      {"soldier", soldiers.empty() ? 0 : soldiers[soldiers.size() / 2]},
                      {"besideBoss", besideBoss.empty() ? 0 : besideBoss[besideBoss.size() / 2]},
                      {"face", double(framing.faces) / double(heights.size())},
                      {"turns", framing.turns},
                      {"swing", framing.swing},
                      {"hidden", double(framing.hidden) / double(heights.size())},
                      {"defenders", double(framing.defenders) / double(heights.size())},
                      {"behindButtons", double(framing.covered) / std::max(framing.defenders, 1)},
                      {"lost", double(framing.lost) / double(heights.size())},
                      {"pet", double(framing.pets) / double(heights.size())},
                      {"cut", double(framing.cut) / double(heights.size())},
                      {"seen", double(framing.seen) / double(heights.size())}});
  }
}

[[maybe_unused]] const bool registeredAtStart =
    addCommands({{"framing", "SECONDS", "writes to the trace how well the camera shows the fight",
                  measureAndTraceFraming}});
}  // namespace
}  // namespace DebugView
