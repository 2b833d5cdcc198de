#pragma once
#include "engine/scene/event.h"
#include "online/async_operation.h"
#include "online/platform/user.h"

namespace backend {
class TrivaneManager;

// The result of a login, or of creating or changing an account. `User` is empty after a failure.
struct UserOpCompleted {
  std::optional<backend::User> User;
  RequestStatus Status;
};
using UserOperation = online::AsyncOperation<UserOpCompleted>;

// Logs into accounts, and knows the current one. Stores nothing on the device: account_store.h does that.
class UserService {
 public:
  Event<const User*> LoginChanged;  // its argument is the new user after a login, and null after a logout
  Event<const User&> UserModified;
  Event<const std::vector<User>&> FriendsUpdated;

  explicit UserService(TrivaneManager& manager) : m_manager(manager) {}

  const User* CurrentUser() const { return m_currentUser ? &*m_currentUser : nullptr; }
  bool IsCurrentUserAuthenticated() const { return m_currentUser && m_currentUser->IsAuthenticated(); }
  // Returns the id of the current session; empty if nobody is logged in.
  std::string session() const { return m_currentUser ? m_currentUser->SessionID : ""; }
  const std::vector<User>& CurrentUserFriends() const { return m_currentUserFriends; }

  // Creates an account with a password that the server chooses, but does not log into it yet.
  UserOperation CreateAnonymousUser();
  UserOperation CreateAuthenticatedUser(const std::string& authType, const std::string& authToken);
  UserOperation Login(const std::string& authType, const std::string& authToken);
  // Adds a login service, such as "google", to the anonymous account.
  UserOperation UpgradeUser(const std::string& authType, const std::string& authToken);
  // Adds one more way to log into the current account.
  UserOperation AttachService(const std::string& authType, const std::string& authToken);
  UserOperation ChangeCurrentUserAlias(const std::string& alias);
  online::AsyncOperation<std::vector<User>> UpdateCurrentFriends();
  void Logout();

 private:
  UserOperation create(Json login);
  // Sends a request about the login, and calls `happened` if it succeeds. The answer has the account in
  // `answerMember`.
  UserOperation requestLogin(const char* path, Json login, const char* answerMember,
                             void (UserService::*happened)());
  void raiseLoginChanged();
  void raiseUserModified() { UserModified(*m_currentUser); }

  TrivaneManager& m_manager;
  std::optional<User> m_currentUser;
  std::vector<User> m_currentUserFriends;
};
}  // namespace backend
