#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class ActiveStatusEffect;
class Skill;
struct SkillExecutionStats;

// Interrupts the skill that a boss is charging or has just begun, if the player uses any skill in time, or if
// the boss is stunned or silenced. Otherwise, the skill hits like any other blow.
//
// The player's tap decides whether he was in time, not the hit that follows: the boss waits for that hit.
class SkillBreakSystem : public Component {
 public:
  // A skill that the player can still interrupt.
  struct Charge {
    Fighter caster;
    double seconds;      // how long the player can interrupt the skill, in real time without pauses
    double secondsLeft;  // how much of this time is left
    // When the player changes monsters, the charge pauses until the new one has landed. This is how many
    // seconds of such pauses are left: he cannot delay the boss by changing again and again.
    double waitsForNewcomer = 0.6;
    bool hasNewcomer = false;  // whether the player has changed monsters during this charge
    bool waits() const { return hasNewcomer && waitsForNewcomer > 0; }
  };
  // Returns the skill that a boss is charging now; null if there is none.
  const Charge* activeCharge() const;
  // Whether the player can interrupt a skill of this boss now.
  bool CanBossBeInteruppted(const CharacterInstance& boss) const;
  // Whether the boss's charge stands still, because the player has just used a skill that will interrupt it,
  // or has changed monsters to do so.
  bool isHeldBack(const CharacterInstance& boss) const;
  // Whether the player has just used a skill that will interrupt the boss. The boss waits for its hit.
  bool isAnswered() const { return m_counter && activeCharge(); }
  // Whether the player has used this skill while the boss was charging one. Skills from before the charge
  // interrupt the boss only if they stun or silence it.
  bool isAnswer(const Skill* skill, const CharacterInstance& boss) const {
    return skill && m_counter.get() == skill && CanBossBeInteruppted(boss);
  }
  // Returns a monster that can interrupt the skill that a boss charges now, if the leader has no skill ready
  // for that; null otherwise.
  Fighter substituteForCharge() const;
  // Interrupts the skill that the boss is charging or has just begun, and stuns the boss. Does nothing if
  // there is no such skill.
  void SkillBreak(CharacterInstance& boss);

 private:
  void enabled() override;
  void update() override;
  void onChargeUp(Fighter, float chargeTime, float castTime);
  void onSkillUsed(const SkillExecutionStats&);
  void onMonsterChanged(Fighter);
  void onCondition(Fighter, data::CharacterCondition, bool state);
  void onStatusEffect(Ref<ActiveStatusEffect>, Fighter);
  static bool canStunBosses(const Skill&);  // whether the skill can stun or silence a boss

  std::vector<Charge> m_breakableSkills;
  Ref<Skill> m_counter;      // the skill for whose effect the bosses wait
  double m_counterLeft = 0;  // for how many seconds they still wait
};
}  // namespace GameLogic
