#include "fight/buffs/buff.h"

#include <algorithm>

namespace GameLogic {
bool BuffEffect::imposes(data::CharacterCondition condition) const {
  using enum data::CharacterCondition;
  switch (condition) {
    case Charm: return Charms;
    case Confuse: return Confuses;
    case Freeze: return Freezes;
    case Poison: return Poisons;
    case Stun: return Stuns;
    case Webbed: return Webs;
    case UNSPECIFIED: break;
  }
  return false;
}

bool Buff::imposesNow(data::CharacterCondition condition) const {
  return imposes(condition) || (WebStuns && condition == data::CharacterCondition::Stun);
}

float Buff::getNormalizedProgress() const {
  if (HudHideTimer || DurationSeconds <= 0) return 0;
  return 1 - std::clamp(TimeRemaining / DurationSeconds, 0.f, 1.f);
}
}  // namespace GameLogic
