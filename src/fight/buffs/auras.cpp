#include "fight/buffs/auras.h"

#include <algorithm>

#include "data/config/gameplay.h"
#include "data/config/perks.h"
#include "data/enums/perk_type.h"
#include "fight/buffs/buff_system.h"
#include "fight/characters/perks.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/profile/player.h"

namespace GameLogic {
using data::DungeonModifierType, data::PerkType;

namespace {
constexpr float buffSeconds = 1;  // seconds that a buff lasts after its condition has ended

enum class Aura {
  // A harmful buff on each enemy near the monster: the enemy moves and attacks more slowly.
  WeakensEnemies,
  CountsEnemies,  // a buff on the monster, multiplied by the number of enemies nearby
  WhenHealthLow,  // a buff while the monster's share of health is at most SharedData::Threshold
  WhenHealthFull,
  HelpsAllies,
  HelpsPets,
  HelpsBats,
};
struct AuraOfPerk {
  PerkType perk;
  Aura aura;
};
constexpr AuraOfPerk auras[] = {
    {PerkType::AuraIce, Aura::WeakensEnemies},
    {PerkType::AuraDamageBonus, Aura::CountsEnemies},
    {PerkType::AuraArmorBonus, Aura::CountsEnemies},
    {PerkType::AuraLowHpArmor, Aura::WhenHealthLow},
    {PerkType::AuraLowHpAttackSpeed, Aura::WhenHealthLow},
    {PerkType::AuraLowHpDamage, Aura::WhenHealthLow},
    {PerkType::AuraLowHpDodge, Aura::WhenHealthLow},
    {PerkType::AuraFullHpDamage, Aura::WhenHealthFull},
    {PerkType::AllyBonusAttacksPerSecond, Aura::HelpsAllies},
    {PerkType::AllyBonusDamage, Aura::HelpsAllies},
    {PerkType::AllyBonusSpeed, Aura::HelpsAllies},
    {PerkType::PetBonusDamage, Aura::HelpsPets},
    {PerkType::SummonAtkDmgBat, Aura::HelpsBats},
    {PerkType::SummonAtkSpeedBat, Aura::HelpsBats},
};

std::vector<const PerkInstance*> perksOf(const CharacterInstance& character) {
  std::vector<const PerkInstance*> perks;
  forEachPerk(character, [&](const PerkInstance& perk) { perks.push_back(&perk); });
  return perks;
}

void refreshAuraBuffs(
    BuffSystem& buffs, const std::vector<Fighter>& characters, const PerkInstance& perk, Fighter from,
    bool (*only)(const CharacterInstance&) = [](auto&) { return true; }) {
  for (auto& character : characters) {
    if (!character || character->IsDead || !only(*character)) continue;
    buffs.startOrRefreshBuffFromPerk(*character, perk, from, buffSeconds);
  }
}

bool isSupport(const CharacterInstance& character) { return character.IsSupport; }
bool isPet(const CharacterInstance& character) { return character.IsPet; }
bool isBat(const CharacterInstance& character) { return character.Character->Id == "CRITTERBAT"; }

void updateAura(BuffSystem& buffs, CharacterInstance& monster, const PerkInstance& perk, Aura aura) {
  const std::vector<Fighter> self{monster};
  const auto near = [&] {
    return getEnemiesWithinRadius(monster, monster.position(), App::ConfigPerks::AuraIce.AuraRadius);
  };
  switch (aura) {
    case Aura::WeakensEnemies: return refreshAuraBuffs(buffs, near(), perk, monster);
    case Aura::CountsEnemies: {
      const auto enemies = near().size();
      if (enemies > 0) buffs.startOrRefreshBuffFromPerk(monster, perk, monster, buffSeconds, float(enemies));
      return;
    }
    case Aura::WhenHealthLow:
      if (monster.CurrentHpNormalized() <= App::ConfigPerks::SHARED_DATA(perk.Type).Threshold) {
        refreshAuraBuffs(buffs, self, perk, monster);
      }
      return;
    case Aura::WhenHealthFull:
      if (monster.CurrentHpNormalized() == 1) refreshAuraBuffs(buffs, self, perk, monster);
      return;
    case Aura::HelpsAllies: return refreshAuraBuffs(buffs, allCharacters(), perk, monster, isSupport);
    case Aura::HelpsPets: return refreshAuraBuffs(buffs, allCharacters(), perk, monster, isPet);
    case Aura::HelpsBats: return refreshAuraBuffs(buffs, allCharacters(), perk, monster, isBat);
  }
}

// While the monster is near the boss, the boss's auras weaken the monster or strengthen the boss.
void updateBossAuras(BuffSystem& buffs, CharacterInstance& boss, CharacterInstance& monster) {
  const float reach = App::ConfigPerks::BossAuras.AuraRadius + monster.Radius() + boss.Radius();
  if (groundDistance(boss.position(), monster.position()) > reach) return;
  for (auto* perk : perksOf(boss)) {
    if (perk->Type == PerkType::BossAuraIce || perk->Type == PerkType::BossAuraCooldownSlow) {
      buffs.startOrRefreshBuffFromPerk(monster, *perk, boss, buffSeconds);
    } else if (perk->Type == PerkType::BossAuraDamageOverTime) {
      buffs.startOrRefreshBuffFromPerk(boss, *perk, boss, buffSeconds);
    }
  }
}
}  // namespace

void refreshConditionalPerkBuffs(BuffSystem& buffs) {
  const auto monster = activeMonster();
  if (!monster || monster->IsDead) return;
  for (auto* perk : perksOf(*monster)) {
    const auto* row = std::ranges::find(auras, perk->Type, &AuraOfPerk::perk);
    if (row != std::end(auras)) updateAura(buffs, *monster, *perk, row->aura);
  }
  const auto* fury = activeModifier(DungeonModifierType::HeroIncreasedAttackDamageWhenLowHP);
  if (fury && monster->CurrentHpNormalized() <= fury->Threshold) {
    // Static, because BuffSystem finds the running buff by the address of its perk.
    static PerkInstance perk{PerkType::AuraLowHpDamage};
    perk.Modifier = fury->Modifier;
    buffs.startOrRefreshBuffFromPerk(*monster, perk, monster, buffSeconds);
  }
  for (auto& character : allCharacters()) {
    if (character && character->IsBoss && !character->IsDead) updateBossAuras(buffs, *character, *monster);
  }
  const auto pet = player().squad.ActivePet;
  if (!pet) return;
  for (auto* perk : perksOf(*pet)) {
    if (perk->Type != PerkType::AuraDamageBonus && perk->Type != PerkType::AuraArmorBonus) continue;
    buffs.startOrRefreshBuffFromPerk(*pet, *perk, pet, buffSeconds);
    buffs.startOrRefreshBuffFromPerk(*monster, *perk, pet, buffSeconds);
  }
}

void refreshMaxSpeedPerkBuffs(BuffSystem& buffs) {
  const auto monster = activeMonster();
  if (!monster || monster->IsDead) return;
  if (!activeModifier(DungeonModifierType::HeroMaxSpeed) &&
      getPerkInstanceCount(*monster, PerkType::MaxSpeed) == 0) {
    return;
  }
  using namespace App::ConfigGameplay;
  for (int n = getNumberOfBuffsWithId(*monster, SPURT_BUFF_ID); n < SPURTING_MAX_NUM_BUFFS; ++n) {
    buffs.grantSpurtBuff(*monster);
  }
}
}  // namespace GameLogic
