#pragma once
#include "online/packets.h"
#include "online/records/account.h"

// Requests of the support staff's tools. The server needs an operator's credential in `credentialHeader`.
namespace online::support {
constexpr std::string_view anyPath = "/zqt/admin/", giftPaths = "/zqt/1/admin/";

// Returns a player's story profile and, if he is in a hunt, after it his hunt profile. Arguments: {"d": id}
// or {"name": name}.
constexpr std::string_view playerPath = "/zqt/admin/user/get";
inline constexpr PacketHeader<RemotePlayerData> Player{151};

// Bans accounts, or ends their bans. Arguments: {"trivane_ids": "[17,42]", "is_banned": true}.
constexpr std::string_view banPath = "/zqt/admin/user/banned/set";
struct BanResponse {
  // Ids of the accounts whose ban has changed.
  std::vector<FreeText> changed_ids;
  FIELDS(changed_ids)
};

// Sends gifts to players, as letters. Arguments: a CSToolSendRewardPacket. Needs a transaction id, to prevent
// sending gifts twice.
constexpr std::string_view giftPath = "/zqt/1/admin/reward/claim_cstool_reward";

constexpr std::string_view credentialHeader = "Authorization";
inline std::string authorizationHeaderOf(const std::string& credential) { return "Bearer " + credential; }
}  // namespace online::support
