#include "screens/pets/first_time_pet_offer_content.h"

#include "player/commands/execute.h"
#include "services/binder.h"
#include "services/offers/lto_system.h"
#include "ui/openings/offers.h"
#include "ui/stage/screen_transition_effect.h"
#include "view/binder.h"

namespace PlayerView {
namespace {
// Fades the screen to black, opens the offer, and makes sure that the screen becomes visible again.
Routine<> fadeToPetOffer(App::OfferPtr offer) {
  constexpr double fades = 0.5;
  const auto curtain = Binder::System<ScreenTransitionEffect>;
  co_await curtain->fadeToBlack(fades);
  co_await openAbove(menus::LimitedTimeOffer{
      .offer = offer, .OfferContext = "icon", .content = data::MenuContentType::PetFirstTimeLTOContent});
  // Usually, the offer's menu makes the screen visible again. Do it here if that menu could not open.
  if (curtain->IsBlack()) curtain->fadeFromBlack(fades);
}
}  // namespace

void FirstTimePetOfferContent::ShowFirstTimeOffer() {
  const auto offer = Service::Binder::System<Service::LTOSystem>->firstTimeOffer();
  if (!offer) return;
  offer->VisualTheme = "first_pet";
  offer->MarkAsSeen();  // otherwise the offer would open once more by itself
  GameLogic::execute(fadeToPetOffer(offer));
}
}  // namespace PlayerView
