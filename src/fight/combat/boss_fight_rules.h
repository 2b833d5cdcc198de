#pragma once
#include <algorithm>
#include <optional>
#include <utility>
#include <vector>

#include "data/enums/skill_type.h"
#include "engine/scene/component.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class Skill;
struct Blow;
struct DealtDamage;
struct SkillUse;

// Changes what hits do in boss fights, so that a fight takes neither too long nor only a moment, and that a
// charged skill hurts the squad's leader. BossFightConfig has their numbers.
class BossFightRules : public Component {
 public:
  struct Hit {
    double damage = 0;
    double leaves = 0;  // so many hit points stay with the target, if it had them before
    // Whether a boss's charged skill hits the active monster, or a helper, for the first time.
    bool wasCharged = false;
  };
  // Returns what the blow does to the target. Call it once for each hit: the first hit of a skill shortens
  // the fight, or ends it if the player has beaten the boss before. `share`: how much of the source's full
  // damage armour, perks and effects have left. It counts for charged skills, too.
  Hit apply(Fighter source, const CharacterInstance& target, const Blow&, double share);
  // Call this when the player has interrupted the skill that this boss has charged last.
  void onInterrupted(const CharacterInstance& boss);
  // Whether a skill that the boss has charged has hit the squad's leader in this fight, because the player
  // has not interrupted it.
  bool hasChargedSkillHit() const { return std::ranges::any_of(m_charged, &ChargedSkill::hasHitLeader); }
  // Returns how long the squad has been fighting the boss since the first hit on it, in seconds.
  double secondsSinceFirstBlow() const;

 private:
  void enabled() override;
  void fixedStep() override;
  void onChargeUp(Fighter, float chargeTime, float castTime);
  void onSkillTapped(const SkillUse&);
  void onSkillEnded(Fighter user, data::SkillType);
  void onDealtDamage(const DealtDamage&);

  double damageFactor() const;
  double healthLeftToBoss(const CharacterInstance& boss) const;
  Hit hitOnSquad(const CharacterInstance& source, const CharacterInstance& target, const Skill*,
                 double damage, double share);

  // A skill that a boss has charged, and what it has done so far.
  struct ChargedSkill {
    Fighter boss;
    std::vector<Ref<const Skill>> others;          // skills that were cooling down when the charge began
    bool hasHitLeader = false;                     // whether it has hit the active monster
    std::vector<std::pair<Fighter, double>> hits;  // monsters of the squad, with the damage to them
  };
  // Returns the charged skill to which a hit belongs; null if the boss has not charged it.
  ChargedSkill* findChargedSkill(const CharacterInstance& boss, const Skill*);

  std::vector<ChargedSkill> m_charged;  // the latest is the last one
  double m_seconds = 0;                 // how long the current boss fight has lasted
  std::optional<double> m_firstBlow;    // the value of m_seconds at which the boss was first hit
  double m_shortenedBy = 0;             // seconds by which skills and interruptions have shortened the fight
  // Whether a skill of the player has hit the boss, or helped the squad. If he has beaten this boss before,
  // it and all its clones then fall to the next hit.
  bool m_isDecided = false;
  std::vector<Ref<Skill>> m_tapped;  // skills that the player has tapped, and that have not hit a boss since
};
}  // namespace GameLogic
