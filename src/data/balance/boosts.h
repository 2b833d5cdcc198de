#pragma once
#include <array>

#include "data/enums/characters.h"
#include "data/enums/effects.h"
#include "data/enums/rewards.h"

namespace data {
// What a boost does for the active monster, for as long as it runs.
struct Boost {
  BoostType type;
  std::string_view Name;
  float DurationSeconds;
  std::string_view Sprite;
  BaseStatProperty BaseStat1, BaseStat2;
  float Modifier;
  ::data::EffectType EffectType;
};

constexpr std::array ALL_BOOSTS = {
    Boost{BoostType::Midas, "Midas", 60, "coins", {}, {}, 3, EffectType::Boost_Midas},
    Boost{BoostType::Shield,
          "Shield",
          180,
          "shield",
          BaseStatProperty::UniversalArmorBonus,
          {},
          1,
          EffectType::Boost_Shield},
    Boost{BoostType::Xp,
          "Xp",
          300,
          "potion-xp",
          BaseStatProperty::UniversalXpBonus,
          {},
          1,
          EffectType::Boost_Xp},
    Boost{BoostType::Damage, "Damage", 180, "rage", BaseStatProperty::DamagePerHit,
          BaseStatProperty::SkillDamage, 0.25f, EffectType::Boost_Damage},
    Boost{BoostType::Speed, "Speed", 180, "speed", BaseStatProperty::MovementSpeed,
          BaseStatProperty::AttacksPerSecond, 1, EffectType::Boost_Speed},
};
constexpr const Boost& boost(BoostType type) { return ALL_BOOSTS[static_cast<size_t>(type) - 1]; }
}  // namespace data
