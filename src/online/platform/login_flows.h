#pragma once
#include "engine/scene/routine.h"
#include "online/platform/user_service.h"

// Functions that log the player in. Nothing in the game uses them yet.
namespace backend {
class TrivaneManager;
// The result is the account, or the reason why the login has failed.
using LoginFlow = Routine<UserOpCompleted>;

// Logs into the stored account, or into a new anonymous one.
LoginFlow AutoLogin(Ref<TrivaneManager>, std::optional<User> stored);
// Like AutoLogin(), but does not renew an expired token.
LoginFlow autoLoginWithoutRenewal(Ref<TrivaneManager>, std::optional<User> stored);

LoginFlow SimpleLogin(Ref<TrivaneManager>, std::string service);  // service: such as "google"
// Adds a login service to the anonymous account that is logged in.
LoginFlow Upgrade(Ref<TrivaneManager>, std::string service);
LoginFlow Attach(Ref<TrivaneManager>, std::string service);  // adds a way to log into the current account
// Logs in with `service`. If that fails, links it to the current anonymous account, or to a new one.
LoginFlow signInOrLinkAccount(Ref<TrivaneManager>, std::string service);
}  // namespace backend
