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

// An answer of the game server can consist of several packets: the result of the request, and additional
// data.
namespace online {
constexpr std::string_view packetContentType = "application/octet-stream";
constexpr size_t maxPacketRecord = 0xFFFF - 3;  // bytes that the record in one packet can have
constexpr uint8_t continuedRecord = 0;  // the kind of a packet whose record continues in the next packet

// A kind of packet: its first byte, and the type of its record.
template <class T>
struct PacketHeader {
  using Record = T;
  uint8_t header;
};

namespace packets {
// Packets that report changes, such as gems that the player has spent. They can come with the answer to any
// request.
inline constexpr PacketHeader<CurrencyExchangeData> CurrencySpend{28}, CurrencyGain{29};
inline constexpr PacketHeader<CTAExchangeData> CTA{30};
inline constexpr PacketHeader<OneOffOfferRewardStateResponseData> OneOffRewardStateRefresh{44};
// Nothing sends or reads this packet yet.
inline constexpr PacketHeader<GameProgressData> EventSwitchProgressData{60};
// Replaces the game's whole list of events. Send it before the other packets about events, or their data
// would be lost.
inline constexpr PacketHeader<EventListData> Events{61};
inline constexpr PacketHeader<std::vector<EventUserStateData>> EventUserState{62};
inline constexpr PacketHeader<std::vector<online::EventMetaData>> EventMetaData{63};
// The hunt whose profile is played; 0: the story.
inline constexpr PacketHeader<int> EventProgressEventID{64};
inline constexpr PacketHeader<std::vector<EventLeaderboardData>> EventLeaderboardState{65};
inline constexpr PacketHeader<InboxData> RefreshInbox{170};
// The rewards that the player can claim now: at most 150 of those that he won in fights, and all others.
inline constexpr PacketHeader<RewardResponseData> PendingRewards{178};

// The packets from here on are answers to requests.
inline constexpr PacketHeader<RewardResponseData> EventVendorBuy{66};
inline constexpr PacketHeader<LoginResponseData> LoginRequest{150};
inline constexpr PacketHeader<RequestResult> SaveRequest{152};
inline constexpr PacketHeader<RewardResponseData> ClaimRewardRequest{153}, CompleteFloorRequest{154},
    EvoMonster{155}, EnhanceMonster{156}, CraftMaterial{157};
inline constexpr PacketHeader<ClaimGachaResponseData> GetGachaRewardRequest{158},
    GetMultiGachaRewardRequest{159};
inline constexpr PacketHeader<PrestigeResponseData> PrestigeRequest{160};
inline constexpr PacketHeader<RequestResult> BuyPrestigeBuffRequest{161};
inline constexpr PacketHeader<ClaimMissionRewardResponseData> ClaimMissionRewardReward{162};
// Despite their names, these packets are answers. The first one can also come with other answers.
inline constexpr PacketHeader<UserIVIStateData> RefreshUserIVIStateRequest{164}, ClaimIVIRequest{165};
// Despite its name, this packet is an answer: the goods on the shop's shelf. Other answers can also contain
// this packet.
inline constexpr PacketHeader<UserFOMOStateData> RefreshUserFomoStateRequest{166};
inline constexpr PacketHeader<ClaimFOMORewardResponseData> ClaimFomoRequest{167};
inline constexpr PacketHeader<RewardResponseData> SummonMonster{168}, LevelMonster{169},
    ClaimInboxReward{171};
inline constexpr PacketHeader<GetCloudProfileResponseData> GetCloudProfilesRequest{174};
inline constexpr PacketHeader<RemoteMissionCollectionData> RefreshMissionsRequest{175};
inline constexpr PacketHeader<RequestResult> StartBerserkRequest{177};
inline constexpr PacketHeader<RewardResponseData> ClaimedOneOffReward{179};
inline constexpr PacketHeader<ServerSelectResponseData> ServerSelect{180};

// The server's answer to a request that it refuses, whatever the type of the request.
inline constexpr PacketHeader<ErrorResponse> ErrorMessage{255};
}  // namespace packets

// Returns one packet, or several if the record is too long for one.
std::string writePacket(uint8_t header, std::string_view record);
template <class T>
std::string writePacket(PacketHeader<T> kind, const T& record) {
  return writePacket(kind.header, toMessagePack(record));
}

struct RawPacket {
  uint8_t header;
  std::string record;
};
// Returns the packets in a server's answer; throws if a length is wrong. Joins records that were too long for
// one packet.
std::vector<RawPacket> readPackets(std::string_view answer);
}  // namespace online
