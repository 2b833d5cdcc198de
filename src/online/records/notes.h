#pragma once
#include "engine/formats/json.h"
#include "online/records/profile.h"

// Keys in the JSON texts `JsonDump` of a profile, which hold the values that have no field of their own.
namespace online {
// The next three are keys of the JSON in PlayerStats::JsonDump. saveName and transactionKey are keys there,
// too.
constexpr std::string_view possessionsKey = "Possessions";  // key of the player's equipment, pets and so on
constexpr std::string_view coinBonusKey = "CoinBonus";      // key of the active monster's factor for coins
// Key of the factor for coins of the story, which some rewards also pay during a hunt.
constexpr std::string_view storyCoinBonusKey = "CoinBonusInCity";
// This is a key in GameProgressStats::JsonDump.
constexpr std::string_view frenzySecondsKey = "RageLeft";  // seconds that are left of a frenzy

// Returns the JSON object in this text, or an empty one if the text is damaged.
Json parseStatistics(const std::string& text);
double numberIn(const Json& notes, std::string_view name, double otherwise = 0);

// Stores `name` as the id of the profile's last save or login (`kind` is saveName), or of its last
// transaction (transactionKey). A new save removes the id of the transaction.
void setProfileVersion(RemotePlayerData&, std::string_view kind, std::string_view name);
// Returns the id that setProfileVersion() has stored in the profile; empty if there is none.
std::string profileVersionOf(const RemotePlayerData&, std::string_view kind = saveName);
}  // namespace online
