#pragma once
#include "devtools/arena.h"

class SmartText;

namespace GameLogic {
struct Character;
}

namespace DebugView {
// Shows how characters behave in a fight, one character after the other. The command "mind boss_carrier"
// shows the character boss_carrier.
class Minds : public Arena {
 public:
  static constexpr double secondsPerCharacter = 12;
  Ref<SmartText> m_title;

  // Returns the first character with each combination of AI behaviours, in the order of the tables.
  static std::vector<const GameLogic::Character*> oneCharacterPerBehaviour();
  static std::string titleOf(const GameLogic::Character&);
  void startSampleFightWith(const GameLogic::Character&);

  FIELDS(m_title)
  COMPONENT(Minds)

 private:
  void created() override;
  void update() override;

  size_t m_next = 0;
  double m_began = -secondsPerCharacter;
};
}  // namespace DebugView
