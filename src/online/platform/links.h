#pragma once
#include <string>
#include <string_view>

namespace backend {
struct User;

// Returns the URL of a page that shows more games.
std::string MoreGames();
// Returns the URL of the page on which the player can rate the game.
std::string RateGame();
// Returns the URL of a page on the makers' web site, such as pages::faq.
std::string urlOnMakersSite(std::string_view path);
namespace pages {
constexpr std::string_view home = "/", faq = "/zqt/faq", terms = "/zqt/terms", termsOfUse = "/terms-of-use/",
                           privacyPolicy = "/privacy-policy/", facebook = "/zqt/facebook",
                           instagram = "/zqt/instagram";
}
// Returns the URL of the support page. Both times are in seconds.
std::string CustomerSupport(const User*, double now, double uptime);
}  // namespace backend
