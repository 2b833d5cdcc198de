#pragma once
#include <array>

#include "data/enums/characters.h"
#include "data/enums/growing.h"
#include "data/enums/rewards.h"

// The timed boosts. So far, only a command for developers starts them.
namespace App::ConfigBoosts {
using namespace data;

constexpr std::array ALL_BOOSTS = {BoostType::Midas, BoostType::Shield, BoostType::Xp, BoostType::Damage,
                                   BoostType::Speed};

// The effect of a timed boost on the active monster.
struct SharedData {
  static constexpr std::string_view table = "Data/Catalogues/Boosts";
  BoostType m_id{};
  float DurationSeconds = 0;
  ::Sprite Sprite;
  BaseStatProperty BaseStat1{}, BaseStat2{};
  float Modifier = 0;
  data::EffectType EffectType{};
  WORDS(m_id)
  FIELDS(m_id, DurationSeconds, Sprite, BaseStat1, BaseStat2, Modifier, EffectType)
};
const SharedData& SHARED_DATA(BoostType);
}  // namespace App::ConfigBoosts
