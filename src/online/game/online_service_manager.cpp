#include "online/game/online_service_manager.h"

#include "core/files/io_util.h"
#include "data/economy/rewards.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "engine/system/log.h"
#include "online/account_store.h"
#include "online/server_error_popup.h"
#include "platform/device/alert_view.h"
#include "platform/device/project_config.h"

namespace online {
namespace {
constexpr double patienceForPlatform = 5;

// Returns a token for a routine. If the routine ends early, the operation fails, and nobody waits for ever.
Token failWhenReleased(const AsyncOperation<>& operation) {
  return Token([operation] { operation.Fail(); });
}

// Returns the name under which this device stores a server's data; none if the server's address `origin` is
// new and not trusted yet.
std::optional<std::string> appKeyOfKnownOrigin(const std::string& appKey, const std::string& origin) {
  if (origin.empty() || serverOrigin(appKey).empty()) return appKey;
  const std::string unencrypted = "http" + origin.substr(origin.find("://")), host(hostOf(origin));
  for (const std::string& known : {appKey, keyForOrigin(appKey, origin), keyForOrigin(appKey, unencrypted),
                                   keyForOrigin(appKey, host)}) {
    if (const auto at = serverOrigin(known); !at.empty() && isTrustedOriginChange(at, origin)) return known;
  }
  return {};
}
}  // namespace

OnlineServiceManager& OnlineServiceManager::create(SceneObject& parent, Transport& transport,
                                                   const ConnectionConfig& connection) {
  std::string origin = originOf(connection.address);
  migrateToServerFolders();
  useServerFolder(appKeyOfKnownOrigin(connection.appKey, origin).value_or(connection.appKey));
  SceneObject& object = parent.addChild("OnlineServices");
  auto& manager = object.add<backend::TrivaneManager>();
  manager.Initialize(transport, connection, ::platform::projectConfig().AppVersion);
  auto& requests = object.add<RequestManager>(transport, connection, manager.users);
  auto& services = object.add<OnlineServiceManager>(manager, requests, connection.appKey);
  services.ServerOrigin = std::move(origin);
  return services;
}

OnlineServiceManager::OnlineServiceManager(backend::TrivaneManager& manager, RequestManager& requests,
                                           std::string appKey)
    : platform(manager), server(requests), AppKey(std::move(appKey)) {
  server.LogInAgain = [this] { return startPlatformLogin(true); };
}

void OnlineServiceManager::enabled() {
  on(data::localisation().OnLanguageChangedEvent, &OnlineServiceManager::updatePlatformLanguage);
  updatePlatformLanguage();
  on(server.News.OneOffRewardStateRefresh, &OnlineServiceManager::setClaimedPresentIds);
  on(platform.identity.PlayerChanged, &OnlineServiceManager::clearDataOfPreviousAccount);
}

// Forgets what the game server has sent for the previous account.
void OnlineServiceManager::clearDataOfPreviousAccount() {
  ClaimedOneTimeOfferIDs.clear();
  events.clearEvents();
  inbox.clearMessages();
  m_loginAnswer = {};
}

void OnlineServiceManager::updatePlatformLanguage() {
  using data::L;
  platform.SetLanguageAcceptHeader(data::localisation().SelectedLanguage().Header);
  platform.UpgradeTexts = {L("FORCE_UPGRADE_TITLE"), L("FORCE_UPGRADE_BODY"), L("FORCE_UPGRADE_BUTTON"),
                           ::platform::projectConfig().StoreAddress};
}

void OnlineServiceManager::setClaimedPresentIds(const OneOffOfferRewardStateResponseData& claimed) {
  // The server sends gift numbers as ranges. Ignore a range that would lead to more gifts than this: it must
  // be wrong.
  constexpr int64_t maxGifts = 10'000;
  std::vector<int> ids = claimed.ids;
  for (const auto& run : claimed.ranges) {
    if (run.size() < 2 || run[1] < run[0] || std::ssize(ids) + run[1] - run[0] >= maxGifts) continue;
    for (int64_t id = run[0]; id <= run[1]; ++id) ids.push_back(static_cast<int>(id));
  }
  std::ranges::sort(ids);
  ClaimedOneTimeOfferIDs = std::move(ids);
}

// Connects to the backend platform. If the platform refuses this version of the game, the routine never ends.
Routine<> OnlineServiceManager::Connect() {
  platform.Connect();
  co_await waitWithErrorPopup(
      this, {.isHere = [this] { return platform.IsReady() || platform.ForceUpgrade; },
             .patience = patienceForPlatform,
             .otherwise = {.Description = "No internet connection found", .HttpStatusCode = 408}});
  co_await until([this] { return !platform.ForceUpgrade; });
}

AsyncOperation<> OnlineServiceManager::TrivaneLogin() { return startPlatformLogin(false); }

AsyncOperation<> OnlineServiceManager::startPlatformLogin(bool evenIfLoggedIn) {
  if (m_loggingIn.running()) return m_login;
  m_login = {};
  start(m_loggingIn, logIntoBackendPlatform(m_login, evenIfLoggedIn));
  return m_login;
}

// Asks the player whether he trusts the server's new address: a false server could steal his account.
Routine<bool> OnlineServiceManager::confirmServerMovedFrom(std::string from) {
  using data::L;
  ::platform::AlertView question;
  const auto answer = next(question.ButtonPressed);
  question.Show(L("SERVER_MOVED"), L("SERVER_MOVED_DETAILS", from, ServerOrigin),
                {L("SERVER_MOVED_NO"), L("SERVER_MOVED_YES")});
  co_await answer;
  co_return answer.get() != 0;
}

Routine<> OnlineServiceManager::chooseAppKeyForServer() {
  if (const auto known = appKeyOfKnownOrigin(AppKey, ServerOrigin))
    AppKey = *known;
  else if (!co_await confirmServerMovedFrom(serverOrigin(AppKey)))
    AppKey = keyForOrigin(AppKey, ServerOrigin);
}

// Logs in with the stored account, or creates one. `evenIfLoggedIn`: also if the player is already logged in.
Routine<> OnlineServiceManager::logIntoBackendPlatform(AsyncOperation<> result, bool evenIfLoggedIn) {
  const Token failed = failWhenReleased(result);
  co_await chooseAppKeyForServer();
  useServerFolder(AppKey);
  if (!ServerOrigin.empty()) saveServerOrigin(AppKey, ServerOrigin);
  auto account = LoadTrivaneUserFromDisk(AppKey);
  const auto* current = platform.users.CurrentUser();
  if (current && account && account->TrivaneID != current->TrivaneID)
    platform.users.Logout();  // the player has changed to another account
  if (!evenIfLoggedIn && platform.users.IsCurrentUserAuthenticated()) {
    result.Complete(true);
    co_return;
  }
  if (!account) {
    const auto created = platform.users.CreateAnonymousUser();
    co_await created;
    if (!created.IsSuccessful()) co_return;
    account = created.Data().User;
    // Save the account at once, so that no later failure can lose it.
    SaveTrivaneUserToDisk(AppKey, *account);
  }
  const backend::UserAuthService* guid = account->findAuthService("guid");
  bool isIn = co_await logIntoBackendPlatformWith(*account->PrimaryAuthService());
  if (!isIn && guid && guid != account->PrimaryAuthService())
    isIn = co_await logIntoBackendPlatformWith(*guid);
  if (!isIn) co_return;
  SaveTrivaneUserToDisk(AppKey, *platform.users.CurrentUser());
  result.Complete(true);
}

// `binding` is one of the account's ways to log in.
Routine<bool> OnlineServiceManager::logIntoBackendPlatformWith(backend::UserAuthService binding) {
  const auto* vouch = platform.authentication.GetAuthService(binding.Type);
  if (!vouch) co_return false;
  const auto token = (*vouch)(false);
  co_await token;
  if (!token.IsSuccessful() || token.Data().empty()) co_return false;
  // The token is the password, except for the login type "guid": its token is "0", and its password is
  // `binding.ID`.
  const auto login = platform.users.Login(binding.Type, token.Data() == "0" ? binding.ID : token.Data());
  co_await login;
  co_return login.IsSuccessful();
}

AsyncOperation<> OnlineServiceManager::LogIntoServer(requests::Login request) {
  const AsyncOperation<> login;
  start(m_entering, logIntoServer(login, std::move(request)));
  return login;
}

Routine<> OnlineServiceManager::logIntoServer(AsyncOperation<> result, requests::Login request) {
  const Token failed = failWhenReleased(result);
  // Give up save and login requests that are still open: if they were sent again later, the server would go
  // back to their older profile.
  server.failRequestsOfType<requests::Save>();
  server.failRequestsOfType<requests::Login>();  // a login that an earlier call has sent
  Token othersWait = server.LoginPending.hold();
  co_await time.synchronise();
  // Release the token before sending the login: while it is held, the login would have to wait too.
  othersWait.release();
  const auto answer = server.Send(request);
  co_await answer;
  if (!answer.IsSuccessful()) co_return;
  const auto* user = platform.users.CurrentUser();
  const int64_t whose = answer.Data().PlayerData.User.UserID;
  // Refuse the profile of another account: the next save would store it in place of the player's own profile.
  if (user && whose != 0 && whose != user->TrivaneID) {
    logError("The login fails: the game server has answered with the profile of another account");
    co_return;
  }
  m_loginAnswer = answer.Data();
  result.Complete(true);
}
}  // namespace online
