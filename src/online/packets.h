#pragma once
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/formats/messagepack.h"
#include "online/records/account.h"
#include "online/records/answers.h"
#include "online/records/events.h"
#include "online/records/inbox.h"

// What the game server answers: a row of packets. Each is a byte that says what it is, its whole length in
// two bytes, the lower one first, and a record. One answers the request, others bring news with it.
namespace online {
constexpr std::string_view packetContentType = "application/octet-stream";
constexpr size_t longestRecord = 0xFFFF - 3;  // that a packet can hold
constexpr uint8_t goesOn =
    0;  // a packet with the beginning of a longer record; the next one brings more of it

// A kind of packet, and the record in it.
template <class T>
struct Packet {
  using Record = T;
  uint8_t header;
};

namespace packets {
// News: they may come with any answer.
inline constexpr Packet<CurrencyExchangeData> CurrencySpend{28}, CurrencyGain{29};
inline constexpr Packet<CTAExchangeData> CTA{30};
inline constexpr Packet<OneOffOfferRewardStateResponseData> OneOffRewardStateRefresh{44};
inline constexpr Packet<GameProgressData> EventSwitchProgressData{60};
inline constexpr Packet<EventListData> Events{61};  // comes before the next four: it forgets what they told
inline constexpr Packet<std::vector<EventUserStateData>> EventUserState{62};
inline constexpr Packet<std::vector<online::EventMetaData>> EventMetaData{63};
inline constexpr Packet<int> EventProgressEventID{64};  // whose profile is played; 0: the story's
inline constexpr Packet<std::vector<EventLeaderboardData>> EventLeaderboardState{65};
inline constexpr Packet<InboxData> RefreshInbox{170};
inline constexpr Packet<RewardResponseData> PendingRewards{178};  // all that the player has not opened yet

// Answers.
inline constexpr Packet<RewardResponseData> EventVendorBuy{66};
inline constexpr Packet<LoginResponseData> LoginRequest{150};
inline constexpr Packet<RequestResult> SaveRequest{152};
inline constexpr Packet<RewardResponseData> ClaimRewardRequest{153}, CompleteFloorRequest{154},
    EvoMonster{155}, EnhanceMonster{156}, CraftMaterial{157};
inline constexpr Packet<ClaimGachaResponseData> GetGachaRewardRequest{158}, GetMultiGachaRewardRequest{159};
inline constexpr Packet<PrestigeResponseData> PrestigeRequest{160};
inline constexpr Packet<RequestResult> BuyPrestigeBuffRequest{161};
inline constexpr Packet<ClaimMissionRewardResponseData> ClaimMissionRewardReward{162};
inline constexpr Packet<UserIVIStateData> RefreshUserIVIStateRequest{164}, ClaimIVIRequest{165};
inline constexpr Packet<UserFOMOStateData> RefreshUserFomoStateRequest{166};
inline constexpr Packet<ClaimFOMORewardResponseData> ClaimFomoRequest{167};
inline constexpr Packet<RewardResponseData> SummonMonster{168}, LevelMonster{169}, ClaimInboxReward{171};
inline constexpr Packet<GetCloudProfileResponseData> GetCloudProfilesRequest{174};
inline constexpr Packet<RemoteMissionCollectionData> RefreshMissionsRequest{175};
inline constexpr Packet<RequestResult> StartBerserkRequest{177};
inline constexpr Packet<RewardResponseData> ClaimedOneOffReward{179};
inline constexpr Packet<ServerSelectResponseData> ServerSelect{180};

// A refusal, whatever was asked.
inline constexpr Packet<ErrorResponse> ErrorMessage{255};
}  // namespace packets

// A record that is too long for one packet fills several.
std::string writePacket(uint8_t header, std::string_view record);
template <class T>
std::string writePacket(Packet<T> kind, const T& record) {
  return writePacket(kind.header, toMessagePack(record));
}

struct RawPacket {
  uint8_t header;
  std::string record;
};
// Throws if a length does not fit. One or two bytes at the end are no packet.
std::vector<RawPacket> readPackets(std::string_view answer);
}  // namespace online
