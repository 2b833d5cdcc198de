#pragma once
#include <functional>

#include "logic/rewards/reward.h"
#include "ui/openings/store.h"

namespace PlayerView {
class VendorPopupContent;

// The picture, name and amount with which the store shows a reward.
struct Goods {
  // For parts of a monster, `overlay` is the monster's icon; otherwise it is empty.
  std::string picture, overlay, name;
  std::string text;   // a short text about the goods, shown when the player is asked to confirm
  double amount = 0;  // 0: no amount is shown
  size_t kinds = 0;   // number of different prizes in the reward; 0 if none can be shown

  std::string count() const;  // such as "x3"; empty if there is no amount
};
Goods goodsOf(const GameLogic::Reward&);

// Buys goods from the server; returns none if the server has refused.
using Buying = std::function<Routine<std::vector<GameLogic::Reward>>()>;
// Sells goods if the player confirms; returns false if he has bought nothing.
Routine<bool> confirmAndSell(Ref<VendorPopupContent> store, menus::Purchase,
                             bool granted,  // true: `buy` already gives the player the goods
                             Buying buy);
}  // namespace PlayerView
