#pragma once
#include "player/characters/perk_instance.h"
#include "player/items/owned_runestones.h"

// What the player's runestones do in the fight.
namespace GameLogic {
// Whether the player has got this skill, or a runestone for it, and has not looked at it yet.
bool isSkillGoldNotificationActive(const Player&, data::SkillType);
int getNumberOfGoldSkillNotifications(const Player&);
// Returns the perks of the runestones that the player has selected for the active monster's skills. Leaves
// out the runestones of his pet.
std::vector<const PerkInstance*> activePerksOfRunestones(const Player&);
// Returns the runestone that contains this perk object; null if the perk does not come from a runestone.
const App::ConfigRunestones::SharedData* runestoneOf(const PerkInstance&);
// Selects the runestones that the active pet brings. If the player himself had selected one of them, his
// selection changes to another runestone that he owns.
void refreshRunestoneSelections(Player&);
}  // namespace GameLogic
