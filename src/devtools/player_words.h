#pragma once
#include <string>

#include "engine/loop/script.h"

namespace DevTools {
using Tending = Routine<> (*)();
// What a player does with all that he has won, as the screens of his collection will let him: monsters are
// summoned, levelled, taught and evolved, perks and boosts bought, missions and presents claimed.
Routine<> tendCollection();

// Somebody plays by taps for so many minutes: a newcomer, a lazy or a hasty one. Between them he tends to
// what he owns.
Routine<> playByTaps(Ref<Script>, std::string who, double minutes, Tending tend = nullptr);
}  // namespace DevTools
