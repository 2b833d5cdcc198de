#pragma once

namespace GameLogic {
// How the player wants it.
struct Settings {
  bool AutoSummonBosses = false;  // as soon as enough defenders have fallen
};
}  // namespace GameLogic
