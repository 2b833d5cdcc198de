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

// Why offers are looked through: his letters have changed, the game has come up, or he has got something.
ENUM(EventTrigger, None, BootAnnouncement, RewardConsumed)
struct OfferMoment {
  EventTrigger trigger{};
  const GameLogic::Reward* reward = nullptr;  // that he has got
};

// What an offer is counted as when it is seen.
struct Impression {
  std::string name, category;
};

// Where an offer comes from, and what is known of it there.
class IOfferContext {
 public:
  virtual ~IOfferContext() = default;
  virtual void begin(Offer&) {}  // the player is about to see it: its time runs from now on
  virtual bool IsExpired(const Offer&) const = 0;
  virtual bool IsSeen() const = 0;
  virtual void MarkAsSeen() = 0;
  virtual void markAsTaken() = 0;                                      // he has it: it does not come again
  virtual std::optional<Impression> impressionOf(const Offer&) const;  // none if nobody counts it
};

// Something that is offered to this player at this moment. Times are those of the server; without an end it
// is offered only once.
class Offer : public Referable {
 public:
  std::string Id;  // a letter's, or that of its row
  std::shared_ptr<IOfferContext> Context;
  int64_t StartTime = 0, EndTime = 0;
  int64_t Duration = 0;            // it stays so long once he has seen it
  std::string Title, Description;  // keys of texts
  std::string ProductId;           // what is paid for
  std::string RewardId;            // what he gets
  std::string MonsterId;           // whom it is about; empty or "NONE": nobody
  std::string AnalyticsId, VisualTheme;
  std::vector<online::OfferCondition> Conditions;

  bool IsMonsterRelatedOffer() const { return !MonsterId.empty() && MonsterId != "NONE"; }
  bool IsExpired() const { return Context->IsExpired(*this); }
  bool IsSeen() const { return Context->IsSeen(); }
  void MarkAsSeen() const { Context->MarkAsSeen(); }
  bool Show(const OfferMoment&) const;  // whether it is something for him now
  bool isStillRight() const;            // and later on: what he had got then does not matter any more
  // It is on the screen, by itself or because he has asked for it: "initial" or "icon". Or he has bought it.
  void SendCTA(const std::string& offerContext, online::CountType = online::CountType::Impression) const;
};
using OfferPtr = std::shared_ptr<Offer>;

// The offers of the player's letters, then those of LocalOfferDatabase.
std::vector<OfferPtr> LocateOffers();
}  // namespace App
