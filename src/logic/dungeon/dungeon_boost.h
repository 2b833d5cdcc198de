#pragma once
#include <string>

#include "data/enums/dungeon.h"
#include "data/enums/skills.h"
#include "engine/scene/component.h"

namespace GameLogic {
// A box in the street that helps whoever breaks it.
class DungeonBoost : public Component {
 public:
  struct DungeonBoostProperties {
    data::DungeonBoostType Type{};
    data::PerkType BuffPerkType{};  // what a buff box does to those in the room
    std::string ShopEntryId;        // what it pays; empty: nothing
    bool DoDestroyOnActivation = false;
  };
  DungeonBoostProperties Properties;
};

// The box works: on the monster's enemies or on its own side, as its perk says, and it pays.
void CmdActivateDungeonBoost(DungeonBoost&, data::SkillType fromSkill);
}  // namespace GameLogic
