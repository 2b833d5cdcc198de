#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/system/token.h"

namespace App {
// The order in which listeners get the back key: it closes what is open before it asks whether to quit.
ENUM(BackKeyRank, Alert, ServerErrorPopup, CrossPromotion, Menu, BossFight, SideMenu, Quit)

// How a listener answers the back key.
ENUM(BackKeyAnswer,
     NotMine,  // the listener does not handle the key, but another listener can
     Hidden,   // the key is handled, without a sound
     Done,     // the key is handled, with a sound
     Ignored)  // the key does nothing, and no other listener is asked

class BackKey {
 public:
  // Adds a listener until the token is released. Of several with the same rank, the newest is asked first.
  [[nodiscard]] Token addListener(BackKeyRank, std::function<BackKeyAnswer()>);
  BackKeyAnswer press();  // lets a listener handle the back key

 private:
  struct Listener {
    BackKeyRank rank;
    std::function<BackKeyAnswer()> ask;
  };
  using Listeners = std::vector<std::shared_ptr<Listener>>;
  // Sorted by rank, with the newest listener of each rank first. They are asked in this order.
  std::shared_ptr<Listeners> m_listeners = std::make_shared<Listeners>();
};
}  // namespace App
