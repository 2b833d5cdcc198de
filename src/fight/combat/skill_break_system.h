#pragma once
#include <utility>
#include <vector>

#include "engine/scene/component.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace data {
enum class DamageType : int;
}

namespace GameLogic {
class ActiveStatusEffect;
class Skill;
struct DealtDamage;
struct SkillUse;

// Interrupts the skill that a boss is charging or has just begun, if the boss is stunned or silenced in time.
// Otherwise, the skill hits the player's monster hard. Also decides how strong a boss's ordinary blows are.
//
// The player's tap decides whether he was in time, not the hit that follows: the boss waits for that hit.
class SkillBreakSystem : public Component {
 public:
  // A skill that the player can still interrupt.
  struct Charge {
    Fighter caster;
    double seconds;      // how long the player can interrupt the skill, in real time without pauses
    double secondsLeft;  // how much of this time is left
  };
  // Returns the skill that a boss is charging now; null if there is none.
  const Charge* activeCharge() const {
    return m_breakableSkills.empty() ? nullptr : &m_breakableSkills.back();
  }
  // Whether the player can interrupt a skill of this boss now.
  bool canBeInterrupted(const CharacterInstance& boss) const;
  // Whether the skill can stun or silence a boss.
  static bool canInterruptBosses(const Skill&);
  // Whether the boss's charge stands still, because the player has just used a skill that can interrupt it.
  bool isHeldBack(const CharacterInstance& boss) const;
  // Returns the running skill that the monster may stop in order to use this one; null if there is none. This
  // is allowed only while a boss charges, if this skill can interrupt the boss and the running one cannot.
  Ref<Skill> skillToBreakOffFor(const Skill&) const;

  struct BossHit {
    double damage;
    // Whether a boss's charged skill hits the active monster, or a helper, for the first time.
    bool isFirst = false;
  };
  // Returns what a hit should do. Only two kinds of hits are changed. A boss's charged skill hits the active
  // monster hard once, and takes only a part of the health of each monster. A boss's ordinary blows are
  // strong, too, as long as the active monster is much healthier than the boss.
  BossHit bossHit(const CharacterInstance& source, const CharacterInstance& target, const Skill*,
                  data::DamageType, double damage);
  // Interrupts the skill that the boss is charging or has just begun, and stuns the boss. Does nothing if
  // there is no such skill.
  void SkillBreak(CharacterInstance& boss);

 private:
  void enabled() override;
  void update() override;
  void onChargeUp(Fighter, float chargeTime, float castTime);
  void onSkillUsed(const SkillUse&);
  void onCondition(Fighter, data::CharacterCondition, bool state);
  void onStatusEffect(Ref<ActiveStatusEffect>, Fighter);
  void onDealtDamage(const DealtDamage&);

  // The hits of a skill that a boss has charged.
  struct Strike {
    Fighter boss;
    std::vector<Ref<const Skill>> used;            // skills that were cooling down when the charge began
    bool hasHitLeader = false;                     // whether it has hit the active monster
    std::vector<std::pair<Fighter, double>> hits;  // monsters of the squad, with the damage to them
  };
  // Returns the charged skill to which a hit belongs; null if the boss has not charged it.
  Strike* strikeOf(const CharacterInstance& boss, const Skill*);

  std::vector<Charge> m_breakableSkills;
  std::vector<Strike> m_strikes;  // the latest is the last one
  Ref<Skill> m_counter;           // the skill for whose hit the bosses wait
  double m_counterLeft = 0;       // for how many seconds they still wait
};
}  // namespace GameLogic
