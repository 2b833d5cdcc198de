#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
// The player's name and settings.
struct Settings {
  FreeText Name;
  bool HasGivenCustomName = false;
  bool ShowInLocalLeaderboards = false;
  int HeroNamingCount = 0;        // number of times that the player has changed his name
  bool AutoSummonBosses = false;  // each boss is called as soon as enough defenders have died
  // Saved by possessionsOf().
  FIELDS(Name, HasGivenCustomName, ShowInLocalLeaderboards, HeroNamingCount, AutoSummonBosses)

  bool MusicEnabled = true, SoundEnabled = true;  // saved on the device
};
}  // namespace GameLogic
