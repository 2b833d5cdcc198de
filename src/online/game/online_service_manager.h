#pragma once
#include "online/game/event_list.h"
#include "online/game/inbox.h"
#include "online/game/time_service.h"
#include "online/platform/trivane_manager.h"

namespace online {
// Logs into the game's servers, and holds what they have sent. Survives a restart of the game (HardReset).
class OnlineServiceManager : public Component {
 public:
  backend::TrivaneManager& platform;
  RequestManager& server;  // sends requests: server.Send(requests::ClaimReward{hash})
  TimeService time{server};
  EventListModel events{server.News, time, platform.users};
  InboxModel inbox{server.News};
  // Sorted numbers of the one-time gifts that the player has claimed. He gets them for reaching certain
  // districts.
  std::vector<int> ClaimedOneTimeOfferIDs;

  // Identifies the server. The device stores the player's account under this key.
  std::string AppKey;
  std::string ServerOrigin;  // scheme, host and port of the game server; empty: the local server

  // Creates a scene object with this component and those that it needs. Also chooses the folder for the
  // player's files: each server has its own.
  static OnlineServiceManager& create(SceneObject& parent, Transport&, const ConnectionConfig&);
  OnlineServiceManager(backend::TrivaneManager&, RequestManager&, std::string appKey);

  Routine<> Connect();  // waits until the game is connected to the backend platform
  // Asks the player whether the server at `from` has really moved to a new address. Returns true if he says
  // yes.
  Routine<bool> confirmServerMovedFrom(std::string from);

  // Logs into the backend platform with the account that this device has stored, or creates one.
  AsyncOperation<> TrivaneLogin();
  // Logs into the game server. If that succeeds, LoginAnswer() contains the player's profile.
  AsyncOperation<> LogIntoServer(requests::Login = {});
  // Returns the game server's answer to the login of the current account; an empty one before that login.
  const LoginResponseData& LoginAnswer() const { return m_loginAnswer; }
  PassiveProgress takeOfflineEarnings() { return std::exchange(m_loginAnswer.OfflineEarnings, {}); }

 private:
  void enabled() override;
  void updatePlatformLanguage();
  AsyncOperation<> startPlatformLogin(bool evenIfLoggedIn);
  Routine<> chooseAppKeyForServer();
  Routine<> logIntoBackendPlatform(AsyncOperation<> result, bool evenIfLoggedIn);
  Routine<bool> logIntoBackendPlatformWith(backend::UserAuthService);
  Routine<> logIntoServer(AsyncOperation<> result, requests::Login);
  void setClaimedPresentIds(const OneOffOfferRewardStateResponseData&);
  void clearDataOfPreviousAccount();

  AsyncOperation<> m_login;
  RoutineHandle m_loggingIn, m_entering;  // routines that log into the platform and the game server
  LoginResponseData m_loginAnswer;
};
}  // namespace online
