#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/system/token.h"

namespace App {
// The ranks of listeners for the back key, in the order in which they are asked: the key first closes what is
// open, and only then asks whether to quit.
ENUM(BackKeyRank, Alert, ServerErrorPopup, CrossPromotion, Menu, SideMenu, BossFight, Quit)

// How a listener answers the back key. `NotMine`: ask the next listener. `Hidden`: handled, without a sound.
// `Done`: handled, with a sound. `Ignored`: do nothing.
ENUM(BackKeyAnswer, NotMine, Hidden, Done, Ignored)

class BackKey {
 public:
  // Adds a listener for the back key until the token is released. Of several with the same rank, the last one
  // added is asked first.
  [[nodiscard]] Token addListener(BackKeyRank, std::function<BackKeyAnswer()>);
  // Asks the listeners in turn until one returns something other than `NotMine`, and returns that answer.
  //
  // `again`: this is the second press of a double press, which must not close a menu and then also ask
  // whether to quit.
  BackKeyAnswer press(bool again = false);

 private:
  struct Listener {
    BackKeyRank rank;
    std::function<BackKeyAnswer()> ask;
  };
  using Listeners = std::vector<std::shared_ptr<Listener>>;
  // Sorted by rank, with the newest listener of each rank first. They are asked in this order.
  std::shared_ptr<Listeners> m_listeners = std::make_shared<Listeners>();

  BackKeyRank m_reached{};  // rank of the listener that handled the last press
};
}  // namespace App
