#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/system/token.h"

namespace App {
// The order in which listeners get the back key.
ENUM(BackKeyRank, Alert, ServerErrorPopup, CrossPromotion, Menu, SideMenu, BossFight, Quit)

// How a listener answers the back key.
ENUM(BackKeyAnswer,
     NotMine,  // the next listener is asked
     Hidden,   // the key is handled, without a sound; nothing is hidden, despite the name
     Done,     // the key is handled, with a sound
     Ignored)  // nothing happens, and no other listener is asked

class BackKey {
 public:
  // Adds a listener until the token is released.
  [[nodiscard]] Token addListener(BackKeyRank, std::function<BackKeyAnswer()>);
  // Asks the listeners in turn, and returns the first answer except `NotMine`.
  BackKeyAnswer press(bool isDoublePress = false);

 private:
  struct Listener {
    BackKeyRank rank;
    std::function<BackKeyAnswer()> ask;
  };
  using Listeners = std::vector<std::shared_ptr<Listener>>;
  // Sorted by rank; of the same rank, the newest comes first.
  std::shared_ptr<Listeners> m_listeners = std::make_shared<Listeners>();

  BackKeyRank m_reached{};  // rank of the listener that handled the last press
};
}  // namespace App
