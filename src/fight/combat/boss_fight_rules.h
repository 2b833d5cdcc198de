#pragma once
#include "engine/scene/component.h"
#include "player/characters/fighter.h"

namespace GameLogic {
struct Blow;
struct SkillExecutionStats;

// Changes what hits do in boss fights, so that a fight takes neither too long nor only a moment.
// BossFightConfig has the numbers.
class BossFightRules : public Component {
 public:
  struct Hit {
    double damage = 0;
    double leaves = 0;  // so many hit points stay with the target, if it had them before
  };
  // Returns what the blow does to the target.
  Hit apply(Fighter source, const CharacterInstance& target, const Blow&) const;
  // Returns for how many seconds the squad has been fighting the current boss, or since its revival; 0 if
  // there is no boss.
  double seconds() const { return m_seconds; }
  // Call this when the whole squad has been revived. Otherwise, damage that has grown would fell it at once.
  void onSquadRevived() { m_seconds = 0; }

 private:
  void enabled() override;
  void fixedStep() override;
  void onSkillTapped(const SkillExecutionStats&);

  double damageFactor() const;
  Hit hitOnKnownBoss(const CharacterInstance& boss, const Blow&, double damage) const;

  double m_seconds = 0;
  bool m_hasUsedSkill = false;  // whether the player has used a skill in this fight
};
}  // namespace GameLogic
