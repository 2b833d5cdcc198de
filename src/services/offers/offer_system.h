#pragma once
#include <deque>
#include <limits>

#include "engine/scene/component.h"
#include "services/offers/offer.h"

namespace App {
// Chooses the offers that suit the player, and decides which of them opens next.
class OfferSystem : public Component {
 public:
  // After the start of the game, GameBootedRoutine() waits this many seconds before it checks the offers.
  static constexpr double BOOT_OFFER_ANNOUNCEMENT_DELAY = 5;
  // Seconds that must pass after an offer before another one opens by itself.
  static constexpr int64_t minOfferInterval = 10 * 60;
  // Minimum number of seconds between the starts of two offers that have a `Duration`.
  static constexpr int64_t minBetweenLasting = 4 * 86400;

  void RefreshOffers(const OfferMoment&);
  void RemoveExpiredOffers();
  // Returns the server time at which an active offer ends next; the largest number if none is active.
  int64_t GetEarliestActiveOfferExpireTime() const;
  void RemoveOffer(const Offer&);  // removes an offer that the player has bought

  // ---- Active offers: they stay open for some time
  int CurrentOfferCount() const { return int(m_activeOffers.size()); }
  OfferPtr FirstOffer() const { return m_activeOffers.empty() ? nullptr : m_activeOffers.front(); }

  // ---- Offers that open by themselves
  void QueueForShow(OfferPtr);
  // Returns the offer that opens next; null if there is none, or if no offer may open now. In both cases,
  // this also cancels ForceShowOffer(), so that menus do not close for nothing.
  OfferPtr chooseNextOffer();
  // Whether the offer that opens next is about this monster.
  bool isNextOfferAbout(const std::string& monsterId);
  // Whether an offer may open now: not during a hunt, a boss fight or a frenzy, nor on the way back after a
  // prestige, nor within `minOfferInterval` after another offer.
  bool mayOpenOffer() const;
  // Lets the next offer close all menus and open at once, if an offer may open now.
  void ForceShowOffer() { m_forceShow = chooseNextOffer() != nullptr; }
  // Whether open menus must close for the next offer.
  bool mustCloseMenusFirst() const { return m_forceShow; }
  // Call this when the player sees the offer. Starts the offer's `Duration` if that does not run yet. Removes
  // the offer from the queue, and also all others without a time limit.
  void dequeueAndStart(OfferPtr);

 private:
  void enabled() override;
  void update() override;
  void onGameStateInitialised();
  void onInboxStateChanged();
  void onRewardConsumed(const GameLogic::Reward&);
  Routine<> GameBootedRoutine();
  void updateNextExpiryAndNotify();

  std::vector<OfferPtr> m_offers, m_activeOffers;
  std::deque<OfferPtr> m_showQueue;
  int64_t m_earliestActiveOfferExpireTime = std::numeric_limits<int64_t>::max();
  bool m_forceShow = false, m_isUp = false;
};
}  // namespace App
