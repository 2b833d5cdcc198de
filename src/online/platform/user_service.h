#pragma once
#include "engine/scene/event.h"
#include "online/async_operation.h"
#include "online/platform/user.h"

namespace backend {
class TrivaneManager;

// What became of an account's request; an operation that failed holds no user.
struct UserOpCompleted {
  std::optional<backend::User> User;
  RequestStatus Status;
};
using UserOperation = online::AsyncOperation<UserOpCompleted>;

// The account that is logged in, and the ways to one. The device's own memory of it is kept by others.
class UserService {
 public:
  Event<const User*> LoginChanged;  // none after a logout
  Event<const User&> UserModified;
  Event<const std::vector<User>&> FriendsUpdated;

  explicit UserService(TrivaneManager& manager) : m_manager(manager) {}

  const User* CurrentUser() const { return m_currentUser ? &*m_currentUser : nullptr; }
  bool IsCurrentUserAuthenticated() const { return m_currentUser && m_currentUser->IsAuthenticated(); }
  std::string session() const {
    return m_currentUser ? m_currentUser->SessionID : "";
  }  // empty if there is none
  const std::vector<User>& CurrentUserFriends() const { return m_currentUserFriends; }

  // The server thinks up the new account's ID. It must still log in.
  UserOperation CreateAnonymousUser();
  UserOperation CreateAuthenticatedUser(const std::string& authType, const std::string& authToken);
  UserOperation Login(const std::string& authType, const std::string& authToken);
  UserOperation UpgradeUser(const std::string& authType,
                            const std::string& authToken);  // of an anonymous account
  UserOperation AttachService(const std::string& authType, const std::string& authToken);  // one more way in
  UserOperation ChangeCurrentUserAlias(const std::string& alias);
  online::AsyncOperation<std::vector<User>> UpdateCurrentFriends();
  void Logout();

 private:
  UserOperation create(Json login);
  // `member` of the answer holds the user and the session; then `happened` is told.
  UserOperation enter(const char* path, Json login, const char* member, void (UserService::*happened)());
  void loggedIn();
  void modified() { UserModified(*m_currentUser); }

  TrivaneManager& m_manager;
  std::optional<User> m_currentUser;
  std::vector<User> m_currentUserFriends;
};
}  // namespace backend
