#pragma once
#include "logic/characters/perk_instance.h"
#include "logic/items/runestones.h"

namespace data {
enum class SkillType : int;
}

// Which runestones the player has and has chosen. Of an id or a skill that there is not, nobody owns any.
namespace GameLogic {
class Player;

RunestoneInstance* getRunestoneInstance(Player&, std::string_view id);  // or none
bool ownsRunestone(const Player&, std::string_view id);                 // also one that waits in a reward
bool ownsAllRunestonesWithRarity(const Player&, int rarity);
int getNumberOfUninspectedRunestones(const Player&);
int getNumberOfRunestonesAffectingSkill(const Player&, data::SkillType);
int getNumberOfUninspectedRunestonesAffectingSkill(const Player&, data::SkillType);
bool isSkillGoldNotificationActive(const Player&,
                                   data::SkillType);  // it, or a stone for it, is new to the player
int getNumberOfGoldSkillNotifications(const Player&);
int getRunestoneSkillGroupIndex(
    std::string_view id);  // the button of its skill; -1 if there is no such stone
float normalizedPctAllRunestonesOwned(const Player&);

// ---- what is chosen: none if nothing is
const RunestoneSelection* getRunestoneSelection(const Player&, std::string_view id);
const RunestoneSelection* getRunestoneSelection(const Player&, data::SkillType, RunestoneSelectionSource);
std::vector<RunestoneSelection> getRunestoneSelections(const Player&, data::SkillType);
bool isRunestoneSelected(const Player&, std::string_view id);
bool isRunestoneSelected(const Player&, std::string_view id, RunestoneSelectionSource);
RunestoneSelectionSource getRunestoneSelectionSource(const Player&, std::string_view id);
std::string getSelectedRunestoneId(const Player&, data::SkillType, RunestoneSelectionSource);  // or empty
bool isBasicRunestoneSelected(const Player&, data::SkillType);  // the player has chosen none

// Those whose skill stands on a button of the monster that fights now.
std::vector<const PerkInstance*> perksOfRunestones(const Player&);
const App::ConfigRunestones::SharedData* runestoneOf(const PerkInstance&);  // none if it is nobody's of them

// The pet's choice changes with the pet and its tier. Where it takes the player's own, his next one follows.
void refreshRunestoneSelections(Player&);
// After loading: unknown ones go, and for each skill the last choice stays.
void repairRunestones(Player&);
}  // namespace GameLogic
