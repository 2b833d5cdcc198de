#pragma once
#include "data/enums/growing.h"
#include "engine/fields/fields.h"

namespace PlayerView {
class CharacterView;

// What a character does until something else happens. The animation graph gets it as a number.
ENUM(CharacterAnimationState, IDLE, RUN, ATTACKING, IDLE_MENU, TUTORIAL_STAY)

// Triggers of animation graphs, by name. ATTACK_MELEE and ATTACK_RANGED are both called "Attack" there.
ENUM(CharacterAnimationTrigger, NONE, ATTACK_MELEE, ATTACK_RANGED, HIT, DEATH, SKILL0, SKILL1, SKILL_BEARD,
     SKILL_TIGER, SKILL_BLAST, SKILL2, SPIKES_IN, FLY_UP, SPLASH, CHEER, TUTORIAL_ENTER, IDLE_ACT,
     ROUNDHOUSE_KICK, ROUNDHOUSE_KICK_COPTER, DESCENT_START, DESCENT_END, ASCENT_START,
     CHARACTER_TAKEN_DAMAGE, REVIVE, STUN, RECOVER, LEAVES_AT_ONCE, SKILL_BROKEN)

// Events in the game to which a character's animation can react.
ENUM(AnimationTriggerEvent, MELEE, RANGE, SKILL_ACTIVATED, SKILL_BUILDUP_COMPLETE, SKILL_EXEC_MIDPOINT,
     CHARACTER_KILLED, CHARACTER_EXITED, CHARACTER_ENTERED, HERO_ASCENT_START, HERO_CHEER, HERO_REVIVED,
     DUNGEON_RELOADED, DEATH, TAKEN_DAMAGE, ENEMY_CHEER)

// Variants of one event: a killed character falls or is thrown into the air (FLY_UP), a hit is light or
// HEAVY, and a monster that leaves waves first or leaps away AT_ONCE.
ENUM(AnimationVariant, NONE, FLY_UP, HEAVY, AT_ONCE)

struct AnimationFilterData {
  data::SkillType usedSkill{};
  AnimationVariant animationVariant{};
};

// Says when an entry of CharacterAnimation::triggers applies. If several entries apply, only those with the
// highest priority are used.
struct CharacterAnimationFilter {
  data::SkillType skill{};  // the animation plays only after events of this skill; NONE: after all events
  // A perk that the character must have; NONE: it needs no perk. Only used if `skill` is set.
  data::PerkType perk{};
  AnimationVariant animationVariant{};
  bool isMenuAnimation = false;
  int priority = 0;
  FIELDS(skill, perk, animationVariant, isMenuAnimation, priority)

  bool IsValid(const CharacterView&, const AnimationFilterData&) const;
};
}  // namespace PlayerView
