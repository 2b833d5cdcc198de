#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/system/token.h"

namespace App {
// Who may answer the back key, in the order in which they are asked.
ENUM(BackKeyRank, ServerErrorPopup, CrossPromotion, Menu, BossFight, SideMenu, Quit)

// Hidden: it was mine, and nothing is to be heard. Done: it was mine, and sounds like a button.
ENUM(BackKeyAnswer, NotMine, Hidden, Done)

class BackKey {
 public:
  // Is asked until the token goes. Of several with the same rank the last one is asked first.
  [[nodiscard]] Token answer(BackKeyRank, std::function<BackKeyAnswer()>);
  BackKeyAnswer press() const;

 private:
  struct Listener {
    BackKeyRank rank;
    std::function<BackKeyAnswer()> ask;
  };
  using Listeners = std::vector<std::shared_ptr<Listener>>;
  std::shared_ptr<Listeners> m_listeners = std::make_shared<Listeners>();  // in the order asked
};
}  // namespace App
