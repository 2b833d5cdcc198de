#include "player/items/owned_runestones.h"

#include <algorithm>

#include "data/config/perks.h"
#include "data/config/skills.h"
#include "data/enums/skill_type.h"
#include "player/profile/player.h"

namespace GameLogic {
using App::ConfigRunestones::GetRunestoneData, App::ConfigRunestones::RUNESTONES;
using data::SkillType;
using Source = RunestoneSelectionSource;

namespace {
SkillType skillOfRunestone(std::string_view id) {
  const auto* stone = GetRunestoneData(id);
  return stone ? stone->LinkedToSkill : SkillType::NONE;
}
auto isSelectionFor(SkillType skill, Source source) {
  return [=](const RunestoneSelection& one) {
    return one.Source == source && skillOfRunestone(one.Id) == skill;
  };
}

template <class List, class Fits>
auto* firstThat(List& list, Fits&& fits) {
  const auto found = std::ranges::find_if(list, fits);
  return found == list.end() ? nullptr : &*found;
}
template <class Fits>
int countStones(const Player& player, Fits&& fits) {
  return int(std::ranges::count_if(player.collection.Runestones.RunestoneInstances, fits));
}
}  // namespace

// ---- Runestones and their skills

RunestoneInstance* getRunestoneInstance(Player& player, std::string_view id) {
  return firstThat(player.collection.Runestones.RunestoneInstances, [&](auto& one) { return one.Id == id; });
}

bool ownsRunestone(const Player& player, std::string_view id) {
  return countStones(player, [&](auto& one) { return one.Id == id; }) > 0 ||
         std::ranges::count(player.progress.PendingRankUpRunestoneUnlocks, std::string(id)) > 0 ||
         std::ranges::any_of(player.shop.UnclaimedRewards,
                             [&](auto& reward) { return std::ranges::count(reward.RunestoneDrops, id) > 0; });
}
bool ownsAllRunestonesWithRarity(const Player& player, int rarity) {
  return std::ranges::all_of(
      RUNESTONES(), [&](auto& one) { return one.Rarity != rarity || ownsRunestone(player, one.Id); });
}

int getNumberOfUninspectedRunestones(const Player& player) {
  return countStones(player, [](auto& one) { return !one.InspectedByPlayer; });
}
int getNumberOfRunestonesAffectingSkill(const Player& player, SkillType skill) {
  if (skill == SkillType::NONE) return 0;
  return countStones(player, [&](auto& one) { return skillOfRunestone(one.Id) == skill; });
}
int getNumberOfUninspectedRunestonesAffectingSkill(const Player& player, SkillType skill) {
  if (skill == SkillType::NONE) return 0;
  return countStones(player,
                     [&](auto& one) { return !one.InspectedByPlayer && skillOfRunestone(one.Id) == skill; });
}
int getRunestoneSkillGroupIndex(std::string_view id) {
  const SkillType skill = skillOfRunestone(id);
  return skill == SkillType::NONE ? -1 : App::ConfigSkills::SHARED_DATA(skill).Group;
}
float normalizedPctAllRunestonesOwned(const Player& player) {
  return std::min(1.f,
                  float(player.collection.Runestones.RunestoneInstances.size()) / float(RUNESTONES().size()));
}

// ---- Selected runestones, and the perks of runestones

const RunestoneSelection* getRunestoneSelection(const Player& player, std::string_view id) {
  return firstThat(player.collection.Runestones.SelectedRunestones, [&](auto& one) { return one.Id == id; });
}
const RunestoneSelection* getRunestoneSelection(const Player& player, SkillType skill, Source source) {
  if (skill == SkillType::NONE || source == Source::None) return nullptr;
  return firstThat(player.collection.Runestones.SelectedRunestones, isSelectionFor(skill, source));
}
std::vector<RunestoneSelection> getRunestoneSelections(const Player& player, SkillType skill) {
  std::vector<RunestoneSelection> found;
  for (auto& one : player.collection.Runestones.SelectedRunestones) {
    if (skill != SkillType::NONE && skillOfRunestone(one.Id) == skill) found.push_back(one);
  }
  return found;
}
bool isRunestoneSelected(const Player& player, std::string_view id) {
  return getRunestoneSelection(player, id);
}
bool isRunestoneSelected(const Player& player, std::string_view id, Source source) {
  return std::ranges::any_of(player.collection.Runestones.SelectedRunestones,
                             [&](auto& one) { return one.Id == id && one.Source == source; });
}
Source getRunestoneSelectionSource(const Player& player, std::string_view id) {
  const auto* selection = getRunestoneSelection(player, id);
  return selection ? selection->Source : Source::None;
}
std::string getSelectedRunestoneId(const Player& player, SkillType skill, Source source) {
  const auto* selection = getRunestoneSelection(player, skill, source);
  return selection ? std::string(selection->Id) : "";
}
bool isBasicRunestoneSelected(const Player& player, SkillType skill) {
  return !getRunestoneSelection(player, skill, Source::Player);
}

// ---- Automatic changes of the player's runestones

namespace {
void selectNextRunestone(Player& player, SkillType skill, std::string_view taken) {
  for (auto* stone : App::ConfigRunestones::GetRunestonesForSkillType(skill)) {
    if (stone->Id == taken || !getRunestoneInstance(player, stone->Id)) continue;
    player.collection.Runestones.SelectedRunestones.push_back({stone->Id, Source::Player});
    return;
  }
}
}  // namespace

void selectRunestoneOfPet(Player& player, SkillType skill, const std::string& brought) {
  auto& chosen = player.collection.Runestones.SelectedRunestones;
  if (getSelectedRunestoneId(player, skill, Source::Pet) != brought) {
    std::erase_if(chosen, isSelectionFor(skill, Source::Pet));
    if (!brought.empty()) chosen.push_back({brought, Source::Pet});
  }
  if (brought.empty() || getSelectedRunestoneId(player, skill, Source::Player) != brought) return;
  // The pet already brings the runestone that the player has selected, so cancel the player's selection.
  std::erase_if(chosen, isSelectionFor(skill, Source::Player));
  selectNextRunestone(player, skill, brought);
}

void repairRunestones(Player& player) {
  auto& stones = player.collection.Runestones;
  const auto isUnknown = [](auto& one) { return !GetRunestoneData(one.Id); };
  std::erase_if(stones.RunestoneInstances, isUnknown);
  std::erase_if(stones.SelectedRunestones, isUnknown);
  const auto all = std::exchange(stones.SelectedRunestones, {});
  for (auto& one : all) {
    std::erase_if(stones.SelectedRunestones, isSelectionFor(skillOfRunestone(one.Id), one.Source));
    if (one.Source == Source::Player) stones.SelectedRunestones.push_back(one);
  }
}
}  // namespace GameLogic
