#pragma once
#include "engine/scene/component.h"
#include "services/offers/offer.h"
#include "ui/ceremonies/unseen_rewards.h"

namespace PlayerView {
// Shows offers that come by themselves, one at a time and only while nothing else is going on.
class OfferDisplay : public Component {
 public:
  static bool CanShowOffer();
  static void reshow(const App::OfferPtr&);  // the player has tapped it

 private:
  void update() override;
  static Routine<> show(App::OfferPtr);
  RoutineHandle m_showing;
};

UnseenRewards& purchases();  // what was paid for
}  // namespace PlayerView
