#pragma once
#include <algorithm>

#include "data/enums/characters.h"
#include "engine/fields/fields.h"
#include "engine/scene/vector.h"
#include "logic/characters/fighter.h"

namespace PlayerView {
// What struck a part of the city, and from where.
struct CityHit {
  double damage = 0;
  data::DamageType damageType{};
  GameLogic::Fighter source;  // nobody: the monster that fights
  Vector3 from;
};

// How much of a thing still stands.
struct ObjectHealth {
  double maxHealth = 1, remaining = 1;
  bool isAlive = true;  // or nothing hurts it any more

  void restore(double health) { *this = {health, health, true}; }
  void hurt(double damage) { remaining = std::max(remaining - damage, 0.); }
  double share() const { return remaining / maxHealth; }
};
}  // namespace PlayerView
