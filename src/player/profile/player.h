#pragma once
#include <set>
#include <string>

#include "player/profile/collection.h"
#include "player/profile/megaboxes.h"
#include "player/profile/progress.h"
#include "player/profile/settings.h"
#include "player/profile/shop.h"
#include "player/profile/squad.h"
#include "player/profile/tracking.h"
#include "player/profile/wallet.h"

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
  PlayerTrackingData tracking;
  GameLogic::PersistentTrackingData PersistentTrackingData;
  PlayerMegaboxController MegaboxController;

  bool IsInBossHunt() const { return EventIdForProfileData != 0; }
};
}  // namespace GameLogic
