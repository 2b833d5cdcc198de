#pragma once
#include "devtools/arena.h"

class Text;

namespace GameLogic {
struct Character;
}

namespace DevTools {
// One character of each behaviour at work, one after the other: helpers beside the monster, defenders round
// it, bosses before it. Nobody falls on the monster's side. By itself it goes through all of them; scripts
// choose one: "mind boss_carrier".
class Minds : public Arena {
 public:
  static constexpr double length = 12;  // seconds for each
  Ref<Text> m_title;

  // The first character of each behaviour, in the order of their tables
  static std::vector<const GameLogic::Character*> all();
  static std::string titleOf(const GameLogic::Character&);
  void show(const GameLogic::Character&);

  FIELDS(m_title)
  COMPONENT(Minds)

 private:
  void created() override;
  void update() override;

  size_t m_next = 0;
  double m_began = -length;
};
}  // namespace DevTools
