#pragma once
#include <string>

namespace GameLogic {
// How the player wants it.
struct Settings {
  std::string Name;  // which others read
  bool HasGivenCustomName = false;
  bool MusicEnabled = true, SoundEnabled = true;
  bool AutoSummonBosses = false;
};
}  // namespace GameLogic
