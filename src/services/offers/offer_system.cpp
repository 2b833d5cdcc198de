#include "services/offers/offer_system.h"

#include <algorithm>
#include <ranges>

#include "engine/loop/trace.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/events/shop_events.h"
#include "player/rewards/reward.h"
#include "player/time/server_time.h"
#include "services/binder.h"
#include "services/catalogue/product_catalogue.h"

namespace App {
namespace {
// Returns false if the product catalogue lacks the offer's product or has disabled it. The offer then waits
// in the queue.
bool isProductAvailable(const OfferPtr& offer) {
  const auto catalogue = Service::Binder::System<Service::ProductCatalogue>;
  const auto* product = catalogue ? catalogue->TryGetProduct(offer->ProductId) : nullptr;
  return !catalogue || (product && product->Enabled());
}
}  // namespace

void OfferSystem::enabled() {
  on(GameLogic::gameplayEvents().GameStateInitialized, &OfferSystem::onGameStateInitialised);
  on(GameLogic::playerEvents().RewardConsumed, &OfferSystem::onRewardConsumed);
}

void OfferSystem::onGameStateInitialised() {
  if (!m_isUp && GameLogic::Binder::OnlineServiceManager)
    on(GameLogic::Binder::OnlineServiceManager->inbox.OnChanged, &OfferSystem::onInboxStateChanged);
  m_isUp = true;
  start(GameBootedRoutine());
}
Routine<> OfferSystem::GameBootedRoutine() {
  m_offers = OfferLocator::LocateOffers();
  co_await seconds(BOOT_OFFER_ANNOUNCEMENT_DELAY);
  RefreshOffers({EventTrigger::BootAnnouncement});
}

void OfferSystem::onInboxStateChanged() {
  m_offers = OfferLocator::LocateOffers();
  RefreshOffers({});
}

// Checks which offers suit the player after this reward.
void OfferSystem::onRewardConsumed(const GameLogic::Reward& reward) {
  // Goods of an interrupted purchase can arrive while the game still starts. The offers are then checked
  // later.
  if (!m_isUp) return;
  RefreshOffers({EventTrigger::RewardConsumed, &reward});
}

// ---- Active offers

void OfferSystem::RefreshOffers(const OfferMoment& now) {
  m_activeOffers.clear();
  std::erase_if(m_offers, [](const OfferPtr& offer) { return offer->IsExpired(); });
  // Begin with the last rows of LocalOfferDatabase: they are about what the player has just got.
  for (const OfferPtr& offer : std::views::reverse(m_offers)) {
    if (!offer->Show(now)) continue;
    QueueForShow(offer);
    if (offer->EndTime != 0) m_activeOffers.push_back(offer);
  }
  updateNextExpiryAndNotify();
}

void OfferSystem::update() {
  if (GameLogic::serverTime() >= m_earliestActiveOfferExpireTime) RemoveExpiredOffers();
}

void OfferSystem::RemoveExpiredOffers() {
  const int64_t now = GameLogic::serverTime();
  std::erase_if(m_activeOffers, [now](const OfferPtr& offer) { return offer->EndTime <= now; });
  updateNextExpiryAndNotify();
}

void OfferSystem::RemoveOffer(const Offer& gone) {
  const auto isIt = [id = gone.Id](const OfferPtr& offer) { return offer->Id == id; };
  std::erase_if(m_offers, isIt);
  std::erase_if(m_activeOffers, isIt);
  std::erase_if(m_showQueue, isIt);
  updateNextExpiryAndNotify();
}

int64_t OfferSystem::GetEarliestActiveOfferExpireTime() const {
  int64_t earliest = std::numeric_limits<int64_t>::max();
  for (auto& offer : m_activeOffers) earliest = std::min(earliest, offer->EndTime);
  return earliest;
}

void OfferSystem::updateNextExpiryAndNotify() {
  m_earliestActiveOfferExpireTime = GetEarliestActiveOfferExpireTime();
  GameLogic::shopEvents().LimitedTimeOffersUpdated();
}

// ---- Offers that open by themselves

void OfferSystem::QueueForShow(OfferPtr offer) {
  if (!offer->IsSeen() && !std::ranges::count(m_showQueue, offer->Id, &Offer::Id))
    m_showQueue.push_back(std::move(offer));
}

OfferPtr OfferSystem::chooseNextOffer() {
  std::erase_if(m_showQueue,
                [](const OfferPtr& offer) { return offer->IsSeen() || !offer->stillSuitsPlayer(); });
  const auto found = std::ranges::find_if(m_showQueue, isProductAvailable);
  if (found != m_showQueue.end()) return *found;
  m_forceShow = false;
  return nullptr;
}

bool OfferSystem::isOfferQueuedAbout(const std::string& monsterId) {
  return chooseNextOffer() && std::ranges::count(m_showQueue, monsterId, &Offer::MonsterId) > 0;
}

void OfferSystem::dequeue(const OfferPtr& offer) {
  std::erase(m_showQueue, offer);
  m_forceShow = false;
  trace("Offer", {{"id", offer->Id}, {"lasts", offer->EndTime - offer->StartTime}});
}
}  // namespace App
