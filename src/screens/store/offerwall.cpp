#include "screens/store/offerwall.h"

#include "data/config/ui.h"
#include "data/enums/reward_source_type.h"
#include "data/localisation/localisation_utility.h"
#include "platform/phone/ad_mediation.h"
#include "player/commands/claims.h"
#include "player/commands/execute.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "services/adverts/advertising.h"
#include "services/binder.h"
#include "ui/ceremonies/unseen_rewards.h"
#include "ui/menus/menu_system.h"
#include "ui/news/announcement_system.h"
#include "ui/openings/popups.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(PremiumStoreContent)
DEFINE_COMPONENT(OfferwallPopupContent)

using data::RewardSourceType;

namespace {
constexpr auto offerwallWords = App::ConfigUi::CeremonyEntries::OFFERWALL_REWARD;

// Fetches the gems that the player has earned: the game server stores them for him.
Routine<> fetchRewards() {
  // The offerwall's company needs this time to report the gems to the server.
  constexpr double secondsToWait = 2;
  co_await GameLogic::CmdRefreshUnclaimedRewards(1, RewardSourceType::Offerwall, secondsToWait);
}

Routine<> openOfferwall() {
  co_await showAboveUntilClosed(menus::Offerwall{});
  auto& others = *platform::adMediation();
  const auto advertising = Service::Binder::System<Service::Advertising>;
  bool isClosed = false, hasFailed = false;
  const Subscription closed = others.OfferwallClosed.connect([&] { isClosed = true; }),
                     failed = others.OfferwallShowFailed.connect([&] { hasFailed = true; });
  if (!advertising || !advertising->ShowOfferwall("Store")) co_return;
  co_await until([&] { return isClosed || hasFailed; });
  if (isClosed) co_await fetchRewards();
}
RoutineHandle& offerwallVisit() {
  static RoutineHandle running;
  return running;
}

UnseenRewards& offerwallRewards() {
  static UnseenRewards parcels{
      [] {
        return !GameLogic::player().shop.GetUnclaimedRewardsFromSource(RewardSourceType::Offerwall).empty();
      },
      [] { return GameLogic::CmdClaimRewards(RewardSourceType::Offerwall, {.words = offerwallWords}); },
      offerwallWords};
  return parcels;
}
[[maybe_unused]] const bool registeredAtStart = registerNews(
    News::OfferwallRewards, [] { return offerwallRewards().hasPending(); },
    [] { GameLogic::execute(offerwallRewards().open()); });
}  // namespace

void PremiumStoreContent::Initialise() {
  const auto advertising = Service::Binder::System<Service::Advertising>;
  m_offerwallButton->setActive(advertising && advertising->IsOfferwallAvailable());
}

void PremiumStoreContent::ShowOfferwall() {
  if (!offerwallVisit().running()) offerwallVisit() = GameLogic::execute(openOfferwall());
}

std::string OfferwallPopupContent::title() const { return data::L("UI_PROMPT_OFFERWALL"); }

Routine<> OfferwallPopupContent::onShow() {
  start(m_leaving, closeAfterDelay());
  co_return;
}

Routine<> OfferwallPopupContent::closeAfterDelay() {
  co_await unscaledSeconds(4);
  co_await closeWhenOnTop();
}
}  // namespace PlayerView
