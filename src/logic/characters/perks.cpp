#include "logic/characters/perks.h"

#include <algorithm>

#include "data/config/gameplay.h"
#include "data/config/skills.h"
#include "logic/binder.h"
#include "logic/combat/buff.h"
#include "logic/combat/super_frenzy_system.h"
#include "logic/player/player.h"

namespace GameLogic {
using App::ConfigPerks::SHARED_DATA, data::PerkType;

void forEachPerk(const CharacterInstance& character, const std::function<void(const PerkInstance&)>& see) {
  if (character.IsBoss) {
    std::ranges::for_each(character.BossPerks, see);
  } else if (character.IsSupport) {
    std::ranges::for_each(character.SupportPerks, see);
  } else if (character.IsPlayerCharacter && Binder::GameState.Player) {
    for (auto& item : Binder::GameState.Player->squad.Items) std::ranges::for_each(item.Perks, see);
  }
}

int getPerkInstanceCount(const CharacterInstance& character, PerkType type) {
  int count = 0;
  forEachPerk(character, [&](const PerkInstance& perk) { count += perk.Type == type; });
  return count;
}

float getGenericModifierForPerkType(const CharacterInstance& character, PerkType type) {
  float sum = 0;
  forEachPerk(character, [&](const PerkInstance& perk) { sum += perk.Type == type ? perk.Modifier : 0; });
  return sum;
}

std::vector<const PerkInstance*> getPerkInstancesOfType(const CharacterInstance& character, PerkType type) {
  std::vector<const PerkInstance*> found;
  forEachPerk(character, [&](const PerkInstance& perk) {
    if (perk.Type == type) found.push_back(&perk);
  });
  return found;
}

bool hasConditionImmunity(const CharacterInstance& character, data::CharacterCondition condition) {
  bool immune = false;
  forEachPerk(character, [&](const PerkInstance& perk) {
    const auto& does = SHARED_DATA(perk.Type);
    immune |= does.AllConditionsImmunity || does.ConditionImmunity == condition;
  });
  return immune;
}

float getSkillCooldown(const CharacterInstance& character, data::SkillType type) {
  const auto& skill = App::ConfigSkills::SHARED_DATA(type);
  float change = 0;
  for (auto& buff : character.Buffs) change += buff->AllSkillsCooldownBonus;
  forEachPerk(character, [&](const PerkInstance& perk) {
    const auto& does = SHARED_DATA(perk.Type);
    if (does.AllSkillsCooldownBonus || does.SkillCooldownBonus == type) change += perk.Modifier;
  });
  if (!character.IsPrimaryPlayerCharacter()) {
    return (character.IsBoss ? skill.BossCooldown : skill.Cooldown) * (1 + change);
  }
  if (superFrenzyRuns()) change += App::ConfigGameplay::SUPER_FRENZY_SKILL_COOLDOWN_MODIFIER;
  return std::max(skill.Cooldown * (1 + change), App::ConfigGameplay::HERO_SKILL_COOLDOWN_MIN);
}
}  // namespace GameLogic
