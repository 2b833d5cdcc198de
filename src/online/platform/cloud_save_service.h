#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/scene/event.h"
#include "online/platform/request.h"

namespace backend {
class PrivateUserStateService;
class TrivaneManager;

// Stores a copy of the account's state in the phone's cloud. Nothing in the game uses this yet.
class CloudSaveService {
 public:
  struct Profile {
    // Not a key, but a version: `Data` is based on this version of the account's data on the server.
    std::string Key;
    int Version = 0;
    Json Data;
  };
  Event<const Profile&> OnConflict;
  // A function that stores a record in the phone's cloud. If it is empty, nothing is stored.
  std::function<void(const std::string& json)> cloud;
  int Version = 0;  // version number that is written into each record

  CloudSaveService(const TrivaneManager& manager, const PrivateUserStateService& states)
      : m_manager(manager), m_states(states) {}

  void WriteToCloud() const;
  // Call this if the phone's cloud has other data than this device. If that data is valid, raises OnConflict,
  // and ConflictedProfile() then returns the data.
  void OnCloudDataConflicted(const std::string& key, const std::string& data);
  const std::optional<Profile>& ConflictedProfile() const { return m_conflictedProfile; }
  // Ends the conflict: the phone's cloud keeps its data. Despite the name, this device does not load that
  // data.
  void ResolveWithCloud();

 private:
  void storeInCloud(const std::string& key, const Json& data) const;

  const TrivaneManager& m_manager;
  const PrivateUserStateService& m_states;
  std::optional<Profile> m_conflictedProfile;
};
}  // namespace backend
