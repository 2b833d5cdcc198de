#pragma once
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "ui/openings/opening.h"

// The campaign, what it leads to and what it asks for.
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

struct Story {
  static constexpr int Adventure = 0, BoostStore = 1, Boosts = 2;
  static constexpr auto menu = MenuType::Story;
  MenuContentType content = MenuContentType::CampaignContent;  // or BossHuntContent
  int tab = -1;                                                // the one that was open last
};
// What the player gets for beginning anew.
struct Prestige {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::PrestigeConfirmationPopupContent;
};
struct Missions {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::MissionsPopupContent;
};
// What a mission pays, or a present.
struct MissionPrize {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::MissionInspectionPopupContent;
  std::string rewardId;
};
struct Map {
  static constexpr auto menu = MenuType::MapMenu;
  static constexpr auto content = MenuContentType::NONE;
};

// What a district of the map is called and who guards it, beside the finger.
struct DistrictHint {
  static constexpr auto menu = MenuType::PreDungeonMenu;
  static constexpr auto content = MenuContentType::DungeonTooltip;
  int district = 0;
};
}  // namespace PlayerView::menus
