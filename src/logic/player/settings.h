#pragma once
#include <string>

namespace GameLogic {
// How the player wants it, and what he is called.
struct Settings {
  std::string Name;
  bool HasGivenCustomName = false;
  bool ShowInLocalLeaderboards = false;
  int HeroNamingCount = 0;  // how often he changed his name
  bool MusicEnabled = true, SoundEnabled = true;
  bool AutoSummonBosses = false;  // as soon as enough defenders have fallen
};
}  // namespace GameLogic
