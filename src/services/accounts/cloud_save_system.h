#pragma once
#include "core/root/event_bus.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "platform/phone/saved_games.h"
#include "services/accounts/cloud_profile.h"

namespace Service {
// Stores the player's login in the phone's saved game, for his next phone.
class CloudSaveSystem : public Component {
 public:
  // Returns this device's account; none until the saved game has been read.
  const std::optional<CloudProfile>& LocalProfile() const { return m_local; }
  // Returns the account in the saved game; none until that has been read.
  const std::optional<CloudProfile>& ServerProfile() const { return m_server; }

  // Whether the saved game has another account and the player must choose one.
  bool HasConflict() const;
  // Whether the player must choose between two accounts now, or perhaps once they are loaded.
  bool isAccountChoiceDue() const;
  // Whether the player must be asked now which of two accounts he wants to play.
  bool ShouldShowConflictPopup() const;
  // Postpones the player's choice between two accounts; ShowUI() offers it again.
  void postponeAccountChoice() { m_doNotAsk = true; }
  void ChooseProfile(const CloudProfile&);
  // Stores this account in the saved game, unless the player must first choose one.
  void Save() {
    m_isDue = true;
    trySynchronise();
  }
  // Like Save(), but offers a postponed choice between two accounts again.
  void ShowUI() {
    m_doNotAsk = false;
    Save();
  }
  bool IsBusy() const { return m_synchronising.running() || m_changing.running(); }
  bool IsSaved() const { return m_isSettled && !m_isDue; }

 private:
  void enabled() override;
  void onPlatformConnectStateChanged(App::PlatformConnectState);
  void onLoginChanged(const backend::User*);
  // The login data in the saved game may be outdated now.
  void onUserModified(const backend::User&) { Save(); }

  void trySynchronise();
  Routine<> synchronise();
  Routine<> load();
  Routine<bool> FetchProfiles();
  Routine<bool> writeCloudProfile();
  Routine<> ReLogin(CloudProfile);
  void allowSaving();

  std::string m_name;  // name of the saved game that is read and written
  std::optional<CloudProfile> m_local, m_server;
  bool m_isSettled = false;  // true: the saved game has been read, and may be overwritten
  bool m_isDue = false;      // true: the login still has to be written to the saved game
  bool m_doNotAsk = false;
  bool m_isUnknown = false;  // true: the game server has no profile for the account in the saved game
  RoutineHandle m_synchronising, m_changing;
};
}  // namespace Service
