#include "data/looks/art_resource_system.h"

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace data {
namespace {
template <class... Art>
bool registerRecordsToCheck() {
  (registerRecordToCheck<Art>(Art::resource), ...);
  return true;
}
const bool registeredAtStart =
    registerRecordsToCheck<TextColourResources, DialogResources, MonsterCategoryResources,
                           RewardItemResources, MonsterPortraitResources, TaskPanelItemResources,
                           SkillNodeIconResources, CameraShakeResources, BossPortraitResources,
                           LTOVisualConfigResources, MonsterMaterialResources>();
const bool portraits = registerNameCheck("boss portrait", [](std::string_view boss) {
  const auto all = resources().load<BossPortraitResources>(BossPortraitResources::resource);
  return all.portraitOf(boss) != nullptr;
});
}  // namespace

ArtResourceSystem::ArtResourceSystem(Resources& resources) {
  const auto load = [&]<class... Art>(Art&... art) { ((art = resources.load<Art>(Art::resource)), ...); };
  load(TextColours, Dialogs, MonsterCategories, RewardItems, MonsterPortraits, TaskPanelItems, SkillNodeIcons,
       CameraShakes, BossPortraits, OfferThemes, MonsterMaterials);
}
}  // namespace data
