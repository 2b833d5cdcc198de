#pragma once
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "logic/player/monster_instance_data.h"
#include "ui/openings/opening.h"

// What a monster's skills can become.
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

struct SkillTree {
  static constexpr auto menu = MenuType::SkillTree;
  static constexpr auto content = MenuContentType::NONE;
  Ref<GameLogic::MonsterInstanceData> data;
  int skillIndex = 0;
};
// Takes all skill points back.
struct SkillRespec {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::SkillPanelReSpecPopupContent;
  std::string MonsterId;
  bool IsFreeRespec = false;
};
}  // namespace PlayerView::menus
