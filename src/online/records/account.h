#pragma once
#include "data/tables/version.h"
#include "online/records/rewards.h"

// Records about accounts, gifts, analytics and versions of the game's tables.
namespace online {
struct RemoteUserCloudData {
  int64_t TrivaneId = 0;  // number of the account on the backend platform
  int PlayerLevel = 0;
  int PlayerFloor = 0;  // index of the player's district, from 0
  int64_t LastSaveTimestamp = 0;
  FIELDS(TrivaneId, PlayerLevel, PlayerFloor, LastSaveTimestamp)
  void sanitise();
};
struct GetCloudProfileResponseData {
  bool Successful = false;
  RemoteUserCloudData LocalProfileData, ServerProfileData;
  FIELDS(Successful, LocalProfileData, ServerProfileData)
};

// The one-time gifts that the account has claimed. Each id is a position in OneOffRewardDatabase, from 1.
struct OneOffOfferRewardStateResponseData {
  std::vector<int> ids;
  std::vector<std::vector<int>> ranges;  // ids of gifts, as ranges: {3, 6} means 3, 4, 5 and 6
  FIELDS(ids, ranges)
  void sanitise();
};

struct CurrencyExchangeValue {
  FreeText CurrencyType, ExchangedFor;
  float Amount = 0, CurrentBalance = 0;
  FIELDS(CurrencyType, ExchangedFor, Amount, CurrentBalance)
};
struct CurrencyExchangeData {
  std::vector<CurrencyExchangeValue> CurrencyExchanges;
  FIELDS(CurrencyExchanges)
};

ENUM(CountType, Action, Impression, Click, Conversion)
struct CTAEventData {
  FreeText Name, Category, SubCategory;
  online::CountType CountType{};
  FIELDS(Name, Category, SubCategory, CountType)
};
struct CTAExchangeData {
  std::vector<CTAEventData> CTAEvents;
  FIELDS(CTAEvents)
};

// A request for the newest version of the tables. Nothing in the game uses this struct and the next four yet.
struct GetLatestBalancingVersionRequest {
  float Version = 0;
  FIELDS(Version)
};
struct GetLatestBalancingVersionResponse {
  float Version = 0;
  FIELDS(Version)
};
struct BalancingDataBreakdownData {
  FreeText Version;
  int64_t UploadTimeStamp = 0;
  FIELDS(Version, UploadTimeStamp)
};
struct GetBalancingDataBreakdownRequest {
  std::vector<BalancingDataBreakdownData> Data;
  FIELDS(Data)
};
// A version of the game's tables, and when it was uploaded. When sorted, the newest version comes last.
struct BalancingDataBreakdown {
  data::Version Version;
  int64_t UploadDateTime = 0;
  friend auto operator<=>(const BalancingDataBreakdown&, const BalancingDataBreakdown&) = default;
};

struct CreateRewardRequestPacket {
  RemoteRewardData Reward;
  FreeText Version;       // ignored by the game server
  int64_t TrivaneId = 0;  // the account that gets the reward
  int64_t GameProgressId = 0;
  FIELDS(Reward, Version, TrivaneId, GameProgressId)
};
struct CSToolSendRewardPacket {
  std::vector<CreateRewardRequestPacket> Rewards;
  FIELDS(Rewards)
};
}  // namespace online
