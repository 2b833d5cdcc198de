#pragma once
#include "engine/scene/routine.h"
#include "online/platform/user_service.h"

// Ready-made ways to log in, which nothing in the game uses yet. `service` is a type of login service that
// AuthServiceManager knows, such as "google". The service may show the player its login screen. Each routine
// returns the account, or the reason why there is none.
namespace backend {
class TrivaneManager;
using LoginFlow = Routine<UserOpCompleted>;

// Logs in with the stored account, or with a new anonymous one if `stored` is none. If the account's Facebook
// or Google token has expired, AutoLogin() gets a new one, and AutoLoginNoReAuth() fails.
LoginFlow AutoLogin(Ref<TrivaneManager>, std::optional<User> stored);
LoginFlow AutoLoginNoReAuth(Ref<TrivaneManager>, std::optional<User> stored);

LoginFlow SimpleLogin(Ref<TrivaneManager>, std::string service);
// Lets the player log into his anonymous account with this service, too. Fails if no anonymous account is
// logged in.
LoginFlow Upgrade(Ref<TrivaneManager>, std::string service);
LoginFlow Attach(Ref<TrivaneManager>, std::string service);  // adds a way to log into the current account
// Logs into the game account that is linked to the player's account at `service`, such as his Google account.
// If that fails, and an anonymous game account is logged in, links that one. Otherwise creates a new game
// account with this link, and logs into it. Fails at once if the service does not confirm who the player is.
LoginFlow signInOrLinkAccount(Ref<TrivaneManager>, std::string service);
}  // namespace backend
