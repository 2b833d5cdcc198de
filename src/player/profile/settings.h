#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
// The player's name and settings.
struct Settings {
  FreeText Name;
  bool HasGivenCustomName = false;
  bool ShowInLocalLeaderboards = false;
  int HeroNamingCount = 0;  // how often the player has changed his name
  // Whether each boss is called without a tap, as soon as enough defenders have died.
  bool AutoSummonBosses = false;
  // The members that profileExtrasOf() saves.
  FIELDS(Name, HasGivenCustomName, ShowInLocalLeaderboards, HeroNamingCount, AutoSummonBosses)

  bool MusicEnabled = true, SoundEnabled = true;  // saved only on this device
};
}  // namespace GameLogic
