#pragma once
#include "engine/scene/routine.h"
#include "online/platform/user_service.h"

// Ready-made ways to log in. `service` is a type of login service that AuthServiceManager knows, such as
// "google". Nothing in the game uses them yet.
namespace backend {
class TrivaneManager;
// The result is the account, or the reason why the login has failed.
using LoginFlow = Routine<UserOpCompleted>;

// Logs in with the stored account, or with a new anonymous one. Only AutoLogin() renews an expired Facebook
// or Google token.
LoginFlow AutoLogin(Ref<TrivaneManager>, std::optional<User> stored);
LoginFlow AutoLoginNoReAuth(Ref<TrivaneManager>, std::optional<User> stored);

LoginFlow SimpleLogin(Ref<TrivaneManager>, std::string service);
// Lets the player log into his anonymous account with this service, too. Fails if no anonymous account is
// logged in.
LoginFlow Upgrade(Ref<TrivaneManager>, std::string service);
LoginFlow Attach(Ref<TrivaneManager>, std::string service);  // adds a way to log into the current account
// Logs into the game account that is linked to the player's account at `service`. If that fails, links the
// current anonymous game account, or creates a linked one.
LoginFlow signInOrLinkAccount(Ref<TrivaneManager>, std::string service);
}  // namespace backend
