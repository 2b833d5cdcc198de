#pragma once
#include <array>
#include <functional>
#include <string_view>
#include <vector>

#include "data/enums/characters.h"
#include "data/enums/growing.h"
#include "data/enums/rewards.h"
#include "data/tables/ids.h"

namespace data {
enum class AiBehaviourType : int;
}

// What perks do. Items, pets, runestones, skill upgrades, bosses and boosts give them to characters; whoever
// holds one keeps only its type and its modifier.
namespace App::ConfigPerks {
using namespace data;

struct SharedData {
  static constexpr std::string_view table = "Data/Config/Perks";
  PerkType m_id{};
  float ModifierMin = 0, ModifierMax = 0;
  float EvolveBonusPerRank = 0;  // for each time that the item was evolved which has it
  TextKey Description;  // $ModifierPct$, $ModifierInt$, $DurationSec$ or $ThresholdPct$ stand for its numbers
  TextKey Name, ShortDescription;              // most perks have none
  bool HideDescriptionModifierPrefix = false;  // without a plus sign
  ::Sprite Sprite, SmallSprite;                // the small one stands beside its line

  // What the modifier changes as long as the perk is held
  BaseStatProperty BaseStat{};
  CharacterType CharacterTypeDmgBonus{}, CharacterTypeArmorBonus{}, CharacterTypeCoinBonus{},
      CharacterTypeXpBonus{};
  SkillType SkillDamageBonus{}, SkillCooldownBonus{};
  bool AllSkillsCooldownBonus = false;
  // What the holder has besides
  SkillType ExtraSkillCharge{}, SkillInvulnerability{};
  bool AllConditionsImmunity = false;
  CharacterCondition ConditionImmunity{};

  // The buff that it starts
  BaseStatProperty BuffBaseStat1{}, BuffBaseStat2{};
  EffectType Effect{};  // seen as long as the buff runs
  float DurationSeconds = 0;
  float ModifierBuildupTick = 0;
  bool DamagePerSecond = false, Stuns = false, Poisons = false, Freezes = false, Webs = false;
  bool TargetsEnemies = false;
  bool HideTimerInHud = false, ShowStackedInHud = false, ShowModifierInHud = false;
  float Threshold = 0;  // the share of health from which it works

  // Where it belongs: it is only rolled for players who know both
  CharacterType LinkedToCharacterType{};
  SkillType LinkedToSkill{};
  FreeText LinkedToRunestone;  // its id, or empty

  // Pets for whom the modifier is rolled anew each time that somebody asks
  struct PetModifier {
    PetId Pet;
    float Min = 0, Max = 0;
    WORDS(Pet, Min, Max)
    FIELDS(Pet, Min, Max)
  };
  std::vector<PetModifier> OverridesForPets;
  float modifierOf(std::string_view pet, float own) const;
  WORDS(m_id)
  FIELDS(m_id, ModifierMin, ModifierMax, EvolveBonusPerRank, Description, Name, ShortDescription,
         HideDescriptionModifierPrefix, Sprite, SmallSprite, BaseStat, CharacterTypeDmgBonus,
         CharacterTypeArmorBonus, CharacterTypeCoinBonus, CharacterTypeXpBonus, SkillDamageBonus,
         SkillCooldownBonus, AllSkillsCooldownBonus, ExtraSkillCharge, SkillInvulnerability,
         AllConditionsImmunity, ConditionImmunity, BuffBaseStat1, BuffBaseStat2, Effect, DurationSeconds,
         ModifierBuildupTick, DamagePerSecond, Stuns, Poisons, Freezes, Webs, TargetsEnemies, HideTimerInHud,
         ShowStackedInHud, ShowModifierInHud, Threshold, LinkedToCharacterType, LinkedToSkill,
         OverridesForPets)
};
const SharedData& SHARED_DATA(PerkType);

float GetBestModifier(PerkType);
float rollModifier(PerkType);  // evenly between the two ends

// The character that stays with whoever holds the perk; empty for most perks.
std::string_view PERK_BOUND_CHARACTERID(PerkType);

// Items roll some perks of their own by rarity, 0 to 5.
constexpr std::array NUM_RANDOM_PERKS_PER_ITEM_RARITY = {0, 1, 2, 2, 3, 4};
bool ItemTypeSupportsPerk(ItemType, PerkType);
// One that the item may take: it does not have it yet, and the player knows its skill and its family. If
// there seems to be none, the first of the item's pool.
PerkType rollNewRandomItemPerk(ItemType, const std::function<bool(const SharedData&)>& mayTake);

// The perk of an elite boss is the one in its row, `fixed`. With USE_RANDOMIZED_BOSS_PERKS it comes from the
// pool of its behaviour, and is another one after each prestige.
PerkType GetBossPerkType(PerkType fixed, AiBehaviourType, std::string_view bossId, int heroesRetired);
PerkType randomizedBossPerk(AiBehaviourType, std::string_view bossId, int heroesRetired);

// The forces, radii and chances of single perks.
struct Knockback {
  float KnockbackForceMin, KnockbackForceMax;
};
constexpr Knockback AtkProcKnockback{24, 26}, CritKnockbackSlow{24, 26};
struct Aura {
  float AuraRadius;
};
constexpr Aura AuraIce{5}, AuraDamageBonus{5}, AuraArmorBonus{5}, BossAuras{5}, MassDamageDeflection{10};
struct Chance {
  float ProcChance;
};
constexpr Chance HealOnDamageTaken{0.15f};
struct {
  float DamagePct = 0.15f, ProcChance = 0.25f;
} constexpr PoisonEndExplosion;
struct {
  int Min = 3, Max = 4;
} constexpr CoinExplosionDropCount;
struct {
  float Interval = 1, Radius = 5;
} constexpr PassiveDamage;
struct {
  float Duration = 3, SpeedModifier = -0.333f;
} constexpr GlobalFrostEffect;
struct {
  float BossDurationModifier = 0.2f;  // webs hold bosses for a fifth of the time
} constexpr GlobalWebEffect;
}  // namespace App::ConfigPerks
