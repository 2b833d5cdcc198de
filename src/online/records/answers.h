#pragma once
#include "online/records/profile.h"
#include "online/request_status.h"

// What the game server answers to the player's actions. A refusal is an ErrorResponse, whatever was asked.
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
  double NextGachaTimeStamp = 0;  // of the next free summon
  FIELDS(Successful, Rewards, NextGachaTimeStamp)
  void sanitise();
};

struct ClaimMissionRewardResponseData {
  bool Successful = false;
  std::vector<RemoteRewardData> Rewards;
  double ExpireTimeStamp = 0;  // of the missions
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

// Which of several servers to use. Nobody asks yet.
struct ServerSelectResponseData {
  ENUM_MEMBER(ServerStrategy, Fastest, Global, China)

  bool Successful = false;
  FreeText Strategy, TrivaneChinaEndpoint, ZQTChinaEndpoint;
  FIELDS(Successful, Strategy, TrivaneChinaEndpoint, ZQTChinaEndpoint)

  ServerStrategy ParsedStrategy() const;  // in capitals or not; Global for any other text
};
}  // namespace online
