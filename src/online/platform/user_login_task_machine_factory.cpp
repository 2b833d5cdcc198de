#include "online/platform/user_login_task_machine_factory.h"

#include "online/platform/trivane_manager.h"

namespace backend {
namespace {
UserOpCompleted failed(Error error, std::string why) { return {{}, {error, std::move(why)}}; }
UserOpCompleted notConfirmed() {
  return failed(Error::LoginFailed, "the login service has not confirmed the player");
}

using UserCall = UserOperation (UserService::*)(const std::string& type, const std::string& token);
LoginFlow callUserService(Ref<TrivaneManager> manager, UserCall what, std::string service,
                          std::string token) {
  if (token.empty()) co_return notConfirmed();
  const UserOperation operation = (manager->users.*what)(service, token);
  co_await operation;
  co_return operation.Data();
}

// Returns the token with which to log in; empty if the service does not confirm the player.
Routine<std::string> tokenOf(Ref<TrivaneManager> manager, std::string service) {
  const auto* vouch = manager->authentication.GetAuthService(service);
  if (!vouch) co_return "";
  const auto token = (*vouch)(true);
  co_await token;
  co_return token.IsSuccessful() ? token.Data() : "";
}

LoginFlow fetchTokenAndCall(Ref<TrivaneManager> manager, UserCall what, std::string service) {
  std::string token = co_await tokenOf(manager, service);
  co_return co_await callUserService(manager, what, service, std::move(token));
}

bool isAnonymousUserLoggedIn(const TrivaneManager& manager) {
  return manager.users.IsCurrentUserAuthenticated() && manager.users.CurrentUser()->IsAnonymous();
}
}  // namespace

namespace UserLoginTaskMachineFactory {
LoginFlow CreateAutoLoginNoReAuth(Ref<TrivaneManager> manager, std::optional<User> stored) {
  if (!stored) {
    const UserOperation created = manager->users.CreateAnonymousUser();
    co_await created;
    if (!created.IsSuccessful()) co_return created.Data();
    stored = created.Data().User;
  }
  const UserAuthService* way = stored->PrimaryAuthService();
  if (!way) co_return failed(Error::LoginFailed, "the account has no primary login");
  co_return co_await callUserService(manager, &UserService::Login, way->Type, way->password());
}

LoginFlow CreateAutoLogin(Ref<TrivaneManager> manager, std::optional<User> stored) {
  UserOpCompleted login = co_await CreateAutoLoginNoReAuth(manager, stored);
  const Error error = login.Status.TrivaneError;
  const bool isTokenOld = error == Error::InvalidFacebookToken || error == Error::InvalidGoogleToken;
  if (!stored || !isTokenOld) co_return login;
  co_return co_await CreateSimpleLogin(manager, stored->PrimaryAuthService()->Type);
}

LoginFlow CreateSimpleLogin(Ref<TrivaneManager> manager, std::string service) {
  co_return co_await fetchTokenAndCall(manager, &UserService::Login, std::move(service));
}
LoginFlow CreateAttach(Ref<TrivaneManager> manager, std::string service) {
  co_return co_await fetchTokenAndCall(manager, &UserService::AttachService, std::move(service));
}
LoginFlow CreateUpgrade(Ref<TrivaneManager> manager, std::string service) {
  if (!isAnonymousUserLoggedIn(*manager))
    co_return failed(Error::UpgradeAccountFailed, "no anonymous account is logged in");
  co_return co_await fetchTokenAndCall(manager, &UserService::UpgradeUser, std::move(service));
}

LoginFlow CreateSignInWith(Ref<TrivaneManager> manager, std::string service) {
  const std::string token = co_await tokenOf(manager, service);
  UserOpCompleted login = co_await callUserService(manager, &UserService::Login, service, token);
  if (login.User || token.empty()) co_return login;
  if (isAnonymousUserLoggedIn(*manager))
    co_return co_await callUserService(manager, &UserService::UpgradeUser, service, token);
  UserOpCompleted created =
      co_await callUserService(manager, &UserService::CreateAuthenticatedUser, service, token);
  if (!created.User) co_return created;
  co_return co_await callUserService(manager, &UserService::Login, service, token);
}
}  // namespace UserLoginTaskMachineFactory
}  // namespace backend
