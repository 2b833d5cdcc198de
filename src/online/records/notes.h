#pragma once
#include "engine/formats/json.h"
#include "online/records/profile.h"

// Among the statistics in a profile's two texts stands what game and server leave each other.
namespace online {
// In that of the whole life, beside saveName and transactionKey
constexpr std::string_view ownedName = "Possessions";  // what the records have no place for
constexpr std::string_view coinBonus = "CoinBonus";    // so many times the coins the player's monster brings,
constexpr std::string_view coinBonusInCity = "CoinBonusInCity";  // and so many in the city, while he hunts
// In that of the run
constexpr std::string_view rageLeft = "RageLeft";  // so many seconds of a frenzy go on there

// An object, and an empty one where the text is damaged: whoever adds to it begins anew.
Json notesIn(const std::string& text);
double numberIn(const Json& notes, std::string_view name, double otherwise = 0);

// Each side names the profile that it has made. A new save's name takes the last deed's away.
void setProfileVersion(RemotePlayerData&, std::string_view kind, std::string_view name);
std::string saveIdOf(const RemotePlayerData&, std::string_view kind = saveName);  // empty if it has none
}  // namespace online
