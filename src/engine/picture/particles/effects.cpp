#include <map>

#include "engine/content/resources.h"
#include "engine/picture/particles/particle_system.h"

namespace {
struct Effect {
  FreeText name;
  std::vector<Shower> showers;
  WORDS(name)
  LINES(showers)
  FIELDS(name, showers)
};

const Effect* findEffect(const std::string& name) {
  static const auto effects = [] {
    std::map<std::string, Effect, std::less<>> all;
    for (Effect& effect : resources().table<Effect>("Effects/effects")) {
      const std::string name = effect.name;
      all.emplace(name, std::move(effect));
    }
    return all;
  }();
  const auto found = effects.find(name);
  return found == effects.end() ? nullptr : &found->second;
}
}  // namespace

SceneObject* addEffect(const std::string& name, SceneObject& parent, bool active) {
  const Effect* effect = findEffect(name);
  if (!effect) return nullptr;
  SceneObject& object = parent.addChild(name, false);
  for (const Shower& shower : effect->showers) {
    auto& system = object.addChild(shower.name).add<ParticleSystem>();
    system.shower = shower;
    system.loops = shower.rate > 0 && shower.lasts <= 0;
  }
  object.setActive(active);
  return &object;
}
