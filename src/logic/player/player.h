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
// The player's profile, by subjects. The rules over each stand in the files beside this one.
class Player : public Referable {
 public:
  int64_t UserID = 0;
  int EventIdForProfileData = 0;  // the boss hunt in which this profile plays; 0 in the story
  std::set<std::string> Saves;    // one of these the server has, unless another game has played meanwhile
  std::set<std::string> Deeds;    // that the server has done since, and that are in here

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
