#pragma once
#include "online/records/rewards.h"

// Messages and offers to the player.
namespace online {
ENUM(UserMessageType, Unknown, ExternalLinkAndGift, Gift, InfoNoDismiss, InfoDismissable, SaleLink,
     ExternalLink, LimitedTimeOffer = 200)
ENUM(InboxMessageIconType, NONE = -1, Envelope, Gift, Facebook)
ENUM(MessageDeepLinkLocation, Unknown = -1, Missions, StoreSupplies, StoreGacha)

struct InboxMessageData {
  int TypedMessageID = 0;
  FreeText GUID;
  int64_t ExpiryTime = 0;
  uint8_t TrivaneBucket = 0;  // not used
  FIELDS(TypedMessageID, GUID, ExpiryTime, TrivaneBucket)
  void sanitise();
};

struct UserMessageData : InboxMessageData {
  UserMessageType MessageType{};
  InboxMessageIconType Icon{};
  FreeText Title, Description;
  FreeText Link;
  std::optional<RemoteRewardData> Reward;
  bool IsSeen = false;  // ignored by the game: InboxSystem stores which letters the player has seen
  bool IsRead = false;
  MessageDeepLinkLocation DeepLinkLocation{};  // the screen that the button of a `SaleLink` letter opens
  FIELDS_OF(InboxMessageData, MessageType, Icon, Title, Description, Link, Reward, IsSeen, IsRead,
            DeepLinkLocation)
};
struct AppMessageData : InboxMessageData {};
struct AllianceMessageData : InboxMessageData {};

struct OfferMessageData : InboxMessageData {
  FreeText Title, Description;
  // The id of the offer's reward in RewardsDatabase.
  FreeText RewardId;
  FreeText ProductId;
  FreeText VisualTheme;
  FreeText AnalyticsId;
  bool IsSeen = false;
  bool IsPurchased = false;
  FreeText MonsterId;          // id of a monster; "NONE" or empty for none
  FreeText DisplayConditions;  // as JSON: [["MonsterOwned", "Critter001"], …]; empty: no conditions
  FIELDS_OF(InboxMessageData, Title, Description, RewardId, ProductId, VisualTheme, AnalyticsId, IsSeen,
            IsPurchased, MonsterId, DisplayConditions)
};

struct InboxData {
  std::vector<UserMessageData> UserInbox;
  std::vector<AppMessageData> AppInbox;
  std::vector<AllianceMessageData> AllianceInbox;
  std::optional<std::vector<OfferMessageData>> OfferInbox;  // none: the player's offers stay as they are
  FIELDS(UserInbox, AppInbox, AllianceInbox, OfferInbox)
  void sanitise();
};
}  // namespace online
