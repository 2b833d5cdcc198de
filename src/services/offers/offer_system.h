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
  // Returns the offer that opens next. If there is none, returns null and cancels ForceShowOffer(), so that
  // menus do not close for nothing.
  OfferPtr chooseNextOffer();
  // Whether an offer about this monster waits to be shown.
  bool isOfferQueuedAbout(const std::string& monsterId);
  // Lets the next offer close all menus and open at once, if there is one.
  void ForceShowOffer() { m_forceShow = chooseNextOffer() != nullptr; }
  // Whether open menus must close for the next offer.
  bool mustCloseMenusFirst() const { return m_forceShow; }
  void dequeue(const OfferPtr&);  // call this when the player sees the offer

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
