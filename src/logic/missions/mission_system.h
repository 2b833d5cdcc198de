#pragma once
#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace GameLogic {
// Asks for new missions when the time of the old ones is over.
class MissionSystem : public Component {
 public:
  Switch Waits;  // held while the player looks at the old ones

 private:
  void update() override;

  RoutineHandle m_asking;
  double m_nextTry = 0;
};
}  // namespace GameLogic
