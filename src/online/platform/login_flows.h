#pragma once
#include "engine/scene/routine.h"
#include "online/platform/user_service.h"

// Ready-made ways into an account, for whoever does not build one of his own. A service is a type of binding,
// such as "google", that AuthServiceManager knows; it may ask the player. Each gives the account, or why
// there is none.
namespace backend {
class TrivaneManager;
using LoginFlow = Routine<UserOpCompleted>;

// With the account that the device remembers, or a new one. A token that is no longer good is asked for anew;
// the second one gives up instead.
LoginFlow AutoLogin(Ref<TrivaneManager>, std::optional<User> stored);
LoginFlow AutoLoginNoReAuth(Ref<TrivaneManager>, std::optional<User> stored);

LoginFlow SimpleLogin(Ref<TrivaneManager>, std::string service);
LoginFlow Upgrade(Ref<TrivaneManager>, std::string service);  // only an anonymous account
LoginFlow Attach(Ref<TrivaneManager>, std::string service);   // to the account that is logged in
// Into the player's account with the service; or that becomes a way into the anonymous one that he has, or
// into a new one.
LoginFlow signInWith(Ref<TrivaneManager>, std::string service);
}  // namespace backend
