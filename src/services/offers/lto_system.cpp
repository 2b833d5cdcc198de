#include "services/offers/lto_system.h"

#include "core/root/binder.h"
#include "data/economy/rewards.h"
#include "data/enums/feature_type.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "platform/storage/key_value_storage.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/events/shop_events.h"
#include "player/profile/feature_locker.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"
#include "player/rewards/reward.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"
#include "services/binder.h"
#include "services/offers/offer_system.h"

namespace Service {
using data::FeatureType;
using GameLogic::player;

namespace {
bool areOffersUnlocked() {
  return GameLogic::Binder::FeatureLocker->IsFeatureUnlocked(FeatureType::LimitedTimeOffer);
}

// Tells whether the player has seen the offer for new players, and whether this offer is over.
class LegacyFTOOfferContext : public App::IOfferContext {
 public:
  explicit LegacyFTOOfferContext(int64_t ends) : m_ends(ends) {}
  bool IsExpired(const App::Offer&) const override {
    return !Binder::System<LTOSystem>->IsFirstTimeOfferAvailable();
  }
  // Compare the end time: the offer can return, and then counts as new.
  bool IsSeen() const override { return platform::storage().TryGetValue<int64_t>(key).value_or(0) == m_ends; }
  void MarkAsSeen() override { platform::storage().SetValue(key, m_ends); }
  void markAsBought() override {}  // does nothing: this offer never returns once the player owns the pet
  std::optional<App::Impression> analyticsNameOf(const App::Offer&) const override {
    return App::Impression{std::string(LTOSystem::FIRST_TIME_OFFER_ID), "FTO"};
  }

