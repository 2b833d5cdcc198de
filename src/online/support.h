#pragma once
#include "online/packets.h"
#include "online/records/account.h"

// Requests of the support staff's tools. They carry the credential of an operator in a header. Without the
// right one the server refuses them.
namespace online::support {
constexpr std::string_view anyPath = "/zqt/admin/", giftPaths = "/zqt/1/admin/";

// Returns a player's profile. Arguments: {"d": an account's id} or {"name": a player's name}. During a hunt,
// a second packet has his profile there.
constexpr std::string_view playerPath = "/zqt/admin/user/get";
inline constexpr Packet<RemotePlayerData> Player{151};

// Bans accounts, or ends their bans. Arguments: {"trivane_ids": "[17,42]", "is_banned": true}. Answer:
// {"changed_ids": ["17"]}, the accounts whose ban has changed.
constexpr std::string_view banPath = "/zqt/admin/user/banned/set";
struct BanResponse {
  std::vector<FreeText> changed_ids;
  FIELDS(changed_ids)
};

// Sends a gift to a player, as a letter. Arguments: a CSToolSendRewardPacket. If the request is sent again
// with the same transaction id, it counts once.
constexpr std::string_view giftPath = "/zqt/1/admin/reward/claim_cstool_reward";

constexpr std::string_view credentialHeader = "Authorization";
inline std::string authorizationHeaderOf(const std::string& credential) { return "Bearer " + credential; }
}  // namespace online::support
