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

// What each type of perk does. Characters and items store only the perk's type and its strength.
namespace App::ConfigPerks {
using namespace data;

struct SharedData {
  static constexpr std::string_view table = "Data/Config/Perks";
  PerkType m_id{};
  float ModifierMin = 0, ModifierMax = 0;
  float EvolveBonusPerRank = 0;  // added to the perk's strength for each rank of evolution of its item
  // $ModifierPct$, $ModifierInt$, $DurationSec$ and $ThresholdPct$ are replaced by the perk's numbers.
  TextKey Description;
  // Title and short description of the perk. Nothing reads them yet.
  TextKey Name, ShortDescription;
  bool HideDescriptionModifierPrefix = false;  // shows the modifier without a plus sign
  // `SmallSprite` is the perk's icon. Nothing reads `Sprite` yet.
  ::Sprite Sprite, SmallSprite;

  // What the modifier changes while a character has the perk.
  BaseStatProperty BaseStat{};
  CharacterType CharacterTypeDmgBonus{}, CharacterTypeArmorBonus{}, CharacterTypeCoinBonus{},
      CharacterTypeXpBonus{};
  SkillType SkillDamageBonus{}, SkillCooldownBonus{};
  bool AllSkillsCooldownBonus = false;
  SkillType ExtraSkillCharge{};      // the skill that can be used once more before its cooldown starts
  SkillType SkillInvulnerability{};  // the skill during which the character takes no damage
  bool AllConditionsImmunity = false;
  CharacterCondition ConditionImmunity{};

  // The stats that the perk's buff changes. The next members, down to ShowModifierInHud, are about this buff,
  // too.
  BaseStatProperty BuffBaseStat1{}, BuffBaseStat2{};
  EffectType Effect{};  // meant to be shown while the buff lasts; the game does not show it yet
  float DurationSeconds = 0;
  float ModifierBuildupTick = 0;
  bool DamagePerSecond = false, Stuns = false, Poisons = false, Freezes = false, Webs = false;
  bool TargetsEnemies = false;
  bool HideTimerInHud = false, ShowStackedInHud = false, ShowModifierInHud = false;
  // For perks that need low health: they work while at most this share of the character's health is left.
  float Threshold = 0;

  // An item's random perks include this one only after the player has defeated a defender of this type.
  CharacterType LinkedToCharacterType{};
  // An item's random perks include this one only after the player has unlocked this skill.
  SkillType LinkedToSkill{};
  FreeText LinkedToRunestone;  // id of the runestone that contains the perk; empty: none

  // For the pet `Pet`, the perk's modifier is a random number from Min to Max.
  struct PetModifier {
    PetId Pet;
    float Min = 0, Max = 0;
    WORDS(Pet, Min, Max)
    FIELDS(Pet, Min, Max)
  };
  std::vector<PetModifier> OverridesForPets;
  float randomModifierForPet(std::string_view pet, float defaultModifier) const;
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
float rollModifier(PerkType);  // a random value between ModifierMin and ModifierMax

// Returns the id of the helper that this perk brings into the fight; empty for most perks.
std::string_view PERK_BOUND_CHARACTERID(PerkType);

// How many random perks an item has, by its rarity from 0 to 5.
constexpr std::array NUM_RANDOM_PERKS_PER_ITEM_RARITY = {0, 1, 2, 2, 3, 4};
bool ItemTypeSupportsPerk(ItemType, PerkType);
// Returns a random perk for this type of item that `mayTake` accepts; if it accepts none, the first one for
// this type.
PerkType rollNewRandomItemPerk(ItemType, const std::function<bool(const SharedData&)>& mayTake);

// Returns the boss's perk: `fixed` or, with USE_RANDOMIZED_BOSS_PERKS, one that depends on the number of
// prestiges.
PerkType GetBossPerkType(PerkType fixed, AiBehaviourType, std::string_view bossId, int heroesRetired);
PerkType bossPerkAfterPrestiges(AiBehaviourType, std::string_view bossId, int heroesRetired);

// The force of a push is a random number between these two.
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
constexpr Chance HealOnDamageTaken{0.15f}, PoisonEndExplosion{0.25f};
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
  float BossDurationModifier = 0.2f;  // webs hold bosses for a fifth of the normal time
} constexpr GlobalWebEffect;
}  // namespace App::ConfigPerks
