#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/scene/event.h"
#include "online/platform/request.h"

namespace backend {
class PrivateUserStateService;
class TrivaneManager;

// Packs the account's private state into a record for a cloud of the phone's, and takes back one that another
// phone has written there. It names the ways into the account, but holds no login.
class CloudSaveService {
 public:
  struct Profile {
    std::string Key;  // the server's version of the state
    int Version = 0;
    Json Data;
  };
  Event<const Profile&> OnConflict;
  std::function<void(const std::string& json)> cloud;  // keeps the record; without one it is lost
  int Version = 0;                                     // that records are written with

  CloudSaveService(const TrivaneManager& manager, const PrivateUserStateService& states)
      : m_manager(manager), m_states(states) {}

  void WriteToCloud() const;
  void OnCloudDataConflicted(const std::string& key, const std::string& data);  // what was found in the cloud
  const std::optional<Profile>& ConflictedProfile() const { return m_conflictedProfile; }
  void ResolveWithCloud();  // what was found there counts

 private:
  void write(const std::string& key, const Json& data) const;

  const TrivaneManager& m_manager;
  const PrivateUserStateService& m_states;
  std::optional<Profile> m_conflictedProfile;
};
}  // namespace backend
