#include "data/looks/monster_art.h"

#include "data/tables/find.h"

namespace data {
const MonsterCategoryResources::CategoryResourceData& MonsterCategoryResources::GetResourceByString(
    std::string_view category) const {
  const auto* found = findBy(CardBackgrounds, &CategoryResourceData::CategoryId, category);
  return found ? *found : CardBackgrounds.at(0);
}

const MonsterPortraitResources::MonsterResource* MonsterPortraitResources::GetResource(
    std::string_view id) const {
  return findBy(MonsterPortraits, &MonsterResource::MonsterId, id);
}
std::string_view MonsterPortraitResources::GetSkillIcon(std::string_view monsterId, int index) const {
  const auto* monster = GetResource(monsterId);
  const bool known = monster && index >= 0 && index < static_cast<int>(monster->SkillIcons.size());
  return known ? std::string_view(monster->SkillIcons[index]) : "";
}

const MonsterMaterialResources::MonsterMaterialResource* MonsterMaterialResources::GetMonsterMaterials(
    std::string_view id) const {
  return findBy(Resources, &MonsterMaterialResource::MonsterId, id);
}

const BossPortraitResources::BossPortraitResource* BossPortraitResources::portraitOf(
    std::string_view id) const {
  return findBy(Resources, &BossPortraitResource::BossId, id.substr(0, id.starts_with("mech_v") ? 7 : 12));
}
}  // namespace data
