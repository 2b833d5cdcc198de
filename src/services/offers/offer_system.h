#pragma once
#include <deque>
#include <limits>

#include "engine/scene/component.h"
#include "services/offers/offer.h"

namespace App {
// Looks through all offers whenever something has happened that may make one of them right for the player.
// What is new waits in a queue until a screen shows it; what has come and stays for a while is active. It
// grants nothing.
class OfferSystem : public Component {
 public:
  static constexpr double BOOT_OFFER_ANNOUNCEMENT_DELAY = 5;  // seconds of the game
  static constexpr int64_t minOfferInterval = 10 * 60;        // that come by themselves, in seconds
  static constexpr int64_t leastBetweenLasting = 4 * 86400;   // those that stay for a while

  void RefreshOffers(const OfferMoment&);
  void RemoveExpiredOffers();
  int64_t GetEarliestActiveOfferExpireTime() const;  // the largest number if there is none
  void RemoveOffer(const Offer&);                    // he has it

  // ---- those that have come and stay for a while, the newest first
  int CurrentOfferCount() const { return int(m_activeOffers.size()); }
  OfferPtr FirstOffer() const { return m_activeOffers.empty() ? nullptr : m_activeOffers.front(); }

  // ---- those that will come by themselves
  void QueueForShow(OfferPtr);
  OfferPtr next();                                        // the one whose turn it is, or none
  bool isWaitingFor(const std::string& monsterId) const;  // an offer about it, which may come now
  bool mayInterrupt() const;  // not while a boss is there, in a hunt, or soon after another one
  void ForceShowOffer() { m_forceShow = !m_showQueue.empty(); }
  bool isForced() const { return m_forceShow; }  // whatever is open makes room
  void begin(OfferPtr);                          // it leaves the queue, and the player sees it now

 private:
  void enabled() override;
  void update() override;
  void onGameStateInitialised();
  void onInboxStateChanged();
  void onRewardConsumed(const GameLogic::Reward&);
  Routine<> GameBootedRoutine();
  void tell();

  std::vector<OfferPtr> m_offers, m_activeOffers;
  std::deque<OfferPtr> m_showQueue;
  int64_t m_earliestActiveOfferExpireTime = std::numeric_limits<int64_t>::max();
  bool m_forceShow = false, m_isUp = false;
};
}  // namespace App
