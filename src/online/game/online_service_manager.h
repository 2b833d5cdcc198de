#pragma once
#include "online/game/event_list.h"
#include "online/game/inbox.h"
#include "online/game/time_service.h"
#include "online/platform/trivane_manager.h"

namespace online {
// The game's connection to its servers: what it asks, and what it was told last. Outlives hard resets.
class OnlineServiceManager : public Component {
 public:
  backend::TrivaneManager& platform;
  RequestManager& server;  // what the game asks: server.Send(requests::ClaimReward{hash})
  TimeService time{server};
  EventListModel events{server.News, time, platform.users};
  InboxModel inbox{server.News};
  std::vector<int> ClaimedOneTimeOfferIDs;  // the road map's presents that the player has had, ascending

  std::string AppKey;  // names the server: what the device remembers of it stands below that
  std::string Place;   // where it is; empty: in this program

  // On an object of its own, with all it needs.
  static OnlineServiceManager& create(SceneObject& parent, Transport&, const Connection&);
  OnlineServiceManager(backend::TrivaneManager&, RequestManager&, std::string appKey);

  Routine<> Connect();                                // ends once the platform answers
  Routine<bool> confirmServerMove(std::string from);  // to this place: the player is asked

  // With the account that the device remembers, or a new one. A login that is under way serves all who ask.
  AsyncOperation<> LogIntoPlatform();
  // Brings the time, and the profile to play with.
  AsyncOperation<> LogIntoServer(requests::Login = {});
  const LoginResponseData& LoginAnswer() const { return m_loginAnswer; }  // the last one
  PassiveProgress takeOfflineEarnings() { return std::exchange(m_loginAnswer.OfflineEarnings, {}); }

 private:
  void enabled() override;
  void update() override;
  void followLanguage();
  AsyncOperation<> logIn(bool anew);
  Routine<> chooseAppKey();
  Routine<> logIntoPlatform(AsyncOperation<> login, bool anew);
  Routine<bool> authenticate(backend::UserAuthService);
  Routine<> logIntoServer(AsyncOperation<> login, requests::Login);
  void applyClaimedPresents(const OneOffOfferRewardStateResponseData&);
  void onPlayerChanged();

  AsyncOperation<> m_login;
  RoutineHandle m_loggingIn, m_entering;  // the platform, the server
  LoginResponseData m_loginAnswer;
  double m_playerWaits = 0;  // seconds that he has looked at the hourglass
  Token m_told;              // why
};
}  // namespace online
