#include "fight/perks/runestones.h"

#include <algorithm>

#include "data/config/perks.h"
#include "data/config/skills.h"
#include "data/enums/skill_type.h"
#include "fight/characters/perks.h"
#include "player/characters/character.h"
#include "player/characters/pet_instance_data.h"
#include "player/profile/collection.h"
#include "player/profile/player.h"
#include "player/profile/squad.h"

namespace GameLogic {
using App::ConfigRunestones::GetRunestoneData, App::ConfigRunestones::RUNESTONES;
using data::SkillType;
using Source = RunestoneSelectionSource;

namespace {
// Returns the runestone's perk, always the same object: buffs recognise their perk by its address.
const PerkInstance& perkOf(const App::ConfigRunestones::SharedData& stone) {
  static std::map<data::PerkType, PerkInstance> perks;
  return perks.try_emplace(stone.Perk, stone.Perk, App::ConfigPerks::GetBestModifier(stone.Perk))
      .first->second;
}

// Returns the id of the runestone that the pet's perks bring for this skill; empty if they bring none.
std::string runestoneFromPet(const PerkContainer& perks, SkillType skill) {
  for (auto& perk : perks) {
    const auto& does = App::ConfigPerks::SHARED_DATA(perk.Type);
    if (does.LinkedToSkill == skill && !does.LinkedToRunestone.empty()) return does.LinkedToRunestone;
  }
  return {};
}
}  // namespace

bool isSkillGoldNotificationActive(const Player& player, SkillType skill) {
  const auto monster = player.squad.ActiveCharacter();
  const auto* known = monster ? getSkillInstance(std::as_const(*monster), skill) : nullptr;
  return (known && !known->InspectedByPlayer) ||
         getNumberOfUninspectedRunestonesAffectingSkill(player, skill) > 0;
}

int getNumberOfGoldSkillNotifications(const Player& player) {
  return int(std::ranges::count_if(App::ConfigSkills::ALL_HERO_SKILLS, [&](SkillType skill) {
    return isSkillGoldNotificationActive(player, skill);
  }));
}

std::vector<const PerkInstance*> activePerksOfRunestones(const Player& player) {
  std::vector<const PerkInstance*> perks;
  const auto monster = player.squad.ActiveCharacter();
  for (auto& one : player.collection.Runestones.SelectedRunestones) {
    const auto* stone = GetRunestoneData(one.Id);
    if (stone && one.Source == Source::Player && monster && isSkillActive(*monster, stone->LinkedToSkill))
      perks.push_back(&perkOf(*stone));
  }
  return perks;
}

const App::ConfigRunestones::SharedData* runestoneOf(const PerkInstance& perk) {
  for (auto& stone : RUNESTONES()) {
    if (stone.Perk == perk.Type && &perkOf(stone) == &perk) return &stone;
  }
  return nullptr;
}

void refreshRunestoneSelections(Player& player) {
  const auto pet = player.squad.ActivePet;
  const auto* owned = pet ? pet->PetInstanceData.get() : nullptr;
  const PerkContainer perks =
      owned ? unlockedPerks(pet->Character->FixedPerks, owned->Level) : PerkContainer();
  for (const SkillType skill : App::ConfigSkills::ACTIVE_HERO_SKILLS)
    selectRunestoneOfPet(player, skill, runestoneFromPet(perks, skill));
}
}  // namespace GameLogic
