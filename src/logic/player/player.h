#pragma once
#include <set>
#include <string>

#include "logic/player/collection.h"
#include "logic/player/megaboxes.h"
#include "logic/player/progress.h"
#include "logic/player/settings.h"
#include "logic/player/shop.h"
#include "logic/player/squad.h"
#include "logic/player/tracking.h"
#include "logic/player/wallet.h"

namespace GameLogic {
// The player's profile, for the story or for one hunt.
class Player : public Referable {
 public:
  int64_t UserID = 0;
  int EventIdForProfileData = 0;  // the boss hunt to which this profile belongs; 0: the story
  // Names of the profile's latest saves, to recognise outdated copies. The set is empty if the server has
  // refused the profile.
  std::set<std::string> Saves;
  // Ids of transactions whose changes this profile has. With them, the server finds out whether the profile
  // is outdated.
  std::set<std::string> Deeds;

  Wallet wallet;
  Progress progress;
  Collection collection;
  Squad squad;
  Shop shop;
  Settings settings;
  PlayerTracking tracking;
  CrossPromotions crossPromotions;
  PlayerMegaboxController megaboxes;

  bool IsInBossHunt() const { return EventIdForProfileData != 0; }
};
}  // namespace GameLogic
