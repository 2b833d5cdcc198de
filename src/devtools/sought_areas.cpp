// The command "areas" shows on the ground where skills look for targets.
#include <algorithm>

#include "devtools/commands.h"
#include "engine/picture/world_sprite.h"
#include "engine/scene/scene_object.h"
#include "fight/events/skill_events.h"
#include "fight/skills/ground_area.h"
#include "fight/skills/skill_system.h"
#include "player/binder.h"

namespace DebugView {
namespace {
constexpr auto name = "SoughtAreas";

// When a skill looks for targets, marks the area in which it looks: with spots on the ground, for a second.
class SoughtAreas : public Component {
  void enabled() override { on(GameLogic::skillEvents().TargetsSought, &SoughtAreas::show); }

  void show(const GameLogic::GroundArea& area) {
    // A grid of spots marks the area where a skill looks for targets: this many from the centre to the edge.
    constexpr int spots = 8;
    // Mark the ground at most this many metres to each side of the area's centre: some areas have no limit.
    constexpr float farthest = 24;
    constexpr double life = 1;
    const float step = std::min(area.reach(), farthest) / spots;
    for (int i = 0, across = 2 * spots + 1; i < across * across; ++i) {
      const Vector3 place =
          area.centre + Vector3{float(i % across - spots), 0, float(i / across - spots)} * step;
      if (!area.reaches(place)) continue;
      SceneObject& object = this->object().addChild("Spot");
      object.setPosition(place + Vector3{0, 0.4f, 0});
      auto& spot = object.add<WorldSprite>();
      spot.size = Vector2{step, step} * 1.6f;
      spot.colour = {1, 0.1f, 0.6f, 0.9f};
      spot.lies = true;
      object.destroyAfter(life);
    }
  }
};

void toggleSkillSearchAreas(const ScriptLine&) {
  SceneObject& skills = GameLogic::Binder::NewSkillSystem->object();
  if (SceneObject* shown = skills.child(name))
    shown->destroy();
  else
    skills.addChild(name).add<SoughtAreas>();
}
[[maybe_unused]] const bool registeredAtStart =
    addRefusableCommands({{"areas", "", "marks on the ground where skills look for targets, or stops that",
                           toggleSkillSearchAreas}});
}  // namespace
}  // namespace DebugView
