#pragma once
#include "engine/formats/json.h"
#include "online/records/profile.h"

// A profile contains JSON texts, in members called `JsonDump`. Here are keys of values in these texts, and
// functions that read and write them.
namespace online {
// Key for the player's equipment, pets and so on, in PlayerStats::JsonDump.
constexpr std::string_view possessionsKey = "Possessions";
// Key for the active monster's coin factor, in PlayerStats::JsonDump.
constexpr std::string_view coinBonusKey = "CoinBonus";
// Key for the coin factor of story rewards, in PlayerStats::JsonDump. Monsters that fight in a hunt do not
// change this factor.
constexpr std::string_view storyCoinBonusKey = "CoinBonusInCity";
// Key for the seconds that are left of a frenzy, in GameProgressStats::JsonDump.
constexpr std::string_view frenzySecondsKey = "RageLeft";

// Returns the JSON object in this text, or an empty one if the text is damaged.
Json parseStatistics(const std::string& text);

// Stores in the profile which transaction or save has changed it last. `kind`: transactionKey or saveName.
void setLastChangeId(RemotePlayerData&, std::string_view kind, std::string_view id);
// Returns the id that setLastChangeId() has stored in the profile; empty if there is none.
std::string lastChangeIdOf(const RemotePlayerData&, std::string_view kind = saveName);
}  // namespace online
