#pragma once
#include <map>

#include "engine/scene/event.h"
#include "engine/scene/routine.h"
#include "online/async_operation.h"
#include "online/platform/request.h"

namespace backend {
class TrivaneManager;
struct User;

// States of the synchronisation with the server. A conflict was found by this device (`ConflictedLocal`) or
// by the server (`ConflictedServer`).
ENUM(SyncState, LocalOnly, UpToDate, ConflictedLocal, ConflictedServer)

struct SynchroniseResult {
  bool Success = false;
  SyncState State{};
  Json LocalData, ServerData;  // use ServerData only if `State` says that it conflicts with LocalData
};

// Named values that the server stores for the current account. Only tests create objects of this class yet.
class PrivateUserStateService : public Referable {
 public:
  ENUM_MEMBER(ResolveChoice, Client, Server)
  using Operation = online::AsyncOperation<SynchroniseResult>;
  explicit PrivateUserStateService(TrivaneManager&);

  SyncState CurrentSyncState() const { return m_state; }
  const Json& LocalData() const { return m_local.data; }
  // Returns the version of the server's data that this device has last loaded or sent. It is no key, despite
  // the name.
  const std::string& LocalDataKey() const { return m_local.version; }
  const Json& ServerData() const { return m_server.data; }
  bool AllDataRevisionsSynced() const { return m_revision == m_confirmed; }
  bool IsLocalUserStateEmpty() const;

  void SetUserStateData(const std::string& key, Json value);
  const Json* GetUserStateData(std::string_view key) const { return m_local.data.find(key); }
  void DeleteUserStateData(std::string_view key);

  // Sends local changes to the server. If there are none, or with `discardLocalChanges`, loads the server's
  // data instead.
  Operation Synchronise(bool discardLocalChanges = false);
  // Ends a conflict: chooses this device's data or the server's. Fails if there is no conflict, or if the
  // chosen server data is missing.
  Operation Resolve(ResolveChoice);
  void ForceLocalWriteWithConfirmedSync();  // stores the data as if the server had confirmed it

 private:
  struct Copy {
    std::string version;
    Json data = Json::Object();
  };
  void load(const User* loggedInUser);
  void store() const;
  void storeLocalChange();
  std::string keyOf(const char* name) const;

  Operation startUnlessRunning(Routine<bool>);
  Routine<> runAndComplete(Operation, Routine<bool>);
  Routine<bool> synchronise(bool discardLocalChanges);
  Routine<bool> fetchServerState(bool discardLocalChanges);
  Routine<bool> sendLocalState(std::string requestPath, std::string version);
  void replaceLocalCopy(Copy);

  TrivaneManager& m_manager;
  int64_t m_account = 0;
  Copy m_local, m_server;
  // The number of changes to the local copy, and the last of them that the server has confirmed.
  int m_revision = 0, m_confirmed = 0;
  SyncState m_state{};
  Operation m_operation;
  RoutineHandle m_running;
  Subscription m_onLogin;
};

// A text for each account, which all players may read. Nothing in the game uses this yet.
class PublicUserStateService {
 public:
  struct PublicUserState {
    int64_t UserID = 0;
    FreeText State;
    double LastReadTime = 0;  // when the state was last read or sent, in seconds since the program started
    FIELDS(UserID, State, LastReadTime)
  };
  using States = std::vector<PublicUserState>;
  explicit PublicUserStateService(TrivaneManager& manager) : m_manager(manager) {}

  // Returns the user's state from the cache, without a request; null if it is not there.
  const PublicUserState* GetState(int64_t userId) const;
  const PublicUserState* GetCurrentUserState() const;
  online::AsyncOperation<> SetCurrentUserState(const std::string&);
  online::AsyncOperation<States> FetchStates(const std::vector<int64_t>& userIds);
  online::AsyncOperation<States> FetchCurrentUserState();

 private:
  PublicUserState& cacheState(int64_t userId, const std::string& state);

  TrivaneManager& m_manager;
  std::map<int64_t, PublicUserState> m_states;
};
}  // namespace backend
