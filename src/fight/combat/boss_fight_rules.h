#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class Skill;
struct Blow;
struct DealtDamage;
struct SkillExecutionStats;

// Changes what hits do in boss fights, so that a fight takes neither too long nor only a moment, and that the
// player has to interrupt charged skills. BossFightConfig has their numbers.
class BossFightRules : public Component {
 public:
  struct Hit {
    double damage = 0;
    double leaves = 0;        // so many hit points stay with the target, if it had them before
    bool wasCharged = false;  // whether a boss's charged skill hits this monster for the first time
  };
  // Returns what the blow does to the target. Call it once for each hit. `share`: how much of the source's
  // full damage armour, perks and effects have left. It counts for charged skills, too.
  Hit apply(Fighter source, const CharacterInstance& target, const Blow&, double share);
  // Call this when the player has interrupted the skill that the boss charges.
  void onInterrupted(CharacterInstance& boss);
  // Returns for how many seconds the squad has been fighting the current boss, or since its revival; 0 if
  // there is no boss.
  double seconds() const { return m_seconds; }
  // Call this when the whole squad has been revived. Otherwise, damage that has grown would fell it at once.
  void onSquadRevived() { m_seconds = 0; }

 private:
  void enabled() override;
  void fixedStep() override;
  void onChargeUp(Fighter, float chargeTime, float castTime);
  void onSkillTapped(const SkillExecutionStats&);

  double damageFactor() const;
  Hit hitOnKnownBoss(const CharacterInstance& boss, const Blow&, double damage) const;
  void hitWholeSquad(const DealtDamage&);
  Hit hitByBoss(const CharacterInstance& target, const Skill*, double damage, double share);

  struct ChargedSkill {
    Ref<const Skill> skill;
    std::vector<Ref<const CharacterInstance>> hit;  // monsters of the squad that it has hit
  };
  // Returns the last charge of this skill in this fight; null if no boss has charged it.
  ChargedSkill* findCharged(const Skill*);
  std::vector<ChargedSkill> m_charged;  // what bosses have charged in this fight, the latest last
  double m_seconds = 0;
  bool m_hasUsedSkill = false;  // whether the player has used a skill in this fight
};
}  // namespace GameLogic
