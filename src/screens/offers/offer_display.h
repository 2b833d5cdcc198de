#pragma once
#include "engine/scene/component.h"
#include "services/offers/offer.h"
#include "ui/ceremonies/unseen_rewards.h"

namespace PlayerView {
// Opens new offers, one at a time. Forced offers close other menus at once; the others come as news.
class OfferDisplay : public Component {
 public:
  static bool CanShowOffer();
  void showNext();                                 // opens the next offer, if there is one
  static void openFromIcon(const App::OfferPtr&);  // opens the offer whose icon the player has tapped

 private:
  void update() override;
  static Routine<> show(App::OfferPtr);
  RoutineHandle m_showing;
};

UnseenRewards& unseenPurchases();  // bought goods that the player has not been shown yet
}  // namespace PlayerView
