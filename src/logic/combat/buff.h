#pragma once
#include <string>

#include "core/timing/manual_timer.h"
#include "data/enums/characters.h"
#include "data/enums/rewards.h"
#include "engine/scene/ref.h"
#include "logic/characters/fighter.h"

namespace data {
enum class PerkType : int;
}

namespace GameLogic {

// What a timed effect does to whoever carries it, and how the screen shows it.
struct BuffEffect {
  std::string_view Id;           // of buffs that are counted
  const void* Source = nullptr;  // the perk, box or rule that it comes from, by which it is found again
  Fighter SourceCharacter;       // who did it
  data::BoostType FromBoost{};
  data::PerkType FromPerk{};

  data::BaseStatProperty BaseStat1{}, BaseStat2{};
  float Modifier = 0;             // 0.13 is 13 % more
  float ModifierBuildupTick = 0;  // every so many seconds it counts once more
  bool Stuns = false, Charms = false, Confuses = false, Poisons = false, Freezes = false, Webs = false;
  bool HasFixedStunDuration = false;  // nobody gets used to it
  float AllSkillsCooldownBonus = 0;
  double DamagePerSecond = 0, HealingPerSecond = 0;
  float ViewScaleModifier = 0;  // 0.5 draws it half as large again

  float DurationSeconds = 0;
  float TimeRemaining = 0;  // 0: all of it

  Sprite HudSprite;
  bool HudShowStacked = false, HudShowModifier = false, HudHideTimer = false;

  bool imposes(data::CharacterCondition) const;
  bool changes(data::BaseStatProperty stat) const { return BaseStat1 == stat || BaseStat2 == stat; }
};

// One that runs, or has run.
class Buff : public Referable, public BuffEffect {
 public:
  Fighter Character;         // who carries it
  float ModifierFactor = 1;  // grows with each build-up
  ManualTimer TickTimer;
  bool Ended = false;

  explicit Buff(BuffEffect effect) : BuffEffect(std::move(effect)) {}
  float TotalModifier() const { return Modifier * ModifierFactor; }
  float getNormalizedProgress() const;  // 0 to 1; 0 without a timer to show
};
}  // namespace GameLogic
