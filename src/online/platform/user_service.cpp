#include "online/platform/user_service.h"

#include "engine/loop/trace.h"
#include "online/platform/trivane_manager.h"

namespace backend {
namespace {
constexpr const char* platformName = "android";

Json loginOf(const std::string& type, const std::string& token) {
  return Json::Object{{"type", type}, {"token", token}};
}
Json loginArguments(Json login) { return Json::Object{{"login", std::move(login)}}; }

// Keeps the guid of this login in `user`, because the next login needs it. The server's answer can lack the
// guid.
void keepGuidLogin(User& user, const Json& login) {
  const auto type = login.get<std::string>("type"), token = login.get<std::string>("token");
  if (type != "guid" || !token) return;
  const auto guid = std::ranges::find(user.AllAuthServices, *type, &UserAuthService::Type);
  if (guid == user.AllAuthServices.end())
    user.AllAuthServices.push_back({*type, *token, ""});
  else
    guid->ID = *token;
}
}  // namespace

UserOperation UserService::create(Json login) {
  const UserOperation operation;
  m_manager.SendRequest({"/user/login/create", loginArguments(std::move(login)), {}},
                        [operation](const Answer& answer) {
                          const Json* json = answer.Data.find("user");
                          auto user = answer.IsSuccessful() && json ? readUser(*json) : std::nullopt;
                          const bool loaded = user.has_value();
                          operation.Complete({std::move(user), answer.Status}, loaded);
                        });
  return operation;
}

UserOperation UserService::CreateAnonymousUser() { return create(Json::Object{{"type", "guid"}}); }
UserOperation UserService::CreateAuthenticatedUser(const std::string& authType,
                                                   const std::string& authToken) {
  return create(loginOf(authType, authToken));
}

UserOperation UserService::requestLogin(const char* path, Json login, const char* answerMember,
                                        void (UserService::*happened)()) {
  const UserOperation operation;
  m_manager.SendRequest({path, loginArguments(login), session()}, [=, this](const Answer& answer) {
    const Json* json = answer.Data.find(answerMember);
    const Json* account = json ? json->find("user") : nullptr;
    const auto newSession = json ? json->get<std::string>("session_id") : std::nullopt;
    auto user = answer.IsSuccessful() && account && newSession ? readUser(*account) : std::nullopt;
    if (!user) return operation.Complete({{}, answer.Status}, false);
    user->SessionID = *newSession;
    keepGuidLogin(*user, login);
    m_currentUser = user;
    m_currentUserFriends.clear();
    UpdateCurrentFriends();
    operation.Complete({std::move(user), answer.Status});
    (this->*happened)();
  });
  return operation;
}

void UserService::raiseLoginChanged() {
  trace("Login", {{"account", m_currentUser->TrivaneID}});
  LoginChanged(CurrentUser());
}

UserOperation UserService::Login(const std::string& authType, const std::string& authToken) {
  Json login = Json::Object{{"platform", platformName}, {"type", authType}, {"token", authToken}};
  return requestLogin("/user/login/login", std::move(login), "login", &UserService::raiseLoginChanged);
}
UserOperation UserService::UpgradeUser(const std::string& authType, const std::string& authToken) {
  return requestLogin("/user/login/upgrade", loginOf(authType, authToken), "login",
                      &UserService::raiseUserModified);
}
UserOperation UserService::AttachService(const std::string& authType, const std::string& authToken) {
  return requestLogin("/user/login/attach", loginOf(authType, authToken), "bind",
                      &UserService::raiseUserModified);
}

UserOperation UserService::ChangeCurrentUserAlias(const std::string& alias) {
  const UserOperation operation;
  m_manager.SendRequest({"/user/alias", Json::Object{{"alias", alias}}, session()},
                        [=, this](const Answer& answer) {
                          const auto newAlias = answer.Data.get<std::string>("alias");
                          if (!answer.IsSuccessful() || !newAlias || !m_currentUser)
                            return operation.Complete({{}, answer.Status}, false);
                          m_currentUser->Alias = *newAlias;
                          operation.Complete({m_currentUser, answer.Status});
                          raiseUserModified();
                        });
  return operation;
}

// Gets the list of friends. If even one friend in the answer is invalid, the old list stays.
online::AsyncOperation<std::vector<User>> UserService::UpdateCurrentFriends() {
  const online::AsyncOperation<std::vector<User>> operation;
  m_manager.SendRequest({"/user/login/friendslist", Json::Object(), session()},
                        [=, this](const Answer& answer) {
                          const Json* list = answer.Data.find("friends");
                          if (!answer.IsSuccessful() || !list || !list->as<Json::List>())
                            return operation.Fail();
                          std::vector<User> friends;
                          for (const Json* json : objectsIn(answer.Data, "friends")) {
                            auto user = readUser(*json);
                            if (!user) return operation.Complete(std::move(friends), false);
                            friends.push_back(std::move(*user));
                          }
                          m_currentUserFriends = friends;
                          operation.Complete(std::move(friends));
                          FriendsUpdated(m_currentUserFriends);
                        });
  return operation;
}

void UserService::Logout() {
  m_currentUser.reset();
  m_currentUserFriends.clear();
  LoginChanged(nullptr);
}
}  // namespace backend
