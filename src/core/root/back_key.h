#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/system/token.h"

namespace App {
// Who may answer the back key, in the order in which they are asked.
// Whatever is open goes before a boss is given up.
ENUM(BackKeyRank, Alert, ServerErrorPopup, CrossPromotion, Menu, SideMenu, BossFight, Quit)

// Hidden: it was mine, and nothing is to be heard. Done: it was mine, and sounds like a button.
ENUM(BackKeyAnswer, NotMine, Hidden, Done)

class BackKey {
 public:
  // Is asked until the token goes. Of several with the same rank the last one is asked first.
  [[nodiscard]] Token answer(BackKeyRank, std::function<BackKeyAnswer()>);
  // `again`: so soon after another press that he has not looked in between. It means what that one has
  // closed, and reaches nobody who is asked later.
  BackKeyAnswer press(bool again = false);

 private:
  struct Listener {
    BackKeyRank rank;
    std::function<BackKeyAnswer()> ask;
  };
  using Listeners = std::vector<std::shared_ptr<Listener>>;
  std::shared_ptr<Listeners> m_listeners = std::make_shared<Listeners>();  // in the order asked

  BackKeyRank m_reached{};  // by the last press
};
}  // namespace App
