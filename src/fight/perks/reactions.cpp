#include "fight/perks/reactions.h"

#include <cmath>

#include "data/balance/curves.h"
#include "data/config/gameplay.h"
#include "data/config/perks.h"
#include "data/enums/perk_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/skill_type.h"
#include "engine/system/random.h"
#include "fight/buffs/buff_system.h"
#include "fight/characters/perks.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/character_spawning_system.h"
#include "fight/combat/damage.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/events/combat_events.h"
#include "fight/loot/loot_system.h"
#include "fight/perks/perk_system.h"
#include "fight/skills/skill.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/profile/player.h"
#include "player/rewards/coins.h"
#include "player/tables/database.h"

namespace GameLogic {
using App::ConfigPerks::SHARED_DATA;
using data::BaseStat, data::DamageType, data::PerkType, data::SkillType;

namespace {
// Chance that an attack with the perk AtkProcFreeze or AtkProcPoison freezes or poisons.
constexpr float usualBuffChance = 0.8f;
constexpr float petWebs = 0.4f, burstsIntoCoins = 0.1f;
// The damage of an exploding chick (a monster's helper) before armour and perks, as a share of the enemy's
// maximum health.
constexpr float chickExplosionShare = 0.15f;
constexpr float shortPoison = 0.8f, longPoison = 2.2f;

bool rollChance(float chance) { return gameRandom().fraction() <= chance; }

// ---- Reactions that start buffs

void putBuffOnHolder(const PerkInstance& perk, const Occasion& now) {
  Binder::BuffSystem->startBuffFromPerk(now.holder, perk);
}

// Puts the perk's buff on `now.other`. If that character already has the buff, its time starts again.
void putBuffOnOther(const PerkInstance& perk, const Occasion& now, std::optional<float> duration) {
  if (!now.other || now.other->IsDead) return;
  BuffEffect effect = buffOf(perk, now.holder, duration);
  effect.DamagePerSecond *= now.holder.GetStat(BaseStat::SkillDamage);
  if (effect.Freezes) {
    effect.BaseStat1 = data::BaseStatProperty::AttacksPerSecond;
    effect.BaseStat2 = data::BaseStatProperty::MovementSpeed;
  }
  Binder::BuffSystem->startOrRefreshBuff(*now.other, effect);
}
void putBuffOnOther(const PerkInstance& perk, const Occasion& now) { putBuffOnOther(perk, now, {}); }

void putBuffOnOtherOften(const PerkInstance& perk, const Occasion& now) {
  if (rollChance(usualBuffChance)) putBuffOnOther(perk, now);
}
void putBuffOnOtherByChance(const PerkInstance& perk, const Occasion& now) {
  if (rollChance(perk.Modifier)) putBuffOnOther(perk, now);
}
void putBuffOnOtherIfCritical(const PerkInstance& perk, const Occasion& now) {
  if (now.blow->critted) putBuffOnOther(perk, now);
}
void poison(const PerkInstance& perk, const Occasion& now) {
  if (rollChance(usualBuffChance)) putBuffOnOther(perk, now, gameRandom().between(shortPoison, longPoison));
}
void catchInWebSometimes(const PerkInstance& perk, const Occasion& now) {
  if (rollChance(petWebs)) putBuffOnOther(perk, now);
}
void stunForModifierSeconds(const PerkInstance& perk, const Occasion& now) {
  putBuffOnOther(perk, now, perk.Modifier);
}
void stunWithEveryNthBlow(const PerkInstance& perk, const Occasion& now) {
  const int every = int(std::nearbyint(perk.Modifier));
  // Only melee attacks stun here. CmdAttackRanged() decides which shots stun.
  const bool isBlow = now.blow->damageType == DamageType::Melee;
  if (isBlow && every > 0 && now.holder.AttackSourceCounter % every == 0) putBuffOnOther(perk, now);
}

// ---- Reactions with damage, pushes or critical blows

void dealDamage(const Occasion& now, CharacterInstance& whom, double amount, DamageType type,
                SkillType from = {}) {
  CmdDealDamageToCharacter(now.holder, whom, {.amount = amount, .damageType = type, .fromSkill = from});
}

void damageEnemiesNearby(const PerkInstance& perk, const Occasion& now) {
  const auto near =
      getEnemiesWithinRadius(now.holder, now.holder.position(), App::ConfigPerks::PassiveDamage.Radius);
  const double share = getGenericModifierForPerkType(now.holder, perk.Type);
  for (auto& one : near) {
    if (one && !now.holder.IsDead)
      dealDamage(now, *one, one->Data()->GetFinalStat(BaseStat::MaxHealth, {}, true) * share,
                 DamageType::Magic);
  }
}

void explodeSometimes(const PerkInstance&, const Occasion& now) {
  if (!now.other || !rollChance(App::ConfigPerks::PoisonEndExplosion.ProcChance)) return;
  CmdDealDamageToCharacter(
      {}, *now.other,
      {.amount = now.other->MaxLife(), .damageType = DamageType::Magic, .fromSkill = SkillType::Explosion});
}

void explodeDeadChick(const PerkInstance&, const Occasion& now) {
  if (now.other->Character->Id != App::ConfigGameplay::ROOSTER_CRITTER_CHARACTER_ID) return;
  for (auto& one : getEnemiesWithinRadius(now.holder, now.place, App::ConfigPerks::PassiveDamage.Radius)) {
    if (one)
      dealDamage(now, *one, one->MaxLife() * chickExplosionShare, DamageType::Magic, SkillType::Explosion);
  }
}

void damageFrozenTarget(const PerkInstance& perk, const Occasion& now) {
  dealDamage(now, *now.other, now.holder.GetStat(BaseStat::SkillDamage) * perk.Modifier, DamageType::Magic);
}

void deflect(const PerkInstance& perk, const Occasion& now) {
  if (now.other) now.system.deflect(now.holder, *now.other, perk.Modifier, *now.blow);
}
void deflectShots(const PerkInstance& perk, const Occasion& now) {
  if (now.blow->damageType == DamageType::Ranged) deflect(perk, now);
}
void deflectBlowWhenKilled(const PerkInstance&, const Occasion& now) {
  if (now.other && now.holder.CurrentHp <= 0) now.system.deflect(now.holder, *now.other, 1, *now.blow);
}
void deflectToAllNearby(const PerkInstance& perk, const Occasion& now) {
  const float radius = App::ConfigPerks::MassDamageDeflection.AuraRadius;
  for (auto& one : getEnemiesWithinRadius(now.holder, now.holder.position(), radius)) {
    if (one) now.system.deflect(now.holder, *one, perk.Modifier, *now.blow);
  }
}

void knockBack(const PerkInstance& perk, const Occasion& now) {
  if (!now.other || now.other->IsDead || !rollChance(perk.Modifier)) return;
  const auto& force = App::ConfigPerks::AtkProcKnockback;
  now.other->PhysicsBody->start(CmdPushCharacter(
      now.other, groundDirection(now.holder.position(), now.other->position()) *
                     gameRandom().between(force.KnockbackForceMin, force.KnockbackForceMax)));
}

void makeNextBlowCritical(const PerkInstance&, const Occasion& now) {
  now.holder.NextAttackIsGuaranteedCritical = true;
}

// ---- Reactions that heal or shorten cooldowns

void healSometimes(const PerkInstance& perk, const Occasion& now) {
  if (!now.holder.IsDead && rollChance(App::ConfigPerks::HealOnDamageTaken.ProcChance))
    CmdHeal(now.holder, now.holder.MaxLife() * perk.Modifier, false);
}
void healByShareOfDamage(const PerkInstance& perk, const Occasion& now) {
  const bool resists = now.other && getPerkInstanceCount(*now.other, PerkType::BossResistLifesteal) > 0;
  if (!now.holder.IsDead && !resists) CmdHeal(now.holder, now.blow->amount * perk.Modifier, true);
}
void heal(const PerkInstance& perk, const Occasion& now) {
  CmdHeal(now.holder, now.holder.MaxLife() * perk.Modifier, false);
}
void healSilently(const PerkInstance& perk, const Occasion& now) {
  if (!now.holder.IsDead) CmdHeal(now.holder, now.holder.MaxLife() * perk.Modifier, true);
}
void healRestOfSquad(const PerkInstance& perk, const Occasion& now) {
  for (auto& one : player().squad.CharacterInstances) {
    if (one && one.get() != &now.holder && !one->IsDead) CmdHeal(*one, now.amount * perk.Modifier, true);
  }
}

void shortenCooldowns(const PerkInstance& perk, const Occasion& now) {
  for (auto& skill : now.holder.Skills) {
    if (skill && skill->IsOnCooldown()) skill->CooldownTimeRemaining -= perk.Modifier;
  }
}

// ---- Reactions that bring helpers or coins

void callHelper(const Occasion& now, std::string_view who, std::optional<Vector3> where = {}) {
  Binder::CharacterSpawningSystem->summonSupportCritters(now.holder, who, 1, where);
}
void callCritterSometimes(const PerkInstance& perk, const Occasion& now) {
  if (rollChance(perk.Modifier)) callHelper(now, App::ConfigGameplay::SUPPORT_CRITTER_CHARACTER_ID);
}
void callChickSometimes(const PerkInstance& perk, const Occasion& now) {
  if (rollChance(perk.Modifier)) callHelper(now, App::ConfigGameplay::ROOSTER_CRITTER_CHARACTER_ID);
}
void callCritterToCorpseSometimes(const PerkInstance& perk, const Occasion& now) {
  if (rollChance(perk.Modifier))
    callHelper(now, App::ConfigGameplay::SUPPORT_CRITTER_CHARACTER_ID, now.place);
}

// Returns the coins for this number of defenders in the current district. Ignores that some kinds of
// defenders drop fewer coins.
double coinsOf(double defenders) {
  const auto& table = database<data::DistrictSoftCurrencyDatabase>();
  return CalculateStandardCoinRoll(
      App::ConfigMeta::MinionCoinDropCurve(table, activeRun()->Floor) * defenders, 1, true);
}
void dropCoinsAround(Vector3 place, double perDrop, int drops) {
  if (Binder::LootSystem)
    Binder::LootSystem->triggerResourceExplosion(data::ResourceType::Coin, place, perDrop, drops);
}
int randomDropCount() {
  return gameRandom().whole(App::ConfigPerks::CoinExplosionDropCount.Min,
                            App::ConfigPerks::CoinExplosionDropCount.Max + 1);
}
void dropCoins(const PerkInstance&, const Occasion& now) {
  constexpr int drops = 5, defenders = 3;
  dropCoinsAround(now.holder.position(), std::max(1., std::nearbyint(coinsOf(defenders) / drops)), drops);
}
void burstIntoCoins(const PerkInstance& perk, const Occasion& now) {
  dropCoinsAround(now.place, coinsOf(perk.Modifier), randomDropCount());
}
void burstIntoCoinsSometimes(const PerkInstance& perk, const Occasion& now) {
  if (rollChance(burstsIntoCoins)) burstIntoCoins(perk, now);
}

// ---- The list of reactions, and how they are run

struct Reaction {
  Moment moment;
  PerkType perk;
  void (*effect)(const PerkInstance&, const Occasion&);
  // Whether a character that has this perk several times reacts only once, with the sum of the perks' values.
  bool reactsOnlyOnce = false;
};
constexpr Reaction reactions[] = {
    {Moment::Pulse, PerkType::PassiveDamage, damageEnemiesNearby},

    {Moment::UsesSkill, PerkType::PostSkillUseArmor, putBuffOnHolder},
    {Moment::UsesSkill, PerkType::PostSkillUseAttackSpeed, putBuffOnHolder},
    {Moment::UsesSkill, PerkType::PostSkillUseDamage, putBuffOnHolder},
    {Moment::UsesSkill, PerkType::PostSkillUseWhirlwindDamage, putBuffOnHolder},
    {Moment::UsesSkill, PerkType::PostSkillUseLeapDamage, putBuffOnHolder},
    {Moment::UsesSkill, PerkType::PostSkillUseCloneDamage, putBuffOnHolder},
    {Moment::UsesSkill, PerkType::PostSkillUseSlamDamage, putBuffOnHolder},
    {Moment::UsesSkill, PerkType::PostSkillUseOmnislashDamage, putBuffOnHolder},
    {Moment::UsesSkill, PerkType::PostSkillUseImplosionDamage, putBuffOnHolder},
    {Moment::UsesSkill, PerkType::SkillUpgradeLeap1, dropCoins, true},
    {Moment::UsesSkill, PerkType::SkillUpgradeLeap3, makeNextBlowCritical},
    {Moment::UsesSkill, PerkType::SkillUpgradeClone1, heal},
    {Moment::UsesSkill, PerkType::SkillUpgradeClone4, shortenCooldowns},
    {Moment::UsesSkill, PerkType::SkillUpgradeImplosion1, dropCoins, true},
    {Moment::UsesSkill, PerkType::SkillUpgradeImplosion4, heal},

    {Moment::HitsBySkill, PerkType::SkillUpgradeWhirlwind2, putBuffOnOther},
    {Moment::HitsBySkill, PerkType::SkillUpgradeWhirlwind3, putBuffOnOther},
    {Moment::HitsBySkill, PerkType::SkillUpgradeOmnislash1, putBuffOnOther},
    {Moment::HitsBySkill, PerkType::SkillUpgradeOmnislash4, putBuffOnOther},
    {Moment::HitsBySkill, PerkType::SkillUpgradeSlam3, putBuffOnOther},
    {Moment::HitsBySkill, PerkType::SkillUpgradeImplosion3, stunForModifierSeconds},

    {Moment::BeforeMeleeHit, PerkType::SummonCritter, callCritterSometimes, true},
    {Moment::Hits, PerkType::AtkProcStun, putBuffOnOtherByChance},
    {Moment::Hits, PerkType::AtkProcFreeze, putBuffOnOtherOften},
    {Moment::Hits, PerkType::AtkProcPoison, poison},
    {Moment::Hits, PerkType::AtkProcKnockback, knockBack},
    {Moment::Hits, PerkType::CritStun, putBuffOnOtherIfCritical},
    {Moment::Hits, PerkType::BossStun, stunWithEveryNthBlow},
    {Moment::DealsDamage, PerkType::Lifesteal, healByShareOfDamage},
    {Moment::DealsDamage, PerkType::BossLifesteal, healByShareOfDamage},
    {Moment::PetHits, PerkType::FreezeOnPetAttack, putBuffOnOther},
    {Moment::PetHits, PerkType::ChanceToWebOnPetAttack, catchInWebSometimes},
    {Moment::BatHits, PerkType::SummonAtkHealBat, healSilently},
    {Moment::Freezes, PerkType::FrozenDamage, damageFrozenTarget, true},
    {Moment::PoisonEnds, PerkType::PoisonEndExplosion, explodeSometimes, true},

    {Moment::IsHurt, PerkType::WoundedArmor, putBuffOnHolder},
    {Moment::IsHurt, PerkType::WoundedAttackSpeed, putBuffOnHolder},
    {Moment::IsHurt, PerkType::WoundedDamage, putBuffOnHolder},
    {Moment::IsHurt, PerkType::WoundedHeal, healSometimes},
    {Moment::IsHurt, PerkType::RangedDamageDeflection, deflectShots, true},
    {Moment::IsHurt, PerkType::DamageDeflection, deflect, true},
    {Moment::IsHurt, PerkType::MassDamageDeflection, deflectToAllNearby, true},
    {Moment::IsHurt, PerkType::BossLastHitDamageDeflect, deflectBlowWhenKilled, true},
    {Moment::IsHurt, PerkType::RoosterSummonCritter, callChickSometimes, true},

    {Moment::HelperDies, PerkType::SummonCoinExplosion, burstIntoCoins, true},
    {Moment::HelperDies, PerkType::ChicksExplodeOnDeath, explodeDeadChick, true},
    {Moment::AnybodyDies, PerkType::SummonCritterOnKill, callCritterToCorpseSometimes},
    {Moment::Kills, PerkType::CoinExplosion, burstIntoCoinsSometimes, true},
    {Moment::Kills, PerkType::KillArmor, putBuffOnHolder},
    {Moment::Kills, PerkType::KillAttackSpeed, putBuffOnHolder},
    {Moment::Kills, PerkType::KillDamage, putBuffOnHolder},
    {Moment::Kills, PerkType::KillCritChance, putBuffOnHolder},

    {Moment::IsRevived, PerkType::ReviveArmor, putBuffOnHolder},
    {Moment::IsRevived, PerkType::ReviveDamage, putBuffOnHolder},
    {Moment::IsHealed, PerkType::HealIncreasesAttackSpeed, putBuffOnHolder},
    {Moment::IsHealed, PerkType::AllyHeal, healRestOfSquad, true}};
}  // namespace

// Runs the perks of `now.holder` that react to this moment.
void runPerkReactions(Moment moment, const Occasion& now) {
  std::vector<std::pair<const PerkInstance*, const Reaction*>> due;
  forEachPerk(now.holder, [&](const PerkInstance& perk) {
    const SkillType skill = SHARED_DATA(perk.Type).LinkedToSkill;
    if (skill != SkillType::NONE && skill != now.skill) return;
    for (auto& reaction : reactions) {
      if (reaction.moment != moment || reaction.perk != perk.Type) continue;
      const bool isKnown = std::ranges::any_of(due, [&](auto& one) { return one.second == &reaction; });
      if (!reaction.reactsOnlyOnce || !isKnown) due.emplace_back(&perk, &reaction);
    }
  });
  // Run the effects only after the search: they cause events, and a listener could change the list of perks.
  for (auto& [perk, reaction] : due) {
    if (reaction->reactsOnlyOnce)
      reaction->effect({perk->Type, getGenericModifierForPerkType(now.holder, perk->Type)}, now);
    else
      reaction->effect(*perk, now);
  }
}
}  // namespace GameLogic
