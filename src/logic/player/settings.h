#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
// How the player wants it, and what he is called.
struct Settings {
  FreeText Name;
  bool HasGivenCustomName = false;
  bool ShowInLocalLeaderboards = false;
  int HeroNamingCount = 0;        // how often he changed his name
  bool AutoSummonBosses = false;  // as soon as enough defenders have fallen
  FIELDS(Name, HasGivenCustomName, ShowInLocalLeaderboards, HeroNamingCount, AutoSummonBosses)  // saved

  bool MusicEnabled = true, SoundEnabled = true;  // the device remembers these
};
}  // namespace GameLogic
