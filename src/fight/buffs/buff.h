#pragma once
#include <string>

#include "core/timing/manual_timer.h"
#include "data/enums/characters.h"
#include "data/enums/rewards.h"
#include "engine/scene/ref.h"
#include "player/characters/fighter.h"

namespace data {
enum class PerkType : int;
}

namespace GameLogic {

// What a buff does to the character that has it, and how the HUD shows it.
struct BuffEffect {
  std::string_view Id;  // lets getNumberOfBuffsWithId() count buffs of one kind; empty for most buffs
  // Address of the perk, rule or other object that caused the buff. Other code finds a running buff by this
  // address.
  const void* Source = nullptr;
  Fighter SourceCharacter;  // the character that caused the buff
  data::BoostType FromBoost{};
  data::PerkType FromPerk{};

  data::BaseStatProperty BaseStat1{}, BaseStat2{};
  float Modifier = 0;  // how much BaseStat1 and BaseStat2 change: 0.13 is 13 % more
  // Each time this many seconds have passed, the buff adds Modifier once more. 0: it adds Modifier only once.
  float ModifierBuildupTick = 0;
  bool Stuns = false, Charms = false, Confuses = false, Poisons = false, Freezes = false, Webs = false;
  bool HasFixedStunDuration = false;  // earlier stuns do not shorten this one
  float AllSkillsCooldownBonus = 0;
  double DamagePerSecond = 0, HealingPerSecond = 0;
  float ViewScaleModifier = 0;  // 0.5 draws the character 50 % larger

  float DurationSeconds = 0;
  float TimeRemaining = 0;  // seconds until the buff ends; if 0, startBuff() sets it to DurationSeconds

  Sprite HudSprite;
  bool HudShowStacked = false, HudShowModifier = false, HudHideTimer = false;

  bool imposes(data::CharacterCondition) const;
  bool changes(data::BaseStatProperty stat) const { return BaseStat1 == stat || BaseStat2 == stat; }
};

// A buff that a character has, or had until it ended.
class Buff : public Referable, public BuffEffect {
 public:
  Fighter Character;  // the character that has this buff
  // Multiplies `Modifier`. Grows with each ModifierBuildupTick; 0 if the character is immune to the buff.
  float ModifierFactor = 1;
  ManualTimer TickTimer;
  bool Ended = false;
  // Whether this web also stuns the character. A web stops doing so when another stun or web ends.
  bool WebStuns;

  explicit Buff(BuffEffect effect) : BuffEffect(std::move(effect)), WebStuns(Webs) {}
  bool imposesNow(data::CharacterCondition) const;  // like imposes(), but includes the stun of a web
  float TotalModifier() const { return Modifier * ModifierFactor; }
  float getNormalizedProgress() const;  // share of the duration that has passed; 0 if the HUD shows no timer
};
}  // namespace GameLogic
