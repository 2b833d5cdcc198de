#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// Lets all hits get harder in a long boss fight, which might otherwise never end. BossFightConfig has the
// numbers.
class BossFightRules : public Component {
 public:
  // Returns the factor for all damage. Both sides hit harder, so that the same one wins.
  double damageFactor() const;
  // Returns for how many seconds the squad has been fighting the current boss, or since its revival; 0 if
  // there is no boss.
  double seconds() const { return m_seconds; }
  // Call this when the whole squad has been revived. Otherwise, damage that has grown would fell it at once.
  void onSquadRevived() { m_seconds = 0; }

 private:
  void fixedStep() override;

  double m_seconds = 0;
};
}  // namespace GameLogic
