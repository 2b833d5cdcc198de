#pragma once
#include "engine/formats/json.h"
#include "online/records/profile.h"

// Keys in the JSON texts `JsonDump` of a profile, which hold the values that have no field of their own.
namespace online {
// Key for the player's equipment, pets and so on, in PlayerStats::JsonDump.
constexpr std::string_view possessionsKey = "Possessions";
// Key for the active monster's coin factor, in PlayerStats::JsonDump.
constexpr std::string_view coinBonusKey = "CoinBonus";
// Key for the coin factor of rewards that go to the story, in PlayerStats::JsonDump. During a hunt, this is
// the factor of the monster that was last active in the story.
constexpr std::string_view storyCoinBonusKey = "CoinBonusInCity";
// Key for the seconds that are left of a frenzy, in GameProgressStats::JsonDump.
constexpr std::string_view frenzySecondsKey = "RageLeft";

// Returns the JSON object in this text, or an empty one if the text is damaged.
Json parseStatistics(const std::string& text);
double numberIn(const Json& notes, std::string_view name, double otherwise = 0);

// Stores `name` in the profile as the id of its last change. `kind` is saveName for a save or login, and
// transactionKey for a transaction.
void setProfileVersion(RemotePlayerData&, std::string_view kind, std::string_view name);
// Returns the id that setProfileVersion() has stored in the profile; empty if there is none.
std::string profileVersionOf(const RemotePlayerData&, std::string_view kind = saveName);
}  // namespace online
