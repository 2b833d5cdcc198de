#pragma once
#include <functional>

#include "logic/rewards/reward.h"
#include "ui/openings/store.h"

namespace PlayerView {
class VendorPopupContent;

// How a reward looks as something to buy or to be given: by the first thing in it.
struct Goods {
  std::string picture, overlay, name;  // the overlay tells whose parts they are
  std::string text;                    // a word about it
  double amount = 0;                   // 0: nobody counts it
  size_t kinds = 0;                    // of things; 0: nothing that can be shown

  std::string count() const;  // "x3"
};
Goods goodsOf(const GameLogic::Reward&);

// Asks whether the player really wants it, buys it and shows what he has got. `buy` begins the command. True
// if it was sold.
using Buying = std::function<Routine<std::vector<GameLogic::Reward>>()>;
Routine<bool> sell(Ref<VendorPopupContent> store, menus::Purchase, bool granted, Buying buy);
}  // namespace PlayerView
