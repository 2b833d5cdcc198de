// Draws the paths of all characters in several fights, seen from above: build/release/trails > trails.svg
#include <cstdio>
#include <map>

#include "devtools/minds.h"
#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "engine/system/random.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "player/binder.h"
#include "words.h"

using namespace GameLogic;
using DebugView::Minds;

namespace {
constexpr float half = 13;    // half the width of the part of the street that a picture shows, in metres
constexpr float pixels = 12;  // pixels per metre
constexpr float size = 2 * half * pixels;
constexpr int columns = 6;

const char* svgColourOf(const CharacterInstance& who) {
  if (who.IsMonster) return "#4FB286";
  if (who.IsPlayerCharacter) return "#FFC233";
  return who.IsBoss ? "#8A1F3F" : "#4F719C";
}

struct Trail {
  std::string points;
  const char* colour;
  float radius;
  Vector3 last;
};

void drawSimulatedFight(Scene& scene, Minds& minds, const Character& shown, int index) {
  gameRandom() = Random(3);
  minds.startSampleFightWith(shown);
  std::map<std::string, Trail> trails;
  std::string marks;
  // As in the game, the picture is a mirrored map: north is at the top, but east on the left.
  const auto x = [](Vector3 at) { return (half - at.x) * pixels; };
  const auto y = [](Vector3 at) { return (half - at.z) * pixels; };
  const auto mark = [&](Fighter who, const char* shape, float radius) {
    char text[200];
    std::snprintf(text, sizeof text, shape, x(who->position()), y(who->position()), radius);
    marks += text;
  };
  constexpr auto blow = R"(<circle cx="%.0f" cy="%.0f" r="%.0f" fill="#332B45"/>)";
  constexpr auto skill =
      R"(<circle cx="%.0f" cy="%.0f" r="%.0f" fill="none" stroke="#E07F63" stroke-width="2" stroke-dasharray="4 3"/>)";
  const auto blows = combatEvents().CharacterMeleeAttackStarted.connect(
      [&](const MeleeAttack& attack) { mark(attack.source, blow, 2.5f); });
  const auto shots = combatEvents().CharacterRangedAttackStarted.connect(
      [&](const RangedAttack& attack) { mark(attack.source, blow, 2.5f); });
  const auto skills = skillEvents().SkillEffectPlayed.connect([&](const SkillEffect& effect) {
    if (effect.source) mark(effect.source, skill, effect.source->Radius() * pixels + 5);
  });
  for (int frame = 0; frame < int(60 * Minds::secondsPerCharacter) - 1; ++frame) {
    for (auto& who : activeRoom()->ActiveCharacters) {
      if (!who || who->IsDead) continue;
      Trail& trail = trails[who->Id];
      trail = {trail.points, svgColourOf(*who), who->Radius(), who->position()};
      if (frame % 4 > 0) continue;
      char point[40];
      std::snprintf(point, sizeof point, "%.1f,%.1f ", x(who->position()), y(who->position()));
      trail.points += point;
    }
    scene.frame(1 / 60.);
  }
  std::printf(R"(<svg x="%.0f" y="%.0f" width="%.0f" height="%.0f">)", float(index % columns) * size,
              float(index / columns) * size, size, size);
  std::printf(R"(<rect x="3" y="3" width="%.0f" height="%.0f" rx="12" fill="#FFF3E2"/>)", size - 6, size - 6);
  for (auto& [id, trail] : trails) {
    std::printf(R"(<polyline points="%s" fill="none" stroke="%s" stroke-width="2.5" opacity=".75"/>)",
                trail.points.c_str(), trail.colour);
    std::printf(R"(<circle cx="%.0f" cy="%.0f" r="%.0f" fill="%s"/>)", x(trail.last), y(trail.last),
                trail.radius * pixels, trail.colour);
  }
  std::printf(
      R"(%s<text x="14" y="26" font-family="sans-serif" font-size="13" fill="#332B45">%s</text></svg>)",
      marks.c_str(), Minds::titleOf(shown).c_str());
}
}  // namespace

int main(int count, char** words) {
  Words(count, words, "trails > trails.svg   draws how all characters of a fight move\n").end();
  Clock clock;
  Scene scene{clock};
  SceneObject& gallery = scene.root().addChild("Gallery", false);
  resources().instantiate("Gallery/Minds", gallery);
  gallery.setActive(true);
  scene.frame(1 / 60.);
  Minds& minds = *gallery.findWithin<Minds>();
  const auto shown = Minds::oneCharacterPerBehaviour();
  const size_t rows = (shown.size() + columns - 1) / columns;
  std::printf(R"(<svg xmlns="http://www.w3.org/2000/svg" width="%.0f" height="%.0f">)", columns * size,
              float(rows) * size);
  for (size_t i = 0; i < shown.size(); ++i) drawSimulatedFight(scene, minds, *shown[i], int(i));
  std::printf("</svg>\n");
}
