#pragma once
#include "logic/characters/perk_instance.h"
#include "logic/items/runestones.h"

namespace data {
enum class SkillType : int;
}

// Queries about the player's runestones. The game does not use all of them yet.
namespace GameLogic {
class Player;

RunestoneInstance* getRunestoneInstance(Player&, std::string_view id);  // null if the player does not own it
// Whether the player owns this runestone. One that he has still to claim counts too.
bool ownsRunestone(const Player&, std::string_view id);
bool ownsAllRunestonesWithRarity(const Player&, int rarity);
int getNumberOfUninspectedRunestones(const Player&);
int getNumberOfRunestonesAffectingSkill(const Player&, data::SkillType);
int getNumberOfUninspectedRunestonesAffectingSkill(const Player&, data::SkillType);
// Whether this skill, or a runestone for it, is new to the player.
bool isSkillGoldNotificationActive(const Player&, data::SkillType);
int getNumberOfGoldSkillNotifications(const Player&);
// Returns the index of the skill button for this runestone; -1 if there is none.
int getRunestoneSkillGroupIndex(std::string_view id);
float normalizedPctAllRunestonesOwned(const Player&);

// ---- Selected runestones
const RunestoneSelection* getRunestoneSelection(const Player&, std::string_view id);
const RunestoneSelection* getRunestoneSelection(const Player&, data::SkillType, RunestoneSelectionSource);
std::vector<RunestoneSelection> getRunestoneSelections(const Player&, data::SkillType);
bool isRunestoneSelected(const Player&, std::string_view id);
bool isRunestoneSelected(const Player&, std::string_view id, RunestoneSelectionSource);
RunestoneSelectionSource getRunestoneSelectionSource(const Player&, std::string_view id);
// Returns an empty text if no runestone is selected for this skill.
std::string getSelectedRunestoneId(const Player&, data::SkillType, RunestoneSelectionSource);
// Whether the player has selected no runestone for this skill.
bool isBasicRunestoneSelected(const Player&, data::SkillType);

// Returns the active perks of the player's runestones, but not of his pet's.
std::vector<const PerkInstance*> activePerksOfRunestones(const Player&);
// Finds the runestone by the address of its perk; null if there is none.
const App::ConfigRunestones::SharedData* runestoneOf(const PerkInstance&);

// Selects the runestones that the active pet brings.
void refreshRunestoneSelections(Player&);
// Removes unknown runestones and duplicate selections. Call it after loading.
void repairRunestones(Player&);
}  // namespace GameLogic
