#pragma once
#include <string>
#include <string_view>

namespace backend {
struct User;

// Returns the URL of a page that shows more games.
std::string MoreGames();
// Returns the URL of the page on which the player can rate the game.
std::string RateGame();
// Returns the URL of a page of the game's makers, such as "/zqt/terms".
std::string urlOnMakersSite(std::string_view path);
// Returns the URL of the support page. `now` is in seconds since 1970 (UTC), `uptime` in seconds since the
// game's start.
std::string CustomerSupport(const User*, double now, double uptime);
}  // namespace backend
