#include "data/config/gameplay.h"

#include "data/config/app.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace App::ConfigGameplay {
namespace {
using WeightsByType = std::map<CharacterType, std::vector<SpawnWeight>>;

struct SpawnWeights {
  static constexpr std::string_view resource = "Data/Config/SpawnWeights";
  WeightsByType everywhere, china;
  FIELDS(everywhere, china)
};
const bool registeredAtStart = registerRecordToCheck<SpawnWeights>(SpawnWeights::resource);

WeightsByType readWeights() {
  auto [everywhere, china] = resources().load<SpawnWeights>(SpawnWeights::resource);
  if (!ConfigApp::IsChina()) return everywhere;
  china.merge(everywhere);
  return china;
}
}  // namespace

const std::vector<SpawnWeight>& CHARACTER_SPAWN_WEIGHTS(CharacterType type) {
  static const auto weights = readWeights();
  return weights.at(type);
}
}  // namespace App::ConfigGameplay
