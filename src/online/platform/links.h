#pragma once
#include <string>
#include <string_view>

namespace backend {
struct User;

// Pages outside the game that its screens lead to.
std::string MoreGames();
std::string RateGame();
std::string MakersPage(std::string_view path);  // one of these
namespace pages {
constexpr std::string_view home = "/", faq = "/zqt/faq", terms = "/zqt/terms", termsOfUse = "/terms-of-use/",
                           privacyPolicy = "/privacy-policy/", facebook = "/zqt/facebook",
                           instagram = "/zqt/instagram";
}
// Tells who helps what they need to know: the device, the version and the account. `now` is in UTC, `uptime`
// in seconds since the start.
std::string CustomerSupport(const User*, double now, double uptime);
}  // namespace backend
