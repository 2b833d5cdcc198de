#include "data/characters/bodies.h"

#include <array>
#include <map>
#include <stdexcept>

#include "data/characters/limits.h"
#include "data/characters/prefabs.h"
#include "data/enums/skill_animation_type.h"
#include "data/looks/assets.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/motion/model.h"

namespace data {
namespace {
const bool registeredAtStart = registerTableToCheck<BodyData>(BodyData::table);

std::shared_ptr<const ModelFile> modelOf(CharacterPrefab prefab) {
  static std::map<CharacterPrefab, std::shared_ptr<const ModelFile>> models;
  const auto [model, isNew] = models.try_emplace(prefab);
  const CharacterLook* look = isNew ? lookOf(prefab) : nullptr;
  if (look) model->second = sharedModel(look->model);
  return model->second;
}
}  // namespace

const BodyData& bodyOf(CharacterPrefab prefab) {
  static const TypedDatabase<BodyData> bodies(resources().table<BodyData>(BodyData::table));
  if (const auto* own = bodies.GetDefinitionByStringId(nameOf(prefab))) return *own;
  if (const auto* shared = bodies.GetDefinitionByStringId(sharedRowIdOf(prefab))) return *shared;
  throw std::runtime_error(std::string(BodyData::table) + ": no row for " + std::string(nameOf(prefab)));
}

std::optional<Vector3> projectileOriginOf(CharacterPrefab prefab) {
  const auto model = modelOf(prefab);
  if (!model) return {};
  Pose pose = model->restPose();
  if (const auto* shot = model->clip("ranged")) model->blendInClip(pose, *shot, shot->moment * shot->length);
  for (auto& bone : bodyOf(prefab).m_muzzle) {
    const int part = model->part(bone);
    if (part >= 0) return model->placementOfPart(pose, part).position * lookOf(prefab)->size;
  }
  return {};
}

double clipLength(CharacterPrefab prefab, std::string_view clip) {
  const auto model = modelOf(prefab);
  const auto* found = model ? model->clip(clip) : nullptr;
  return found ? found->length : 0;
}
double clipHitTime(CharacterPrefab prefab, std::string_view clip) {
  const auto model = modelOf(prefab);
  const auto* found = model ? model->clip(clip) : nullptr;
  return found ? found->moment * found->length : 0;
}

std::string_view clipOf(SkillAnimationType animation) {
  constexpr std::array clips = {"skill", "skill2", "skill3"};
  return clips[size_t(animation) % clips.size()];
}
}  // namespace data
