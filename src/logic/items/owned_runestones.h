#pragma once
#include "logic/characters/perk_instance.h"
#include "logic/items/runestones.h"

namespace data {
enum class SkillType : int;
}

// Queries about the player's runestones, and about those that are selected. For an unknown id or skill they
// find nothing.
namespace GameLogic {
class Player;

RunestoneInstance* getRunestoneInstance(Player&, std::string_view id);  // null if the player does not own it
bool ownsRunestone(const Player&, std::string_view id);  // also true while it waits in a reward
bool ownsAllRunestonesWithRarity(const Player&, int rarity);
int getNumberOfUninspectedRunestones(const Player&);
int getNumberOfRunestonesAffectingSkill(const Player&, data::SkillType);
int getNumberOfUninspectedRunestonesAffectingSkill(const Player&, data::SkillType);
// Whether this skill or a runestone for it is new to the player.
bool isSkillGoldNotificationActive(const Player&, data::SkillType);
int getNumberOfGoldSkillNotifications(const Player&);
// Returns the index of the button for the runestone's skill; -1 if there is no such runestone.
int getRunestoneSkillGroupIndex(std::string_view id);
float normalizedPctAllRunestonesOwned(const Player&);

// ---- Selected runestones. Pointers are null if none is selected
const RunestoneSelection* getRunestoneSelection(const Player&, std::string_view id);
const RunestoneSelection* getRunestoneSelection(const Player&, data::SkillType, RunestoneSelectionSource);
std::vector<RunestoneSelection> getRunestoneSelections(const Player&, data::SkillType);
bool isRunestoneSelected(const Player&, std::string_view id);
bool isRunestoneSelected(const Player&, std::string_view id, RunestoneSelectionSource);
RunestoneSelectionSource getRunestoneSelectionSource(const Player&, std::string_view id);
// Returns an empty text if none is selected.
std::string getSelectedRunestoneId(const Player&, data::SkillType, RunestoneSelectionSource);
// Whether the player has selected none for this skill.
bool isBasicRunestoneSelected(const Player&, data::SkillType);

// Returns the perks of the runestones that the player has selected, if their skill is on a button of the
// active monster.
std::vector<const PerkInstance*> perksOfRunestones(const Player&);
// Returns the runestone to which this perk object belongs; null if it comes from something else.
const App::ConfigRunestones::SharedData* runestoneOf(const PerkInstance&);

// Updates the runestones that the pet brings, which depend on the pet and its level. If the player has
// selected the same one, his next runestone for that skill is selected instead.
void refreshRunestoneSelections(Player&);
// Call it after loading. It removes unknown runestones, and keeps only the last selection for each skill.
void repairRunestones(Player&);
}  // namespace GameLogic
