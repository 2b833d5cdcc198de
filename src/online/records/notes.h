#pragma once
#include "engine/formats/json.h"
#include "online/records/profile.h"

// Values that game and server leave each other in a profile, but for which the records have no field. They
// stand among the statistics, in the JSON texts `JsonDump`.
namespace online {
// Keys in PlayerStats::JsonDump, besides saveName and transactionKey:
constexpr std::string_view possessionsKey = "Possessions";  // things that the player owns
constexpr std::string_view coinBonusKey = "CoinBonus";      // factor for coins, from the active monster
// Factor for coins in the story, which is stored while the player is in a hunt.
constexpr std::string_view storyCoinBonusKey = "CoinBonusInCity";
// Key in GameProgressStats::JsonDump:
constexpr std::string_view frenzySecondsKey = "RageLeft";  // seconds that are left of a frenzy

// Returns the JSON object in this text, or an empty one if the text is damaged.
Json statisticsIn(const std::string& text);
double numberIn(const Json& notes, std::string_view name, double otherwise = 0);

// Gives the profile a new name, by which a game knows whether the server's profile is still its own. `kind`
// is saveName after a save or login, and transactionKey after a transaction. A new save removes the name of
// the last transaction.
void setProfileVersion(RemotePlayerData&, std::string_view kind, std::string_view name);
// Returns the name that setProfileVersion() has given the profile; empty if it has none.
std::string saveIdOf(const RemotePlayerData&, std::string_view kind = saveName);
}  // namespace online
