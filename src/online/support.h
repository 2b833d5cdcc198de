#pragma once
#include "online/packets.h"
#include "online/records/account.h"

// What those who help players ask the game server, in the name of an operator: his credential goes along as
// a header, and without the right one nothing is answered.
namespace online::support {
constexpr std::string_view anyPath = "/zqt/admin/", giftPaths = "/zqt/1/admin/";

// {"d": an account} or {"name": what the player is called}: his profile in the story, as a packet, and behind
// it that in the hunt if he plays one
constexpr std::string_view playerPath = "/zqt/admin/user/get";
inline constexpr Packet<RemotePlayerData> Player{151};

// {"trivane_ids": "[17,42]", "is_banned": true}: {"changed_ids": ["17"]}
constexpr std::string_view banPath = "/zqt/admin/user/banned/set";
struct BanResponse {
  std::vector<FreeText> changed_ids;
  FIELDS(changed_ids)
};

// A CSToolSendRewardPacket, which the player finds in his letters. Sent again under the same number it counts
// once.
constexpr std::string_view giftPath = "/zqt/1/admin/reward/claim_cstool_reward";

constexpr std::string_view credentialHeader = "Authorization";
inline std::string credentialValue(const std::string& credential) { return "Bearer " + credential; }
}  // namespace online::support
