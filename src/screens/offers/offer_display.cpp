#include "screens/offers/offer_display.h"

#include "core/root/binder.h"
#include "data/config/ui.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/commands/offers.h"
#include "services/offers/offer_system.h"
#include "ui/menus/menu_system.h"
#include "ui/news/announcement_system.h"
#include "ui/openings/offers.h"
#include "view/binder.h"

namespace PlayerView {
UnseenRewards& unseenPurchases() {
  static UnseenRewards parcels{GameLogic::hasUnclaimedPurchases, GameLogic::CmdClaimPurchases,
                               App::ConfigUi::CeremonyEntries::FOMO_PURCHASE};
  return parcels;
}

namespace {
[[maybe_unused]] const bool registeredAtStart = registerNews(
    News::Purchases, [] { return unseenPurchases().hasPending(); },
    [] { GameLogic::execute(unseenPurchases().open()); });
[[maybe_unused]] const bool offerRegisteredAtStart = registerNews(
    News::Offer,
    [] { return OfferDisplay::CanShowOffer() && App::Binder::OfferSystem->chooseNextOffer() != nullptr; },
    [] { Binder::System<OfferDisplay>->showNext(); });
}  // namespace

bool OfferDisplay::CanShowOffer() {
  const auto& offers = App::Binder::OfferSystem;
  const auto news = Binder::System<AnnouncementSystem>;
  const auto menus = Binder::System<MenuSystem>;
  if (!offers || !news || !menus) return false;
  return offers->mustCloseMenusFirst() ? news->mayOpenNow(Speaker::ForcedOffer)
                                       : !menus->IsInMenu() && !menus->InTransition();
}

void OfferDisplay::update() {
  const auto& offers = App::Binder::OfferSystem;
  if (offers && offers->mustCloseMenusFirst() && CanShowOffer()) showNext();
}

void OfferDisplay::showNext() {
  if (m_showing.running()) return;
  if (const auto next = App::Binder::OfferSystem->chooseNextOffer()) start(m_showing, show(next));
}

Routine<> OfferDisplay::show(App::OfferPtr offer) {
  App::Binder::OfferSystem->dequeue(offer);
  co_await Binder::System<MenuSystem>->closeAllMenusAndTransitionToNewMenu(
      menus::LimitedTimeOffer{.offer = offer, .OfferContext = "initial"});
  offer->MarkAsSeen();
}

void OfferDisplay::openFromIcon(const App::OfferPtr& offer) {
  if (offer) openAbove(menus::LimitedTimeOffer{.offer = offer, .OfferContext = "icon"});
}
}  // namespace PlayerView
