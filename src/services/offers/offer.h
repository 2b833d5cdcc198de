#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/scene/ref.h"
#include "online/game/inbox.h"
#include "online/records/account.h"

namespace GameLogic {
class Reward;
}

namespace App {
class Offer;

// Why the game checks now which offers suit the player. Nothing reads this yet.
ENUM(EventTrigger, None, BootAnnouncement, RewardConsumed)
struct OfferMoment {
  EventTrigger trigger{};
  const GameLogic::Reward* reward = nullptr;  // what the player has just got; null: nothing
};

// Name and category of an offer in the statistics, which count how often it is seen and bought.
struct Impression {
  std::string name, category;
};

// Stores whether the player has seen or bought an offer, and tells whether the offer is over.
class IOfferContext {
 public:
  virtual ~IOfferContext() = default;
  virtual bool IsExpired(const Offer&) const = 0;
  virtual bool IsSeen() const = 0;
  virtual void MarkAsSeen() = 0;
  // Call this when the player has bought the offer, so that it does not return.
  virtual void markAsBought() = 0;
  // Returns the name and category of the offer in the statistics; none if they do not count this offer.
  virtual std::optional<Impression> analyticsNameOf(const Offer&) const;
};

// Goods that the game can offer to the player for money.
class Offer : public Referable {
 public:
  std::string Id;  // id of the letter that contains the offer, or of the offer's row in a table
  std::shared_ptr<IOfferContext> Context;
  // Server time in seconds. Both are 0 while the offer has no end.
  int64_t StartTime = 0, EndTime = 0;
  std::string Title, Description;  // localisation keys
  std::string ProductId;           // id of the product that the player pays for; see ProductCatalogue
  std::string RewardId;            // id of the reward that the player gets
  std::string MonsterId;           // the monster that the offer is about; empty or "NONE": none
  std::string AnalyticsId, VisualTheme;
  std::vector<online::OfferConditionData> Conditions;

  bool IsMonsterRelatedOffer() const { return !MonsterId.empty() && MonsterId != "NONE"; }
  bool IsExpired() const { return Context->IsExpired(*this); }
  bool IsSeen() const { return Context->IsSeen(); }
  void MarkAsSeen() const { Context->MarkAsSeen(); }
  bool Show(const OfferMoment& now) const;  // whether the offer suits the player now
  // Whether the offer still suits the player. Ignores the condition that he has just got a certain monster or
  // parts for it.
  bool stillSuitsPlayer() const;
  // Reports that the player has seen or bought the offer. `offerContext`: "icon" if he opened the offer,
  // "initial" if it opened by itself.
  void SendCTA(const std::string& offerContext, online::CountType = online::CountType::Impression) const;
};
using OfferPtr = std::shared_ptr<Offer>;

namespace OfferLocator {
// Returns offers from the player's letters and from LocalOfferDatabase. Offer::Show() says which of them suit
// him now.
std::vector<OfferPtr> LocateOffers();
}  // namespace OfferLocator
}  // namespace App
