#include "services/offers/offer_system.h"

#include <algorithm>

#include "engine/loop/trace.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "online/game/online_service_manager.h"
#include "platform/storage/key_value_storage.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/events/shop_events.h"
#include "player/profile/districts.h"
#include "player/profile/player.h"
#include "player/rewards/reward.h"
#include "player/time/server_time.h"
#include "services/binder.h"
#include "services/catalogue/product_catalogue.h"

namespace App {
namespace {
constexpr auto lastOffer = "OfferSystem.LastShown", lastLasting = "OfferSystem.LastLasting";
// Returns how many seconds have passed since the time that is stored under this key.
int64_t secondsSinceStoredTime(const char* key) {
  const int64_t now = GameLogic::serverTime(),
                then = platform::storage().TryGetValue<int64_t>(key).value_or(0);
  // If the clock was wrong, the stored time can be in the future. Then return a very long time, so that no
  // offer has to wait.
  return then > now ? now : now - then;
}

// Returns false if the product catalogue lacks the offer's product or has disabled it. The offer then waits
// in the queue.
bool isProductAvailable(const Offer& offer) {
  const auto catalogue = Service::Binder::System<Service::ProductCatalogue>;
  const auto* product = catalogue ? catalogue->TryGetProduct(offer.ProductId) : nullptr;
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
  m_offers = LocateOffers();
  co_await seconds(BOOT_OFFER_ANNOUNCEMENT_DELAY);
  RefreshOffers({EventTrigger::BootAnnouncement});
}

void OfferSystem::onInboxStateChanged() {
  m_offers = LocateOffers();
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
  // Choose no offers during a boss hunt, because none may open by itself then.
  if (GameLogic::player().IsInBossHunt()) return;
  m_activeOffers.clear();
  std::erase_if(m_offers, [](const OfferPtr& offer) { return offer->IsExpired(); });
  for (const OfferPtr& offer : m_offers) {
    if (!offer->Show(now)) continue;
    QueueForShow(offer);
    if (offer->EndTime != 0) m_activeOffers.insert(m_activeOffers.begin(), offer);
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
  if (!mayOpenOffer()) {
    m_forceShow = false;
    return nullptr;
  }
  std::erase_if(m_showQueue,
                [](const OfferPtr& offer) { return offer->IsSeen() || !offer->stillSuitsPlayer(); });
  const auto isUrgent = [](const OfferPtr& offer) { return offer->Duration == 0 || offer->EndTime != 0; };
  auto found = std::ranges::find_if(
      m_showQueue, [&](const OfferPtr& offer) { return isProductAvailable(*offer) && isUrgent(offer); });
  if (found == m_showQueue.end() && secondsSinceStoredTime(lastLasting) >= minBetweenLasting)
    found =
        std::ranges::find_if(m_showQueue, [](const OfferPtr& offer) { return isProductAvailable(*offer); });
  if (found == m_showQueue.end()) m_forceShow = false;
  return found == m_showQueue.end() ? nullptr : *found;
}

bool OfferSystem::isNextOfferAbout(const std::string& monsterId) {
  const OfferPtr next = chooseNextOffer();
  return next && next->MonsterId == monsterId;
}

bool OfferSystem::mayOpenOffer() const {
  const GameLogic::Player& player = GameLogic::player();
  // Known districts are on the way back after a prestige. An offer would interrupt the player while he spends
  // his tokens.
  const bool isKnown = GameLogic::wasWonBefore(player, GameLogic::GetCurrentDistrictNumber());
  return GameLogic::activeRoom() && !GameLogic::isBossFight() && !player.IsInBossHunt() && !isKnown &&
         !player.squad.BerserkActive && secondsSinceStoredTime(lastOffer) >= minOfferInterval;
}

void OfferSystem::dequeueAndStart(OfferPtr offer) {
  std::erase(m_showQueue, offer);
  // Remove the other offers without a time limit: they suited only the moment in which they were queued.
  std::erase_if(m_showQueue,
                [](const OfferPtr& other) { return other->Duration == 0 && other->EndTime == 0; });
  m_forceShow = false;
  platform::storage().SetValue(lastOffer, GameLogic::serverTime());
  if (offer->Duration != 0) platform::storage().SetValue(lastLasting, GameLogic::serverTime());
  offer->Context->startDuration(*offer);
  trace("Offer", {{"id", offer->Id}, {"lasts", offer->EndTime - offer->StartTime}});
  // `m_offers` can hold another copy of this offer, without the end time. Put `offer` in place of that copy.
  const auto mine = std::ranges::find(m_offers, offer->Id, &Offer::Id);
  if (mine == m_offers.end() || offer->EndTime == 0) return;
  *mine = offer;
  std::erase_if(m_activeOffers, [&offer](const OfferPtr& other) { return other->Id == offer->Id; });
  m_activeOffers.insert(m_activeOffers.begin(), offer);
  updateNextExpiryAndNotify();
}
}  // namespace App
