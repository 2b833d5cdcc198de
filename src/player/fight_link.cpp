#include "player/fight_link.h"

namespace GameLogic {
FightLink& fightLink() {
  static FightLink link;
  return link;
}
}  // namespace GameLogic
