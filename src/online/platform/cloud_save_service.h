#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/scene/event.h"
#include "online/platform/request.h"

namespace backend {
class PrivateUserStateService;
class TrivaneManager;

// Packs the account's private state into a record for the phone's cloud, and reads one that another phone has
// written there. The record names the services by which the player can log in, but holds no credentials.
// Nothing in the game uses this yet.
class CloudSaveService {
 public:
  struct Profile {
    std::string Key;  // despite its name, the version of the server's private state on which `Data` is based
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
  // Call this with data that was found in the phone's cloud. If it is a record of this game, it becomes
  // ConflictedProfile(), and OnConflict is raised.
  void OnCloudDataConflicted(const std::string& key, const std::string& data);
  const std::optional<Profile>& ConflictedProfile() const { return m_conflictedProfile; }
  // Ends the conflict: keeps the data that was found in the phone's cloud, and writes it there again.
  void ResolveWithCloud();

 private:
  void write(const std::string& key, const Json& data) const;

  const TrivaneManager& m_manager;
  const PrivateUserStateService& m_states;
  std::optional<Profile> m_conflictedProfile;
};
}  // namespace backend
