#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/scene/event.h"
#include "online/async_operation.h"

namespace backend {
class UserService;

// Returns the token with which to log in. Only if `presentUi` is true, the service may ask the player.
using AuthServiceHandler = std::function<online::AsyncOperation<std::string>(bool presentUi)>;

// Lists the services with which players can log in. The game has only "guid" so far, the anonymous login.
class AuthServiceManager {
 public:
  struct Invalidated {
    std::string type, token;
  };
  Event<const Invalidated&> AuthTokenInvalidated;

  explicit AuthServiceManager(UserService&);
  void AddAuthServer(const std::string& type, AuthServiceHandler handler) {
    m_authServiceHandlers.try_emplace(type, std::move(handler));
  }
  const AuthServiceHandler* GetAuthService(const std::string& type) const;  // none if the type is unknown

  // Reports that a token of the login service `type` is no longer valid. Logs the player out if this service
  // is his main way to log in. Only tests call this yet.
  void InvokeAuthInvalidated(const std::string& type, const std::string& token);

 private:
  UserService& m_users;
  std::map<std::string, AuthServiceHandler> m_authServiceHandlers;
};
}  // namespace backend
