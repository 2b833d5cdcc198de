#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/scene/event.h"
#include "online/platform/request.h"

namespace backend {
class PrivateUserStateService;
class TrivaneManager;

// Stores the account's state in the phone's cloud. Only tests use it.
class CloudSaveService {
 public:
  struct Profile {
    // Despite its name, the version of the server's data that the device had when it stored `Data`.
    std::string Key;
    int Version = 0;
    Json Data;
  };
  Event<const Profile&> OnConflict;
  // The function that stores a record in the phone's cloud. If it is not set, nothing is stored.
  std::function<void(const std::string& json)> cloud;
  int Version = 0;  // version number that is written into each record

  CloudSaveService(const TrivaneManager& manager, const PrivateUserStateService& states)
      : m_manager(manager), m_states(states) {}

  void WriteToCloud() const;
  // Call this if the phone's cloud has other data than this device.
  void OnCloudDataConflicted(const std::string& key, const std::string& data);
  const std::optional<Profile>& ConflictedProfile() const { return m_conflictedProfile; }
  // Ends the conflict by keeping the data in the phone's cloud.
  void ResolveWithCloud();

 private:
  void write(const std::string& key, const Json& data) const;

  const TrivaneManager& m_manager;
  const PrivateUserStateService& m_states;
  std::optional<Profile> m_conflictedProfile;
};
}  // namespace backend
