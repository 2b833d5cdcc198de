#include "online/platform/auth_service_manager.h"

#include "online/platform/user_service.h"

namespace backend {
AuthServiceManager::AuthServiceManager(UserService& users) : m_users(users) {
  AddAuthServer("guid", [](bool) {
    const online::AsyncOperation<std::string> anonymous;
    anonymous.Complete("0");
    return anonymous;
  });
}

const AuthServiceHandler* AuthServiceManager::GetAuthService(const std::string& type) const {
  const auto found = m_authServiceHandlers.find(type);
  return found == m_authServiceHandlers.end() ? nullptr : &found->second;
}

void AuthServiceManager::InvokeAuthInvalidated(const std::string& type, const std::string& token) {
  AuthTokenInvalidated({type, token});
  const User* user = m_users.CurrentUser();
  if (user && user->PrimaryAuthService() && user->PrimaryAuthService()->Type == type) m_users.Logout();
}
}  // namespace backend
