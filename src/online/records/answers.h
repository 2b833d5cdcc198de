#pragma once
#include "online/records/profile.h"
#include "online/request_status.h"

// The game server's answers to requests. If the server refuses a request, the answer is an ErrorResponse.
namespace online {
struct ErrorResponse {
  FreeText Description;
  online::ErrorCode ErrorCode{};
  FIELDS(Description, ErrorCode)
};

struct LoginResponseData {
  FreeText PlayerVersion, VersionHash;  // not used
  RemotePlayerData PlayerData;
  PassiveProgress OfflineEarnings;
  FIELDS(PlayerVersion, VersionHash, PlayerData, OfflineEarnings)
};

struct RequestResult {
  bool Successful = false;
  FIELDS(Successful)
};

struct RewardResponseData {
  bool Successful = false;
  std::vector<RemoteRewardData> Rewards;
  FIELDS(Successful, Rewards)
  void sanitise();
};

struct ClaimGachaResponseData {
  bool Successful = false;
  std::vector<RemoteRewardData> Rewards;
  double NextGachaTimeStamp = 0;  // when the next free summon is available, in seconds since 1970
  FIELDS(Successful, Rewards, NextGachaTimeStamp)
  void sanitise();
};

struct ClaimMissionRewardResponseData {
  bool Successful = false;
  std::vector<RemoteRewardData> Rewards;
  double ExpireTimeStamp = 0;  // when the missions end, in seconds since 1970
  int64_t TimerDuration = 0;
  FIELDS(Successful, Rewards, ExpireTimeStamp, TimerDuration)
  void sanitise();
};

struct ClaimFOMORewardResponseData {
  bool Successful = false;
  std::vector<RemoteRewardData> Rewards;
  UserFOMOStateData FOMOData;
  FIELDS(Successful, Rewards, FOMOData)
  void sanitise();
};

struct PrestigeResponseData {
  bool Successful = false;
  std::optional<RemoteRewardData> Reward;
  FIELDS(Successful, Reward)
};

// Says which of several servers to use. Nothing in the game uses this yet.
struct ServerSelectResponseData {
  ENUM_MEMBER(ServerStrategy, Fastest, Global, China)

  bool Successful = false;
  FreeText Strategy, TrivaneChinaEndpoint, ZQTChinaEndpoint;
  FIELDS(Successful, Strategy, TrivaneChinaEndpoint, ZQTChinaEndpoint)

  // Returns the strategy that `Strategy` names, in capital or small letters; Global if the name is unknown.
  ServerStrategy ParsedStrategy() const;
};
}  // namespace online
