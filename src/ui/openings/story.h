#pragma once
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "ui/openings/opening.h"

// Parameters of screens for the campaign and its missions. To open a screen, pass its struct to openAbove().
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

struct Story {
  static constexpr int Adventure = 0, BoostStore = 1, Boosts = 2;
  static constexpr auto menu = MenuType::Story;
  // BossHuntContent: the panel shows hunts in place of the campaign.
  MenuContentType content = MenuContentType::CampaignContent;
  // The tab to open; -1: the tab that was open last. If a prestige is possible, or if boosts have a badge,
  // the panel opens the tab for that instead.
  int tab = -1;
};
// Shows what the player gets for a prestige, and asks whether to start it.
struct Prestige {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::PrestigeConfirmationPopupContent;
};
struct Missions {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::MissionsPopupContent;
};
// A popup that shows the reward of a mission, or the contents of a present on the map.
struct MissionPrize {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::MissionInspectionPopupContent;
  std::string rewardId;
};
struct Map {
  static constexpr auto menu = MenuType::MapMenu;
  static constexpr auto content = MenuContentType::NONE;
};
// A popup about a dungeon of the older map. It has no content yet.
struct DungeonPopup {
  static constexpr auto menu = MenuType::StackedPopupMenu;
  static constexpr auto content = MenuContentType::DungeonPopupContent;
  std::string DungeonId;
};

// A tooltip that shows the number and boss of a district. `district` is counted from 0.
struct DistrictHint {
  static constexpr auto menu = MenuType::PreDungeonMenu;
  static constexpr auto content = MenuContentType::DungeonTooltip;
  int district = 0;
};
}  // namespace PlayerView::menus
