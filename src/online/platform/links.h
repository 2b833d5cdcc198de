#pragma once
#include <string>
#include <string_view>

namespace backend {
struct User;

// These functions return URLs of web pages to which the game's screens lead.
std::string MoreGames();
std::string RateGame();
std::string MakersPage(std::string_view path);  // a path from `pages`
namespace pages {
constexpr std::string_view home = "/", faq = "/zqt/faq", terms = "/zqt/terms", termsOfUse = "/terms-of-use/",
                           privacyPolicy = "/privacy-policy/", facebook = "/zqt/facebook",
                           instagram = "/zqt/instagram";
}
// Returns the URL of the support page. It tells the support staff the device, the game's version and the
// account. `now` is in UTC, `uptime` in seconds since the start.
std::string CustomerSupport(const User*, double now, double uptime);
}  // namespace backend
