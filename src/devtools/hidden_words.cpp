// The command "hidden": measures how much of the monster that the player leads is hidden, and by what. In a
// boss fight, also how much of the boss is.
#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <span>

#include "data/characters/enemies.h"
#include "devtools/silhouette.h"
#include "engine/device/screen.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/motion/model.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "flow/transition_system.h"
#include "player/characters/character.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "ui/menus/menu_system.h"
#include "ui/stage/stage_screen.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace DebugView {
namespace {
// What can be seen at a pixel. The order is that of `names`.
enum Kind : uint8_t { Monster, Helper, Boss, Machine, Soldier, City, Screen, Outside };
constexpr std::array names{"seen", "helpers", "boss", "machines", "soldiers", "city", "screen", "outside"};
// The colour in which characters are painted, for each kind from `Monster` to `Soldier`. The bits 1, 2 and 4
// are red, green and blue.
constexpr std::array<int, 5> paints{7, 1, 2, 4, 5};

Kind kindOf(const GameLogic::CharacterInstance& one) {
  if (&one == GameLogic::activeMonster().get()) return Monster;
  if (one.IsPlayerCharacter) return Helper;
  if (one.IsBoss) return Boss;
  const auto* defender = one.Character->EnemyData;
  return defender && defender->isMachine() ? Machine : Soldier;
}

// Paints all characters in the colours of their kinds, until it is destroyed.
class PaintedCharacters {
 public:
  PaintedCharacters() {
    const auto black = std::make_shared<Material>();
    black->tint = {0, 0, 0, 1};
    for (auto& [who, view] : PlayerView::Binder::RoomView->CharacterViewManager->all()) {
      if (!view || !view->IsVisible) continue;
      for (auto& model : view->object().findAllWithin<Model>()) {
        m_models.push_back({model, model->material, model->looks, kindOf(*who), model->object().layer});
        model->material = black;
      }
    }
  }
  ~PaintedCharacters() {
    for (auto& one : m_models) {
      one.model->material = one.material;
      one.model->looks = one.looks;
      one.model->object().layer = one.layer;
    }
  }
  void light(bool on) {
    for (auto& one : m_models) {
      const int paint = on ? paints[one.kind] : 0;
      one.model->looks = {.emission = {paint & 1 ? 1.f : 0, paint & 2 ? 1.f : 0, paint & 4 ? 1.f : 0, 1}};
    }
  }
  // Moves the characters of this kind to another layer, and all others back to their own.
  void moveTo(Layer layer, Kind kind) {
    for (auto& one : m_models) one.model->object().layer = one.kind == kind ? layer : one.layer;
  }

 private:
  struct Painted {
    Ref<Model> model;
    std::shared_ptr<Material> material;
    Looks looks;
    Kind kind;
    Layer layer;
  };
  std::vector<Painted> m_models;
};

using Light = std::vector<std::array<uint8_t, 3>>;  // how much light each pixel gains from the paint

Light lightOfPaint(Picture& picture, PaintedCharacters& characters) {
  characters.light(false);
  const Pixels dark = picture.drawToPixels();
  characters.light(true);
  const Pixels bright = picture.drawToPixels();
  Light light(dark.rgba.size() / 4);
  for (size_t i = 0; i < light.size(); ++i) {
    for (size_t c = 0; c < 3; ++c)
      light[i][c] = uint8_t(std::max(0, bright.rgba[i * 4 + c] - dark.rgba[i * 4 + c]));
  }
  return light;
}

// Returns whose paint gives the pixel its light. Behind something that hides more than half of it, nobody's.
Kind kindAt(const std::array<uint8_t, 3>& light) {
  constexpr int least = 90;
  const int most = std::max({light[0], light[1], light[2]});
  const auto has = [&](int colour) { return most > least && light[size_t(colour)] > most * 0.7; };
  const int paint = has(0) | has(1) << 1 | has(2) << 2;
  const auto found = std::ranges::find(paints, paint);
  return found == paints.end() ? City : Kind(found - paints.begin());
}

// What covers a character's whole body and its face: a share for each kind. The share of the character's own
// kind is visible.
struct Shares {
  std::array<double, names.size()> body{}, face{};
};

struct Sight {
  Shares monster;
  std::optional<Shares> boss;
  double machinesBelow = 0;  // share of the picture's lower third that machines cover
};

// Hides all screens over the fight until it is destroyed.
class BareFight {
 public:
  BareFight() {
    for (Canvas* canvas : enabledCanvasesFromBack()) m_hidden.push_back(canvas->covered.hold());
  }

