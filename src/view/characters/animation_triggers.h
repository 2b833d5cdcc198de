#pragma once
#include "data/enums/growing.h"
#include "engine/fields/fields.h"

namespace PlayerView {
class CharacterView;

// What a character does as long as nothing else happens.
ENUM(CharacterAnimationState, IDLE, RUN, ATTACKING, IDLE_MENU, TUTORIAL_STAY)

// What begins a state of its animation graph. Both attacks begin "Attack", with one AttackIndex after the
// other.
ENUM(CharacterAnimationTrigger, NONE, ATTACK_MELEE, ATTACK_RANGED, HIT, DEATH, SKILL0, SKILL1, SKILL_BEARD,
     SKILL_TIGER, SKILL_BLAST, SKILL2, SPIKES_IN, FLY_UP, SPLASH, CHEER, TUTORIAL_ENTER, IDLE_ACT,
     ROUNDHOUSE_KICK, ROUNDHOUSE_KICK_COPTER, DESCENT_START, DESCENT_END, ASCENT_START,
     CHARACTER_TAKEN_DAMAGE, REVIVE, STUN, RECOVER)

// What happens to a character in the game.
ENUM(AnimationTriggerEvent, MELEE, RANGE, SKILL_ACTIVATED, SKILL_BUILDUP_COMPLETE, SKILL_EXEC_MIDPOINT,
     CHARACTER_KILLED, CHARACTER_EXITED, CHARACTER_ENTERED, HERO_ASCENT_START, HERO_CHEER, HERO_REVIVED,
     DUNGEON_RELOADED, DEATH, TAKEN_DAMAGE, ENEMY_CHEER)

// The same event may look different: who is struck down falls, or flies; a blow is felt, or shakes.
ENUM(AnimationVariant, NONE, FLY_UP, HEAVY)

struct AnimationFilterData {
  data::SkillType usedSkill{};
  AnimationVariant animationVariant{};
};

// When a line of a character's triggers counts. Of those that accept an event, only the ones with the highest
// priority answer.
struct CharacterAnimationFilter {
  data::SkillType skill{};  // NONE: any
  data::PerkType perk{};    // for that skill, which it must have; NONE: none
  AnimationVariant animationVariant{};
  bool isMenuAnimation = false;
  int priority = 0;
  FIELDS(skill, perk, animationVariant, isMenuAnimation, priority)

  bool IsValid(const CharacterView&, const AnimationFilterData&) const;
};
}  // namespace PlayerView
