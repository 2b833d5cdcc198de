#pragma once
#include "data/enums/characters.h"
#include "logic/player/player.h"

// Beginning again: what it pays, and the buffs that it buys.
namespace GameLogic {
float GetBuffValue(const Player&, std::string_view buffId);  // all levels of it together
float GetPrestigeBonus(const Player&, data::BaseStat);       // what they add to a stat, as a fraction
}  // namespace GameLogic
