#pragma once
#include <algorithm>

#include "data/enums/characters.h"
#include "engine/fields/fields.h"
#include "engine/scene/vector.h"
#include "player/characters/fighter.h"

namespace PlayerView {
// A hit on a house or on a thing in the street.
struct CityHit {
  double damage = 0;
  data::DamageType damageType{};
  GameLogic::Fighter source;  // the attacker; none: the monster that fights now
  Vector3 from;
};

// The health of a house, or of a thing in the street.
struct ObjectHealth {
  double maxHealth = 1, remaining = 1;
  bool isAlive = true;  // false: further hits change nothing

  void resetToFull(double newMaxHealth) { *this = {newMaxHealth, newMaxHealth, true}; }
  void subtract(double damage) { remaining = std::max(remaining - damage, 0.); }
  double remainingShare() const { return remaining / maxHealth; }
};
}  // namespace PlayerView
