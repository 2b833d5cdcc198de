#pragma once
#include "engine/scene/routine.h"
#include "online/platform/user_service.h"

// Functions that log the player in, which the game does not use yet. `service` names a login service such as
// "google".
namespace backend {
class TrivaneManager;
// The result is the account, or the reason why the login has failed.
using LoginFlow = Routine<UserOpCompleted>;

namespace UserLoginTaskMachineFactory {
// Logs in with the stored account, or with a new anonymous one. Renews an expired Facebook or Google token.
LoginFlow CreateAutoLogin(Ref<TrivaneManager>, std::optional<User> stored);
// Like CreateAutoLogin(), but does not renew an expired token.
LoginFlow CreateAutoLoginNoReAuth(Ref<TrivaneManager>, std::optional<User> stored);

LoginFlow CreateSimpleLogin(Ref<TrivaneManager>, std::string service);
// Lets the player log into his anonymous account with this service, too. Fails if no anonymous account is
// logged in.
LoginFlow CreateUpgrade(Ref<TrivaneManager>, std::string service);
// Adds a way to log into the current account.
LoginFlow CreateAttach(Ref<TrivaneManager>, std::string service);
// Logs in with `service`. If the service confirms the player but the login fails, links `service` to the
// current anonymous account, or to a new account.
LoginFlow CreateSignInWith(Ref<TrivaneManager>, std::string service);
}  // namespace UserLoginTaskMachineFactory
}  // namespace backend
