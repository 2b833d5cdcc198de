#pragma once
#include "engine/scene/component.h"
#include "services/offers/offer.h"

namespace PlayerView {
// Shows offers that come by themselves, one at a time and only while nothing else is going on; and shows the
// parcel of whatever was bought when the game ended too early.
class OfferDisplay : public Component {
 public:
  static bool CanShowOffer();
  static void reshow(const App::OfferPtr&);  // the player has tapped it

 private:
  void update() override;
  static Routine<> show(App::OfferPtr);
  RoutineHandle m_showing;
};

// What was paid for is the player's, and he sees it.
Routine<> openParcels();
}  // namespace PlayerView