 private:
  std::vector<Token> m_hidden;
};

// Measures how much is seen of the only character of this kind. `shown` and `world` are the picture with and
// without the screens over the fight.
std::optional<Shares> sharesOf(Kind kind, const PlayerView::CharacterView& view, Picture& picture,
                               PaintedCharacters& characters, const Light& shown, const Light& world) {
  Camera& camera = *PlayerView::Binder::RoomView->RoomCamera->MainCamera;
  characters.moveTo(Layer::Parallax, kind);
  const LayerMask layers = std::exchange(camera.layers, maskOf(Layer::Parallax));
  const Light alone = lightOfPaint(picture, characters);
  // Draw the character half as large, to see also what is outside the screen.
  const float angle = camera.fieldOfView;
  camera.fieldOfView = 2 * std::atan(2 * std::tan(angle / 2 * degreesToRadians)) / degreesToRadians;
  const Light small = lightOfPaint(picture, characters);
  camera.fieldOfView = angle;
  camera.layers = layers;

  constexpr float chin = 0.5f;  // share of the character's height
  const int width = screen().width, height = screen().height;
  const float low = camera.toViewport(lerp(view.object().position(), view.top(), chin)).y;
  Shares shares;
  double body = 0, face = 0, whole = 0;
  for (size_t i = 0; i < alone.size(); ++i) {
    whole += kindAt(small[i]) == kind ? 4 : 0;
    if (kindAt(alone[i]) != kind) continue;
    const Kind before = kindAt(world[i]) == kind && kindAt(shown[i]) != kind ? Screen : kindAt(world[i]);
    const bool isFace = 1 - float(i / size_t(width)) / float(height) > low;
    ++body, face += isFace;
    ++shares.body[before], shares.face[before] += isFace;
  }
  if (whole == 0) return {};
  shares.body[Outside] = std::max(0., whole - body);
  for (double& share : shares.body) share /= std::max(whole, body);
  for (double& share : shares.face) share /= std::max(face, 1.);
  return shares;
}

std::optional<Sight> measureSight(Picture& picture) {
  const auto monster = GameLogic::activeMonster(), boss = GameLogic::getFirstAliveBoss();
  const auto& room = PlayerView::Binder::RoomView;
  const auto view = monster ? room->getCharacterViewForCharacter(monster) : nullptr;
  const auto bossView = boss ? room->getCharacterViewForCharacter(boss) : nullptr;
  const auto menus = PlayerView::Binder::System<PlayerView::MenuSystem>;
  if (!view || !view->IsVisible || monster->IsDead || !GameLogic::isFighting() || !menus ||
      menus->IsInMenu() || PlayerView::isCurtainShown() ||
      PlayerView::Binder::System<PlayerView::TransitionSystem>->InCriticalTransition())
    return {};
  PaintedCharacters characters;
  const Light shown = lightOfPaint(picture, characters);
  const BareFight bare;
  const Light world = lightOfPaint(picture, characters);
  const auto seen = sharesOf(Monster, *view, picture, characters, shown, world);
  if (!seen) return {};
  Sight sight{.monster = *seen};
  if (bossView && bossView->IsVisible)
    sight.boss = sharesOf(Boss, *bossView, picture, characters, shown, world);
  const std::span lowerThird = std::span(world).last(world.size() / 3);
  sight.machinesBelow = double(std::ranges::count(lowerThird, Machine, kindAt)) / double(lowerThird.size());
  return sight;
}

void traceHiddenBoss(const Shares& shares) {
  const auto& [body, face] = shares;
  trace("HiddenBoss", {{"who", GameLogic::getFirstAliveBoss()->Id},
                       {"face", face[Boss]},
                       {"seen", body[Boss]},
                       {"monster", body[Monster]},
                       {"helpers", body[Helper]},
                       {"city", body[City]},
                       {"screen", body[Screen]},
                       {"outside", body[Outside]}});
}

// The command "hidden 60" measures this once a second, and writes each result to the trace.
Routine<> traceHiddenShares(Ref<Script> script, ScriptLine line) {
  Picture& picture = requireGameRenderer(*script);
  const double end = script->clock().time + line.numberAt(1, "how many seconds");
  while (script->clock().time < end) {
    if (const auto sight = measureSight(picture)) {
      const auto& [body, face] = sight->monster;
      const auto monster = GameLogic::activeMonster();
      const auto view = PlayerView::Binder::RoomView->getCharacterViewForCharacter(monster);
      const Camera& camera = *PlayerView::Binder::RoomView->RoomCamera->MainCamera;
      const Vector3 way = normalised(camera.object().position() - view->object().position());
      trace("Hidden", {{"district", GameLogic::activeRun()->Floor + 1},
                       {"who", monster->Id},
                       {"tier", monster->EvoLevel()},
                       {"boss", GameLogic::isBossFight()},
                       {"frenzy", GameLogic::player().squad.BerserkActive},
                       {"hunt", GameLogic::player().IsInBossHunt()},
                       {"turned", double(dot(view->object().forward(), way))},
                       {"face", face[Monster]},
                       {"seen", body[Monster]},
                       {"helpers", body[Helper]},
                       {"theBoss", body[Boss]},
                       {"machines", body[Machine]},
                       {"soldiers", body[Soldier]},
                       {"city", body[City]},
                       {"screen", body[Screen]},
                       {"outside", body[Outside]},
                       {"machinesBelow", sight->machinesBelow}});
      if (sight->boss) traceHiddenBoss(*sight->boss);
    }
    co_await seconds(1);
  }
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"hidden", "SECONDS", "writes to the trace how much of the monster and of a boss is hidden, and by what",
      traceHiddenShares}});
}  // namespace
}  // namespace DebugView
