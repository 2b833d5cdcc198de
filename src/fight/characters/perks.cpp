#include "fight/characters/perks.h"

#include <algorithm>

#include "data/balance/curves.h"
#include "data/config/app.h"
#include "data/config/gameplay.h"
#include "data/config/runestones.h"
#include "data/config/skills.h"
#include "data/enums/perk_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/skill_type.h"
#include "fight/buffs/buff.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/perks/runestones.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/items/owned_runestones.h"
#include "player/profile/player.h"

namespace GameLogic {
using App::ConfigPerks::SharedData, App::ConfigPerks::SHARED_DATA;
using data::BaseStatProperty, data::CharacterType, data::PerkType, data::SkillType;

namespace {
bool usesSquadEquipment(ICharacterStatModifier holder) {
  const auto* one = holder.character;
  return !holder.perks && !one->IsBoss && !one->IsSupport && one->IsPlayerCharacter &&
         Binder::GameState.Player;
}
}  // namespace

void forEachPerk(ICharacterStatModifier holder, const std::function<void(const PerkInstance&)>& see) {
  if (holder.perks) return void(std::ranges::for_each(*holder.perks, see));
  const CharacterInstance& character = *holder.character;
  if (character.IsBoss) {
    std::ranges::for_each(character.BossPerks, see);
  } else if (character.IsSupport) {
    std::ranges::for_each(character.SupportPerks, see);
  } else if (usesSquadEquipment(holder)) {
    for (auto& item : player().squad.Items) {
      if (!item) continue;
      std::ranges::for_each(item->Perks, see);
      std::ranges::for_each(item->FixedPerks, see);
    }
    for (auto* perk : activePerksOfRunestones(player())) see(*perk);
  }
}

int getPerkInstanceCount(ICharacterStatModifier holder, PerkType type) {
  int count = 0;
  forEachPerk(holder, [&](const PerkInstance& perk) { count += perk.Type == type; });
  return count;
}

namespace {
// Returns the sum of the modifiers of all perks whose type `fits` accepts. Evolved items add a bonus for the
// player's monsters.
template <class Fits>
float sumOfModifiers(ICharacterStatModifier holder, Fits&& fits) {
  float sum = 0;
  forEachPerk(holder, [&](const PerkInstance& perk) { sum += fits(perk.Type) ? perk.Modifier : 0; });
  if (!usesSquadEquipment(holder)) return sum;
  for (auto& item : player().squad.Items) {
    if (!item || item->EvolveRank == 0) continue;
    for (auto* perks : {&item->Perks, &item->FixedPerks}) {
      for (auto& perk : *perks) {
        if (perk.Modifier != 0 && fits(perk.Type))
          sum += SHARED_DATA(perk.Type).EvolveBonusPerRank * float(item->EvolveRank);
      }
    }
  }
  return sum;
}
}  // namespace

float getGenericModifierForPerkType(ICharacterStatModifier holder, PerkType type) {
  return sumOfModifiers(holder, [type](PerkType one) { return one == type; });
}

std::vector<const PerkInstance*> CharacterStatModifierUtil::GetPerkInstancesOfType(
    ICharacterStatModifier holder, PerkType type) {
  std::vector<const PerkInstance*> found;
  forEachPerk(holder, [&](const PerkInstance& perk) {
    if (perk.Type == type) found.push_back(&perk);
  });
  return found;
}

PerkContainer unlockedPerks(const std::vector<Character::GatedPerk>& gated, int level) {
  PerkContainer perks;
  for (auto& [required, perk] : gated) {
    if (level >= required) perks.push_back(perk);
  }
  return perks;
}
float getGenericModifierForPerkType(const std::vector<Character::GatedPerk>& gated, int level, PerkType type,
                                    std::string_view pet) {
  float sum = 0;
  for (auto& perk : unlockedPerks(gated, level)) {
    if (perk.Type == type) sum += SHARED_DATA(type).randomModifierForPet(pet, perk.Modifier);
  }
  return sum;
}
const PerkInstance* getPerkInstanceForLevel(const std::vector<Character::GatedPerk>& gated, int level) {
  const auto found = std::ranges::find(gated, level, &Character::GatedPerk::RankReq);
  return found == gated.end() ? nullptr : &found->Perk;
}

namespace {
// Returns the sum of the modifiers of some perks. `fits` chooses them by their SharedData.
template <class Fits>
float sumWhere(ICharacterStatModifier holder, Fits&& fits) {
  return sumOfModifiers(holder, [&](PerkType type) { return fits(SHARED_DATA(type)); });
}
template <class Fits>
int countWhere(ICharacterStatModifier holder, Fits&& fits) {
  int count = 0;
  forEachPerk(holder, [&](const PerkInstance& perk) { count += fits(SHARED_DATA(perk.Type)); });
  return count;
}

float sumOfModifiersAgainstType(ICharacterStatModifier holder, CharacterType type,
                                CharacterType SharedData::*field) {
  if (type == CharacterType::UNSPECIFIED) return 0;
  return sumWhere(holder, [&](const SharedData& does) { return does.*field == type; });
}
}  // namespace

// Returns by how much perks raise this stat: 0.2 is 20 % more. SkillDamage also grows with the ranks of the
// skills.
BonusShare getBaseStatModifier(ICharacterStatModifier holder, BaseStatProperty stat) {
  float sum = sumWhere(holder, [&](const SharedData& does) { return does.BaseStat == stat; });
  const auto* character = holder.character;
  if (stat != BaseStatProperty::SkillDamage || !character || character->IsBoss || character->IsSupport)
    return sum;
  for (const auto type : character->ActiveSkillTypes) {
    if (const auto* skill = getSkillInstance(*character, type))
      sum += App::ConfigMeta::SkillUpgradeDamageBonus(skill->Rank);
  }
  return sum;
}

BonusShare getSkillDamageModifier(ICharacterStatModifier holder, SkillType type) {
  if (type == SkillType::NONE) return 0;
  return sumWhere(holder, [&](const SharedData& does) { return does.SkillDamageBonus == type; });
}
BonusShare getSkillCooldownModifier(ICharacterStatModifier holder, SkillType type) {
  if (type == SkillType::NONE) return 0;
  return sumWhere(holder, [&](const SharedData& does) {
    const bool isForOthers = does.m_id == PerkType::BossAuraCooldownSlow;
    return !isForOthers && (does.AllSkillsCooldownBonus || does.SkillCooldownBonus == type);
  });
}
int getSkillExtraCharges(ICharacterStatModifier holder, SkillType type) {
  return countWhere(holder, [&](const SharedData& does) { return does.ExtraSkillCharge == type; });
}

BonusShare getCharacterTypeDamageModifier(ICharacterStatModifier holder, CharacterType opponentType) {
  return sumOfModifiersAgainstType(holder, opponentType, &SharedData::CharacterTypeDmgBonus);
}
BonusShare getCharacterTypeArmorModifier(ICharacterStatModifier holder, CharacterType opponentType) {
  return sumOfModifiersAgainstType(holder, opponentType, &SharedData::CharacterTypeArmorBonus);
}
BonusShare getCharacterTypeXpModifier(ICharacterStatModifier holder, CharacterType opponentType) {
  return sumOfModifiersAgainstType(holder, opponentType, &SharedData::CharacterTypeXpBonus);
}
BonusShare getCharacterTypeCoinModifier(ICharacterStatModifier holder, CharacterType opponentType) {
  return sumOfModifiersAgainstType(holder, opponentType, &SharedData::CharacterTypeCoinBonus);
}

double CharacterStatModifierUtil::GetCoreBonusFactor(const CharacterInstance& character,
                                                     BaseStatProperty stat) {
  const auto bonus = [&](PerkType perk) { return 1 + getGenericModifierForPerkType(character, perk); };
  switch (stat) {
    case BaseStatProperty::Life: return bonus(PerkType::CoreBonusLife);
    case BaseStatProperty::DamagePerHit: return bonus(PerkType::CoreBonusDamagePerHit);
    case BaseStatProperty::SkillDamage: return bonus(PerkType::CoreBonusSkillDamage);
    default: return 1;
  }
}

bool hasConditionImmunity(ICharacterStatModifier holder, data::CharacterCondition condition) {
  return countWhere(holder, [&](const SharedData& does) {
           return does.AllConditionsImmunity || does.ConditionImmunity == condition;
         }) > 0;
}
bool hasSkillInvulnerability(ICharacterStatModifier holder, SkillType type) {
  return countWhere(holder, [&](const SharedData& does) { return does.SkillInvulnerability == type; }) > 0;
}

PerkType getVisualRunestonePerkType(const CharacterInstance& character, SkillType type) {
  const auto stones = App::ConfigRunestones::GetRunestonesForSkillType(type);
  for (size_t i = stones.size(); i-- > 0;) {
    if (getPerkInstanceCount(character, stones[i]->Perk) > 0) return stones[i]->Perk;
  }
  return PerkType::NONE;
}

float getLimitedLifetimeForSummon(const CharacterInstance& owner, const Character& summoned) {
  return summoned.LimitedLifetimeSeconds *
         (1 + getGenericModifierForPerkType(owner, PerkType::ExtendedSummon));
}

float getSkillCooldown(const CharacterInstance& character, SkillType type) {
  using enum data::DungeonModifierType;
  if (App::ConfigApp::CHEAT_NO_SKILL_COOLDOWNS) return 0.01f;
  const auto& skill = App::ConfigSkills::SHARED_DATA(type);
  float change = getSkillCooldownModifier(character, type);
  for (auto& buff : character.Buffs) change += buff->AllSkillsCooldownBonus;
  if (!character.IsPrimaryPlayerCharacter()) {
    return (character.IsBoss ? skill.BossCooldown : skill.Cooldown) * (1 + change);
  }
  for (const auto rule : {HeroDecreasedSkillCooldowns, HeroIncreasedSkillCooldowns}) {
    if (const auto* holds = activeModifier(rule)) change += holds->Modifier;
  }
  if (isSuperFrenzyActive()) change += App::ConfigGameplay::SUPER_FRENZY_SKILL_COOLDOWN_MODIFIER;
  return std::max(skill.Cooldown * (1 + change), App::ConfigGameplay::HERO_SKILL_COOLDOWN_MIN);
}

void addPerkCoinsForVideo(Reward& reward) {
  const Fighter monster = player().squad.ActiveCharacter();
  const float more = monster ? getGenericModifierForPerkType(*monster, data::PerkType::AdditionalAdCoins) : 0;
  const double coins = reward.total(data::ResourceType::Coin) * more;
  if (coins > 0) reward.addResourceDrop(data::ResourceType::Coin, coins);
}
}  // namespace GameLogic
