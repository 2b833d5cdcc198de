#include "data/config/object_pools.h"

#include <algorithm>

#include "data/characters/prefabs.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/growing.h"
#include "data/looks/sounds.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace App::ConfigObjectPools {
using namespace data;
namespace {
struct PoolSettings {
  static constexpr std::string_view resource = "Data/Config/ObjectPools";
  std::map<EffectType, int> effects;
  std::vector<FreeText> soundsNotKept;
  FIELDS(effects, soundsNotKept)
};
const bool registeredAtStart = registerRecordToCheck<PoolSettings>(PoolSettings::resource);

const PoolSettings& poolSettings() {
  static const auto settings = resources().load<PoolSettings>(PoolSettings::resource);
  return settings;
}
}  // namespace

bool isKeptInMemory(CharacterPrefab character) {
  return kindOf(character) == CharacterKind::Monster || character == CharacterPrefab::Comet;
}
bool canPlayAsSfx(AudioSourceType sound) {
  return !std::ranges::count(poolSettings().soundsNotKept, std::string(nameOfSound(sound)));
}
int PERSISTENT_PARTICLE_EFFECTS(EffectType effect) {
  const auto found = poolSettings().effects.find(effect);
  return found == poolSettings().effects.end() ? 0 : found->second;
}
}  // namespace App::ConfigObjectPools
