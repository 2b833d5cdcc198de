#pragma once
#include "player/characters/perk_instance.h"
#include "player/items/runestones.h"

namespace data {
enum class SkillType : int;
}

// Functions for the runestones that the player owns or has selected. The game does not use all of them yet.
namespace GameLogic {
class Player;

RunestoneInstance* getRunestoneInstance(Player&, std::string_view id);  // null if the player does not own it
// Whether the player owns this runestone, or will get it with a reward that still waits for him.
bool ownsRunestone(const Player&, std::string_view id);
bool ownsAllRunestonesWithRarity(const Player&, int rarity);
int getNumberOfUninspectedRunestones(const Player&);
int getNumberOfRunestonesAffectingSkill(const Player&, data::SkillType);
int getNumberOfUninspectedRunestonesAffectingSkill(const Player&, data::SkillType);
// Returns the index of the skill button to which the runestone belongs; -1 if there is no such runestone.
int getRunestoneSkillGroupIndex(std::string_view id);
float normalizedPctAllRunestonesOwned(const Player&);

// Returns null if neither the player nor his pet has selected this runestone.
const RunestoneSelection* getRunestoneSelection(const Player&, std::string_view id);
// Returns null if no runestone is selected for this skill.
const RunestoneSelection* getRunestoneSelection(const Player&, data::SkillType, RunestoneSelectionSource);
std::vector<RunestoneSelection> getRunestoneSelections(const Player&, data::SkillType);
bool isRunestoneSelected(const Player&, std::string_view id);
bool isRunestoneSelected(const Player&, std::string_view id, RunestoneSelectionSource);
RunestoneSelectionSource getRunestoneSelectionSource(const Player&, std::string_view id);
// Returns an empty text if no runestone is selected for this skill.
std::string getSelectedRunestoneId(const Player&, data::SkillType, RunestoneSelectionSource);
// Whether the player has selected no runestone for this skill.
bool isBasicRunestoneSelected(const Player&, data::SkillType);

// Selects the runestone that the active pet brings for this skill; `brought` is empty if it brings none. If
// the player himself had selected this runestone, his selection changes to another one that he owns.
void selectRunestoneOfPet(Player&, data::SkillType, const std::string& brought);
// Removes runestones that the tables no longer have, duplicate selections, and selections of a pet: they come
// back with the pet. Call it after loading.
void repairRunestones(Player&);
}  // namespace GameLogic