 private:
  static constexpr auto key = "LTOSystem.Seen";
  const int64_t m_ends;
};
}  // namespace

void LTOSystem::LTOState::Activate(int64_t now) {
  Active = true;
  Recurring = false;
  ExpiryTimestamp = now + Data->m_duration;
}
void LTOSystem::LTOState::Deactivate(int64_t now) {
  Active = false;
  Recurring = Data->m_timeBetweenRecurrence != 0;
  if (Recurring) NextOccurrenceTimestamp = now + Data->m_timeBetweenRecurrence;
}

void LTOSystem::enabled() {
  on(GameLogic::gameplayEvents().GameStateInitialized, &LTOSystem::onGameStateInitialised);
  on(GameLogic::playerEvents().FeatureUnlocked, &LTOSystem::onFeatureUnlocked);
}

const data::LimitedTimeOfferData* LTOSystem::GetOfferById(std::string_view offerId) const {
  for (auto* row : {m_firstTimeOffer.Data, m_currentOffer.Data}) {
    if (row && row->m_id == offerId) return row;
  }
  return nullptr;
}

// Whether the player has the pet, or has an unclaimed reward that contains it.
bool LTOSystem::ownsOfferedPet() const {
  const auto& goods = m_firstTimeOffer.Data->m_rewardId;
  const auto* gives = GameLogic::tableRow<data::RewardsDatabase>(goods);
  return (gives && !gives->m_petId.empty() && player().collection.getOwnedPetById(gives->m_petId)) ||
         std::ranges::any_of(player().shop.UnclaimedRewards,
                             [&](auto& waiting) { return waiting.RewardID == goods; });
}

// ---- Start of the game

void LTOSystem::onGameStateInitialised() {
  m_firstTimeOffer = m_currentOffer = {};
  const int64_t now = GameLogic::serverTime();
  restoreFirstTimeOffer(now);
  restoreCurrentOffer(now);
  if (m_firstTimeOffer.Active || m_currentOffer.Active) GameLogic::shopEvents().LimitedTimeOffersUpdated();
}

void LTOSystem::restoreFirstTimeOffer(int64_t now) {
  const auto* row = GameLogic::tableRow<data::LimitedTimeOfferDatabase>(FIRST_TIME_OFFER_ID);
  if (!row || !row->m_isUsed) return;
  int64_t& ends = player().shop.LTOState.FTOExpiryTimeStamp;
  // If the clock was ahead when the offer began, the offer's stored end is too late.
  ends = std::min<int64_t>(ends, now + row->m_duration);
  m_firstTimeOffer.Data = row;
  m_firstTimeOffer.ExpiryTimestamp = ends;
  // Players who have had this offer keep all offers unlocked, even if an update has changed the lesson that
  // unlocks offers.
  if (ends > 0) GameLogic::Binder::FeatureLocker->UnlockFeature(FeatureType::LimitedTimeOffer);
  if (!areOffersUnlocked() || ownsOfferedPet()) return;
  m_firstTimeOffer.Active = now < ends;
  if (m_firstTimeOffer.Active)
    // This does nothing if the player has seen the offer already.
    App::Binder::OfferSystem->QueueForShow(firstTimeOffer());
  else
    m_firstTimeOffer.Deactivate(ends);
}

void LTOSystem::restoreCurrentOffer(int64_t now) {
  online::UserLTOStateData& kept = player().shop.LTOState;
  const auto* row = GameLogic::tableRow<data::LimitedTimeOfferDatabase>(kept.CurrentLTOId);
  if (row)
    kept.CurrentLTOExpiryTimeStamp = std::min<int64_t>(kept.CurrentLTOExpiryTimeStamp, now + row->m_duration);
  if (row && now < kept.CurrentLTOExpiryTimeStamp)
    m_currentOffer = {.Data = row, .ExpiryTimestamp = kept.CurrentLTOExpiryTimeStamp, .Active = true};
}

// ---- Starting and describing limited-time offers

void LTOSystem::onFeatureUnlocked(FeatureType feature) {
  if (feature == FeatureType::LimitedTimeOffer && player().shop.LTOState.FTOExpiryTimeStamp == 0)
    EnableFirstTimeOffer();
}

void LTOSystem::EnableFirstTimeOffer() {
  if (!m_firstTimeOffer.Data || m_firstTimeOffer.Active || !areOffersUnlocked() || ownsOfferedPet()) return;
  m_firstTimeOffer.Activate(GameLogic::serverTime());
  player().shop.LTOState.FTOExpiryTimeStamp = m_firstTimeOffer.ExpiryTimestamp;
  GameLogic::saveSoon();
  App::Binder::OfferSystem->QueueForShow(firstTimeOffer());
  GameLogic::shopEvents().LimitedTimeOffersUpdated();
}

void LTOSystem::EnableOffer(const std::string& offerId) {
  const auto* row = GameLogic::tableRow<data::LimitedTimeOfferDatabase>(offerId);
  if (!areOffersUnlocked() || m_currentOffer.Active || !row) return;
  m_currentOffer = {.Data = row};
  m_currentOffer.Activate(GameLogic::serverTime());
  player().shop.LTOState.CurrentLTOId = offerId;
  player().shop.LTOState.CurrentLTOExpiryTimeStamp = m_currentOffer.ExpiryTimestamp;
  GameLogic::saveSoon();
  GameLogic::shopEvents().LimitedTimeOffersUpdated();
}

App::OfferPtr LTOSystem::firstTimeOffer() const {
  if (!m_firstTimeOffer.Active) return nullptr;
  const auto offer = std::make_shared<App::Offer>();
  offer->Id = FIRST_TIME_OFFER_ID;
  offer->EndTime = m_firstTimeOffer.ExpiryTimestamp;
  offer->Context = std::make_shared<LegacyFTOOfferContext>(offer->EndTime);
  offer->StartTime = offer->EndTime - m_firstTimeOffer.Data->m_duration;
  offer->Description = "FTO_PET_FUNCTION";
  offer->ProductId = m_firstTimeOffer.Data->m_productId;
  offer->RewardId = m_firstTimeOffer.Data->m_rewardId;
  offer->VisualTheme = "fto";
  return offer;
}

// ---- Expiry and return of offers

void LTOSystem::update() {
  const int64_t now = GameLogic::serverTime();
  if (m_firstTimeOffer.Active || m_firstTimeOffer.Recurring) updateFirstTimeOffer(now);
  if (!m_currentOffer.Active || m_currentOffer.ExpiryTimestamp >= now) return;
  m_currentOffer = {};
  GameLogic::shopEvents().LimitedTimeOffersUpdated();
}

void LTOSystem::updateFirstTimeOffer(int64_t now) {
  if (ownsOfferedPet()) {
    m_firstTimeOffer.Active = m_firstTimeOffer.Recurring = false;
    GameLogic::shopEvents().LimitedTimeOffersUpdated();
  } else if (m_firstTimeOffer.Active && m_firstTimeOffer.ExpiryTimestamp < now) {
    m_firstTimeOffer.Deactivate(now);
    GameLogic::shopEvents().LimitedTimeOffersUpdated();
  }
  const bool canCome = GameLogic::activeRoom() && !GameLogic::isBossFight();
  if (m_firstTimeOffer.Recurring && m_firstTimeOffer.NextOccurrenceTimestamp < now && canCome)
    EnableFirstTimeOffer();
}

void LTOSystem::EndFTO(int64_t secondsFromNow) {
  if (!m_firstTimeOffer.Active) return;
  m_firstTimeOffer.ExpiryTimestamp = GameLogic::serverTime() + secondsFromNow;
  GameLogic::shopEvents().LimitedTimeOffersUpdated();
}
void LTOSystem::BeginFTO(int64_t secondsFromNow) {
  if (!m_firstTimeOffer.Data || m_firstTimeOffer.Active) return;
  m_firstTimeOffer.Recurring = true;
  m_firstTimeOffer.NextOccurrenceTimestamp = GameLogic::serverTime() + secondsFromNow;
  GameLogic::shopEvents().LimitedTimeOffersUpdated();
}
}  // namespace Service
