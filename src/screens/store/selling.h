#pragma once
#include <functional>

#include "logic/rewards/reward.h"
#include "ui/openings/store.h"

namespace PlayerView {
class VendorPopupContent;

// How a reward looks when it is sold or given: its first prize stands for all.
struct Goods {
  std::string picture, overlay,
      name;           // overlay: picture of the monster to which parts belong; empty for other goods
  std::string text;   // a sentence that describes the goods
  double amount = 0;  // 0: no amount is shown
  size_t kinds = 0;   // number of different prizes; 0: none of them can be shown

  std::string count() const;  // "x3"; empty if there is no amount
};
Goods goodsOf(const GameLogic::Reward&);

// Lets the player confirm a purchase, runs `buy` and shows what he has bought. Returns true if it was sold.
using Buying = std::function<Routine<std::vector<GameLogic::Reward>>()>;
Routine<bool> sell(Ref<VendorPopupContent> store, menus::Purchase, bool granted, Buying buy);
}  // namespace PlayerView
