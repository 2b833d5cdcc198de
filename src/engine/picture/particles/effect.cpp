#include "engine/picture/particles/effect.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/content/check.h"
#include "engine/content/resources.h"

DEFINE_COMPONENT(Effect)

namespace {
struct Entry {
  FreeText name;
  std::vector<Shower> showers;
  WORDS(name)
  LINES(showers)
  FIELDS(name, showers)
};

const std::map<std::string, Entry, std::less<>>& effects() {
  static std::map<std::string, Entry, std::less<>> all;
  static unsigned changes = 0;
  if (!all.empty() && changes == resources().changeCount()) return all;
  auto entries = resources().table<Entry>("Effects/effects");
  all.clear();
  for (Entry& entry : entries) {
    const std::string name = entry.name;
    all.emplace(name, std::move(entry));
  }
  changes = resources().changeCount();
  return all;
}
const bool registeredAtStart =
    registerTableToCheck<Entry>("Effects/effects") && registerRowNames("effect", "Effects/effects");
}  // namespace

void Shower::checkContent() const {
  if (soft == SoftShape::none) checkNamesExist({{"resource", model()}});
}

bool Effect::exists(std::string_view name) { return effects().contains(name); }

void Effect::created() {
  const auto found = effects().find(name);
  if (found == effects().end())
    throw std::runtime_error("there is no effect '" + name + "' in content/Effects/effects.txt");
  for (const Shower& shower : found->second.showers) {
    auto& system = object().addChild(shower.name, false).add<ParticleSystem>();
    system.shower = shower;
    system.loops = shower.rate > 0 && shower.lasts <= 0;
    system.begins = begins;
    system.runsOn = runsOn;
    system.object().setActive(true);
    m_systems.push_back(system);
  }
}

void Effect::play() {
  for (auto& system : m_systems) {
    if (system) system->advance(0, true);
  }
}

void Effect::stop() {
  for (auto& system : m_systems) {
    if (system) system->stop();
  }
}

bool Effect::alive() const {
  return std::ranges::any_of(m_systems, [](auto& system) { return system && system->alive(); });
}
