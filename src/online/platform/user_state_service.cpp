#include "online/platform/user_state_service.h"

#include "engine/system/log.h"
#include "online/platform/ask.h"
#include "platform/storage/key_value_storage.h"

namespace backend {
PrivateUserStateService::PrivateUserStateService(TrivaneManager& manager)
    : m_manager(manager),
      m_onLogin(manager.users.LoginChanged.connect([this](const User* user) { load(user); })) {
  load(manager.users.CurrentUser());
}

std::string PrivateUserStateService::keyOf(const char* name) const {
  return "trvn:us:" + std::to_string(m_account) + ":" + name;
}

// After a login, loads the account's state from this device. After a logout (`loggedInUser` is null), the
// state is empty.
void PrivateUserStateService::load(const User* loggedInUser) {
  // Keep the state that is already loaded if the same account has logged in again, with a new session.
  if (loggedInUser && loggedInUser->TrivaneID == m_account) return;
  m_running.stop();
  m_operation.Fail();
  m_account = loggedInUser ? loggedInUser->TrivaneID : 0;
  m_local = m_server = {};
  m_revision = m_confirmed = 0;
  m_state = SyncState::LocalOnly;
  const auto text = platform::storage().TryGetValue<std::string>(keyOf("curr"));
  if (!loggedInUser || !text) return;
  try {
    m_local = {platform::storage().TryGetValue<std::string>(keyOf("ver")).value_or(""), readJson(*text)};
    if (!m_local.data.as<Json::Object>()) m_local.data = Json::Object();
    m_revision = platform::storage().TryGetValue<bool>(keyOf("synced")).value_or(false) ? 0 : 1;
  } catch (const std::runtime_error& e) {
    logWarning("The account's state on this device cannot be read, and starts empty: " +
               std::string(e.what()));
  }
}

void PrivateUserStateService::store() const {
  platform::storage().SetValue(keyOf("ver"), m_local.version);
  platform::storage().SetValue(keyOf("curr"), m_local.data.text());
  platform::storage().SetValue(keyOf("synced"), AllDataRevisionsSynced());
  platform::storage().Flush();
}

bool PrivateUserStateService::IsLocalUserStateEmpty() const {
  return m_local.data.as<Json::Object>()->empty();
}

void PrivateUserStateService::storeLocalChange() {
  ++m_revision;
  store();
}
void PrivateUserStateService::SetUserStateData(const std::string& key, Json value) {
  m_local.data[key] = std::move(value);
  storeLocalChange();
}
void PrivateUserStateService::DeleteUserStateData(std::string_view key) {
  if (std::erase_if(*m_local.data.as<Json::Object>(), [&](auto& one) { return one.first == key; }) > 0)
    storeLocalChange();
}
void PrivateUserStateService::ForceLocalWriteWithConfirmedSync() {
  m_confirmed = ++m_revision;
  store();
}

PrivateUserStateService::Operation PrivateUserStateService::startUnlessRunning(Routine<bool> work) {
  if (m_running.running()) return m_operation;
  if (!m_manager.users.IsCurrentUserAuthenticated()) return failedOperation<SynchroniseResult>();
  m_operation = {};
  m_manager.start(m_running, runAndComplete(m_operation, std::move(work)));
  return m_operation;
}

Routine<> PrivateUserStateService::runAndComplete(Operation operation, Routine<bool> what) {
  // If this routine is stopped early, the operation must fail. After Complete(), Fail() has no effect.
  const Token failed([operation] { operation.Fail(); });
  const bool success = co_await std::move(what);
  operation.Complete({success, m_state, m_local.data, m_server.data}, success);
}

PrivateUserStateService::Operation PrivateUserStateService::Synchronise(bool discardLocalChanges) {
  return startUnlessRunning(synchronise(discardLocalChanges));
}

PrivateUserStateService::Operation PrivateUserStateService::Resolve(ResolveChoice choice) {
  const bool isConflict = m_state == SyncState::ConflictedLocal || m_state == SyncState::ConflictedServer;
  if (!isConflict || (choice == ResolveChoice::Server && m_server.version.empty()))
    return failedOperation<SynchroniseResult>({false, m_state, m_local.data, m_server.data});
  if (choice == ResolveChoice::Client)
    return startUnlessRunning(sendLocalState("/user/state/resolve", m_server.version));
  replaceLocalCopy(std::exchange(m_server, {}));
  const Operation resolved;
  resolved.Complete({true, m_state, m_local.data, m_server.data});
  return resolved;
}

Routine<bool> PrivateUserStateService::synchronise(bool discardLocalChanges) {
  m_state = SyncState::LocalOnly;
  if (discardLocalChanges || AllDataRevisionsSynced())
    co_return co_await fetchServerState(discardLocalChanges);
  co_return co_await sendLocalState("/user/state/update", m_local.version);
}

// Loads the server's data into the local copy, with `discardLocalChanges` even if local changes get lost.
Routine<bool> PrivateUserStateService::fetchServerState(bool discardLocalChanges) {
  const int before = m_revision;
  const auto loaded = sendAsUser(m_manager, "/user/state/load", Json::Object{{"state", ""}});
  co_await loaded;
  if (!loaded.IsSuccessful()) co_return false;
  const Json state = loaded.Data().Data.get<Json::Object>("state").value_or(Json::Object());
  const auto version = state.get<std::string>("version");
  const Json* data = state.find("data");
  if (!version || !data || !data->as<Json::Object>()) {  // the server has no valid state of this user
    m_state = IsLocalUserStateEmpty() ? SyncState::UpToDate : SyncState::ConflictedLocal;
    co_return m_state == SyncState::UpToDate;
  }
  if (discardLocalChanges || IsLocalUserStateEmpty() ||
      (before == m_revision && *version != m_local.version)) {
    replaceLocalCopy({*version, *data});
    co_return true;
  }
  if (*version == m_local.version) {
    m_state = SyncState::UpToDate;
    co_return true;
  }
  m_server = {*version, *data};
  m_state = SyncState::ConflictedLocal;
  co_return false;
}

Routine<bool> PrivateUserStateService::sendLocalState(std::string requestPath, std::string version) {
  const int sent = m_revision;
  const auto written =
      sendAsUser(m_manager, requestPath,
                 Json::Object{{"state", Json::Object{{"version", version}, {"data", m_local.data}}}});
  co_await written;
  if (!written.IsSuccessful()) {
    m_state = SyncState::LocalOnly;
    co_return false;
  }
  const Json& answer = written.Data().Data;
  if (const Json* state = answer.find("state")) {
    if (const auto now = state->get<std::string>("version")) {
      m_confirmed = sent;
      m_local.version = *now;
      m_server = {};
      m_state = SyncState::UpToDate;
      store();
      co_return true;
    }
  }
  const Json conflict = answer.get<Json::Object>("conflict").value_or(Json::Object());
  m_server = {conflict.get<std::string>("version").value_or(""),
              conflict.get<Json::Object>("data").value_or(Json::Object())};
  m_state = SyncState::ConflictedServer;
  co_return false;
}

void PrivateUserStateService::replaceLocalCopy(Copy copy) {
  m_local = std::move(copy);
  m_confirmed = ++m_revision;
  m_state = SyncState::UpToDate;
  store();
}

const PublicUserStateService::PublicUserState* PublicUserStateService::GetState(int64_t userId) const {
  const auto found = m_states.find(userId);
  return found == m_states.end() ? nullptr : &found->second;
}
const PublicUserStateService::PublicUserState* PublicUserStateService::GetCurrentUserState() const {
  const User* user = m_manager.users.CurrentUser();
  return user ? GetState(user->TrivaneID) : nullptr;
}

PublicUserStateService::PublicUserState& PublicUserStateService::cacheState(int64_t userId,
                                                                            const std::string& state) {
  return m_states[userId] = {userId, state, m_manager.clock().unscaledTime};
}

online::AsyncOperation<> PublicUserStateService::SetCurrentUserState(const std::string& state) {
  const User* user = m_manager.users.CurrentUser();
  if (!user) return failedOperation<bool>();
  return sendAsUser<bool>(m_manager, "/public/user/state/update", Json::Object{{"state", state}},
                          [this, state, id = user->TrivaneID](const Answer& answer) {
                            if (answer.IsSuccessful()) cacheState(id, state);
                            return answer.IsSuccessful();
                          });
}

online::AsyncOperation<PublicUserStateService::States> PublicUserStateService::FetchStates(
    const std::vector<int64_t>& userIds) {
  return sendAndRead<States>(
      m_manager,
      {"/public/user/state/get", Json::Object{{"users", Json::List(userIds.begin(), userIds.end())}}, {}},
      [this](const Answer& answer) {
        States states;
        for (const Json* json : objectsIn(answer.Data, "states")) {
          const auto id = json->get<int64_t>("id");
          const auto state = json->get<std::string>("state");
          if (id && state) states.push_back(cacheState(*id, *state));
        }
        return states;
      });
}

online::AsyncOperation<PublicUserStateService::States> PublicUserStateService::FetchCurrentUserState() {
  const User* user = m_manager.users.CurrentUser();
  return user ? FetchStates({user->TrivaneID}) : failedOperation<States>();
}
}  // namespace backend
