#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/scene/event.h"
#include "online/async_operation.h"

namespace backend {
class UserService;

// Who can vouch for a player, by the type of the account's binding. An anonymous account needs nobody: "guid"
// answers "0" at once, which stands for the binding's own ID.
class AuthServiceManager {
 public:
  // The token with which to log in; it fails if the player could not be vouched for. Only if `presentUi` may
  // it ask him.
  using Authenticate = std::function<online::AsyncOperation<std::string>(bool presentUi)>;
  struct Invalidated {
    std::string type, token;
  };
  Event<const Invalidated&> AuthTokenInvalidated;

  explicit AuthServiceManager(UserService&);
  void AddAuthServer(const std::string& type, Authenticate authenticate) {
    m_authServiceHandlers.try_emplace(type, std::move(authenticate));
  }
  const Authenticate* GetAuthService(const std::string& type) const;  // none if nobody knows the type

  // A token is no longer good: whoever is logged in with it is logged out.
  void InvokeAuthInvalidated(const std::string& type, const std::string& token);

 private:
  UserService& m_users;
  std::map<std::string, Authenticate> m_authServiceHandlers;
};
}  // namespace backend
