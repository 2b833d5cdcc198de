#pragma once
#include "data/looks/monster_art.h"
#include "data/looks/reward_art.h"
#include "data/looks/screen_art.h"

class Resources;

namespace data {
// Images and colours for monsters, rewards, speakers and so on. Downloaded content cannot replace them.
struct ArtResourceSystem {
  explicit ArtResourceSystem(Resources&);

  TextColourResources TextColours;
  DialogResources Dialogs;
  MonsterCategoryResources MonsterCategories;
  RewardItemResources RewardItems;
  MonsterPortraitResources MonsterPortraits;
  TaskPanelItemResources TaskPanelItems;
  SkillNodeIconResources SkillNodeIcons;
  CameraShakeResources CameraShakes;
  BossPortraitResources BossPortraits;
  LTOVisualConfigResources OfferThemes;
  MonsterMaterialResources MonsterMaterials;
};
}  // namespace data
