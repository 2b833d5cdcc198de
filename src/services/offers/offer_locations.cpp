#include <set>

#include "data/economy/offers.h"
#include "online/game/online_service_manager.h"
#include "platform/storage/key_value_storage.h"
#include "player/binder.h"
#include "player/commands/ask.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"
#include "services/binder.h"
#include "services/inbox/inbox_system.h"
#include "services/offers/offer.h"

namespace App {
namespace {
using online::OfferConditionData;

// ---- Offers in letters

class InboxServiceOfferContext : public IOfferContext {
 public:
  explicit InboxServiceOfferContext(std::string guid) : m_messageGUID(std::move(guid)) {}
  bool IsExpired(const Offer& offer) const override {
    return m_isTaken || (offer.EndTime != 0 && offer.EndTime < GameLogic::serverTime());
  }
  bool IsSeen() const override { return inbox()->IsSeen(m_messageGUID); }
  void MarkAsSeen() override { inbox()->MarkAsSeen(m_messageGUID); }
  // Requests the inbox again: the server now marks the letter with this offer as bought.
  void markAsBought() override {
    m_isTaken = true;
    GameLogic::sendInBackground(online::requests::RefreshInbox{});
  }

 private:
  static Ref<Service::InboxSystem> inbox() { return Service::Binder::System<Service::InboxSystem>; }
  const std::string m_messageGUID;
  bool m_isTaken = false;
};

// Whether the offer in this letter is still of use: the player has not bought it and, if it brings a new
// monster, has neither the monster nor its parts.
bool isUsefulToPlayer(const online::OfferMessageData& letter) {
  if (letter.IsPurchased || letter.RewardId.empty()) return false;
  return letter.RewardId != "new_monster" ||
         (!letter.MonsterId.empty() && letter.MonsterId != "NONE" &&
          !GameLogic::player().collection.GetOwnedMonsterById(letter.MonsterId));
}

OfferPtr offerIn(const online::OfferMessageData& letter) {
  const auto offer = std::make_shared<Offer>();
  offer->Id = letter.GUID;
  offer->Context = std::make_shared<InboxServiceOfferContext>(letter.GUID);
  offer->EndTime = std::max<int64_t>(letter.ExpiryTime, 0);
  offer->StartTime = offer->EndTime == 0 ? 0 : GameLogic::serverTime();
  offer->Title = letter.Title;
  offer->Description = letter.Description;
  offer->ProductId = letter.ProductId;
  offer->RewardId = letter.RewardId;
  offer->MonsterId = letter.MonsterId;
  offer->AnalyticsId = letter.AnalyticsId;
  offer->VisualTheme = letter.VisualTheme;
  offer->Conditions = online::DisplayConditions(letter);
  return offer;
}

// ---- Offers in LocalOfferDatabase

// Stores an offer's state on this device. A login with another account deletes the state.
class LocalOfferContext : public IOfferContext {
 public:
  explicit LocalOfferContext(const std::string& id) : m_key("LocalOfferContext." + id + ".") {}

  bool IsExpired(const Offer& offer) const override {
    return storedNumber("Taken") || (offer.EndTime != 0 && offer.EndTime < GameLogic::serverTime());
  }
  bool IsSeen() const override { return storedNumber("Seen") == 1; }
  void MarkAsSeen() override { storeNumber("Seen", 1); }
  void markAsBought() override { storeNumber("Taken", 1); }

 private:
  int64_t storedNumber(const char* key) const {
    return platform::storage().TryGetValue<int64_t>(m_key + key).value_or(0);
  }
  void storeNumber(const char* key, int64_t value) {
    platform::storage().SetValue(m_key + key, value);
    platform::storage().Flush();
  }
  const std::string m_key;
};

OfferPtr offerOf(const data::LocalOfferData& row) {
  const auto offer = std::make_shared<Offer>();
  offer->Id = row.m_id;
  offer->Context = std::make_shared<LocalOfferContext>(row.m_id);
  if (row.m_duration != 0) {
    offer->StartTime = GameLogic::serverTime();
    offer->EndTime = offer->StartTime + row.m_duration;
  }
  offer->Title = row.m_title;
  offer->Description = row.m_description;
  offer->ProductId = row.m_productId;
  offer->RewardId = row.m_rewardId;
  offer->MonsterId = row.m_monsterId;
  offer->AnalyticsId = row.m_analyticsId;
  offer->VisualTheme = row.m_visualTheme;
  for (auto& condition : row.m_conditions) {
    const auto type = enumValue(namesOf(OfferConditionData::ConditionType{}), condition.Type);
    const std::string& given = condition.ConditionData;
    const std::string& data = given.empty() ? offer->MonsterId : given;
    if (type) offer->Conditions.push_back({OfferConditionData::ConditionType(*type), data});
  }
  return offer;
}
}  // namespace

// ---- All offers

std::vector<OfferPtr> OfferLocator::LocateOffers() {
  std::vector<OfferPtr> offers;
  std::set<std::string> bought;  // ids of offers that the player has bought, on any device
  if (const auto& online = GameLogic::Binder::OnlineServiceManager) {
    for (auto& letter : online->inbox.OfferInbox()) {
      if (isUsefulToPlayer(letter)) offers.push_back(offerIn(letter));
      if (letter.IsPurchased) bought.insert(letter.GUID);
    }
  }
  for (auto& row : GameLogic::database<data::LocalOfferDatabase>()) {
    if (!bought.contains(row.m_id)) offers.push_back(offerOf(row));
  }
  return offers;
}
}  // namespace App
