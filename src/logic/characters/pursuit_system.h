#pragma once
#include "engine/scene/component.h"
#include "logic/characters/character_instance.h"

namespace GameLogic {
// Lets everybody run to the nearest enemy and attack him: all that a fight needs as long as nobody thinks.
class PursuitSystem : public Component {
  void fixedStep() override;
  void tick(CharacterInstance&, float time);
  void pursue(CharacterInstance&);
  void tread(CharacterInstance& hero, float time);

  float m_untilTick = 0, m_untilStep = 0;  // seconds
};
}  // namespace GameLogic
