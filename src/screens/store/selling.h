#pragma once
#include <functional>

#include "player/rewards/reward.h"
#include "ui/openings/store.h"

namespace PlayerView {
class VendorPopupContent;

// How a reward is shown when it is sold or given: with the picture, name and amount of its first prize.
struct StoreItem {
  // `overlay`: for parts of a monster, a small picture that says which monster; empty for other goods.
  std::string picture, overlay, name;
  std::string text;   // a short text about the goods, shown when the player is asked to confirm
  double amount = 0;  // 0: no amount is shown
  size_t kinds = 0;   // number of prizes in the reward; those without a picture do not count

  std::string count() const;  // such as "x3"; empty if there is no amount
};
StoreItem lookOfGoods(const GameLogic::Reward&);

// Requests the goods from the server. Returns what the player has bought; nothing if the server has refused.
using BuyFunction = std::function<Routine<std::vector<GameLogic::Reward>>()>;
// Lets the player confirm a purchase, runs `buy` and shows the goods. Returns false if he has bought nothing.
Routine<bool> confirmAndSell(Ref<VendorPopupContent> store, menus::Purchase, bool buyGrantsGoods,
                             BuyFunction buy);
}  // namespace PlayerView
