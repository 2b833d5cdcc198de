#pragma once

namespace GameLogic {
// How the player wants it.
struct Settings {
  bool MusicEnabled = true, SoundEnabled = true;
  bool AutoSummonBosses = false;  // as soon as enough defenders have fallen
};
}  // namespace GameLogic
