#pragma once
#include <map>

#include "engine/scene/event.h"
#include "engine/scene/routine.h"
#include "online/async_operation.h"
#include "online/platform/request.h"

namespace backend {
class TrivaneManager;
struct User;

// How the device's copy of the state stands to the server's. Conflicted: the server holds another one, as it
// told when it was asked, or when it refused to take the device's.
ENUM(SyncState, LocalOnly, UpToDate, ConflictedLocal, ConflictedServer)

struct SynchroniseResult {
  bool Success = false;
  SyncState State{};
  Json LocalData, ServerData;  // the second only in a conflict
};

// Whatever an app wants to keep for the account that is logged in, by name. Each account has a copy on the
// device, which outlives restarts and is never sent for another one.
class PrivateUserStateService : public Referable {
 public:
  ENUM_MEMBER(ResolveChoice, Client, Server)
  using Operation = online::AsyncOperation<SynchroniseResult>;
  explicit PrivateUserStateService(TrivaneManager&);

  SyncState CurrentSyncState() const { return m_state; }
  const Json& LocalData() const { return m_local.data; }
  const std::string& LocalDataKey() const { return m_local.version; }  // the server's version that it follows
  const Json& ServerData() const { return m_server.data; }
  bool AllDataRevisionsSynced() const { return m_revision == m_confirmed; }
  bool IsLocalUserStateEmpty() const;

  void SetUserStateData(const std::string& key, Json value);
  const Json* GetUserStateData(std::string_view key) const { return m_local.data.find(key); }
  void DeleteUserStateData(std::string_view key);

  // Sends what has changed here, or takes what has changed there. Forced, it takes the server's in any case.
  // All of these fail at once if nobody is logged in; one that is under way serves all who ask.
  Operation Synchronise(bool force = false);
  Operation Resolve(ResolveChoice);         // a conflict; where there is none it fails and changes nothing
  void ForceLocalWriteWithConfirmedSync();  // as if the server had it

 private:
  struct Copy {
    std::string version;
    Json data = Json::Object();
  };
  void load(const User*);
  void store() const;
  void changed();
  std::string keyOf(const char* name) const;

  Operation begin(Routine<bool> (PrivateUserStateService::*)(bool), bool);
  Routine<> run(Operation, Routine<bool>);
  Routine<bool> synchronise(bool force);
  Routine<bool> overwrite(bool);
  Routine<bool> fetch(bool force);
  Routine<bool> write(std::string path, std::string version);
  void take(Copy);

  TrivaneManager& m_manager;
  int64_t m_account = 0;
  Copy m_local, m_server;
  int m_revision = 0, m_confirmed = 0;  // of the local copy: as it is, and as the server has it
  SyncState m_state{};
  Operation m_operation;
  RoutineHandle m_running;
  Subscription m_onLogin;
};

// One short text of each account that everybody may read.
class PublicUserStateService {
 public:
  struct PublicUserState {
    int64_t UserID = 0;
    FreeText State;
    double LastReadTime = 0;  // since the program began
    FIELDS(UserID, State, LastReadTime)
  };
  using States = std::vector<PublicUserState>;
  explicit PublicUserStateService(TrivaneManager& manager) : m_manager(manager) {}

  const PublicUserState* GetState(int64_t userId) const;  // as it was read last; none if it never was
  const PublicUserState* GetCurrentUserState() const;
  online::AsyncOperation<> SetCurrentUserState(const std::string&);
  online::AsyncOperation<States> FetchStates(const std::vector<int64_t>& userIds);
  online::AsyncOperation<States> FetchCurrentUserState();

 private:
  PublicUserState& remember(int64_t userId, const std::string& state);

  TrivaneManager& m_manager;
  std::map<int64_t, PublicUserState> m_states;
};
}  // namespace backend
