#pragma once
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "player/characters/monster_instance_data.h"
#include "ui/openings/opening.h"

// Parameters of screens for a monster's skills. To open a screen, pass its struct to openAbove().
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

struct SkillTree {
  static constexpr auto menu = MenuType::SkillTree;
  static constexpr auto content = MenuContentType::NONE;
  Ref<GameLogic::MonsterInstanceData> data;
  int skillIndex = 0;
};
// Asks whether to reset the monster's skills and return all skill points.
struct SkillRespec {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::SkillPanelReSpecPopupContent;
  std::string MonsterId;
  bool IsFreeRespec = false;
};
}  // namespace PlayerView::menus
