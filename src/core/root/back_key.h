#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/system/token.h"

namespace App {
// The ranks of listeners for the back key, in the order in which they are asked. So the key first closes what
// is open, and only then asks whether to give up a boss fight or to quit.
ENUM(BackKeyRank, Alert, ServerErrorPopup, CrossPromotion, Menu, SideMenu, BossFight, Quit)

// How a listener answers the back key. `NotMine`: the next listener is asked. `Hidden`: handled, without a
// sound. `Done`: handled, with the sound of a button. `Ignored`: nothing happens, and nobody else is asked.
ENUM(BackKeyAnswer, NotMine, Hidden, Done, Ignored)

class BackKey {
 public:
  // Adds a listener for the back key until the token is released. Of several with the same rank, the last one
  // added is asked first.
  [[nodiscard]] Token addListener(BackKeyRank, std::function<BackKeyAnswer()>);
  // Asks the listeners in turn until one returns something other than `NotMine`, and returns that answer.
  //
  // `again`: the player has pressed the key again before he could see what the last press did. The key then
  // reaches no listener that comes later in BackKeyRank than the one that handled the last press. So a double
  // press cannot close a menu and also ask whether to quit.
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
