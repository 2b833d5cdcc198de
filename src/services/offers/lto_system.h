#pragma once
#include "data/economy/offers.h"
#include "engine/scene/component.h"
#include "services/offers/offer.h"

namespace data {
enum class FeatureType : int;
}

namespace Service {
// Runs the offers of LimitedTimeOfferDatabase. So far there is only one: a pet, which is offered again and
// again until the player owns it.
class LTOSystem : public Component {
 public:
  static constexpr std::string_view FIRST_TIME_OFFER_ID = "first_time_offer";

  void EnableFirstTimeOffer();
  void EnableOffer(const std::string& offerId);

  bool IsFirstTimeOfferAvailable() const { return m_firstTimeOffer.Active; }
  bool IsLimitedTimeOfferAvailable() const { return m_currentOffer.Active; }
  int64_t FirstTimeOfferTimeStamp() const { return m_firstTimeOffer.ExpiryTimestamp; }
  int64_t LimitedTimeOfferTimeStamp() const { return m_currentOffer.ExpiryTimestamp; }
  const data::LimitedTimeOfferData* FirstTimeOfferData() const { return m_firstTimeOffer.Data; }
  const data::LimitedTimeOfferData* LimitedTimeOfferData() const { return m_currentOffer.Data; }
  // Returns the first-time offer or the current offer if it has this id, otherwise null. Nothing in the game
  // calls this yet.
  const data::LimitedTimeOfferData* GetOfferById(std::string_view offerId) const;
  // Returns the first-time offer, which sells a pet; null while this offer is not open.
  App::OfferPtr firstTimeOffer() const;

  // For developers: ends the first-time offer (FTO) after this many seconds.
  void EndFTO(int64_t secondsFromNow);
  // For developers: starts the first-time offer after this many seconds.
  void BeginFTO(int64_t secondsFromNow);

 private:
  struct LTOState {
    const data::LimitedTimeOfferData* Data = nullptr;
    int64_t ExpiryTimestamp = 0, NextOccurrenceTimestamp = -1;
    bool Active = false, Recurring = false;

    void Activate(int64_t now);
    void Deactivate(int64_t now);
  };
  void enabled() override;
  void update() override;
  void onGameStateInitialised();
  void onFeatureUnlocked(data::FeatureType);
  bool ownsOfferedPet() const;
  void restoreFirstTimeOffer(int64_t now);
  void restoreCurrentOffer(int64_t now);
  void updateFirstTimeOffer(int64_t now);

  LTOState m_firstTimeOffer, m_currentOffer;
};
}  // namespace Service
