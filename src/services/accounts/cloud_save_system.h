#pragma once
#include "core/root/event_bus.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "platform/phone/saved_games.h"
#include "services/accounts/cloud_profile.h"

namespace Service {
// Copies the player's login to a "saved game" in the cloud, so that he gets his account back on a new phone.
class CloudSaveSystem : public Component {
 public:
  // Returns the account with which this device plays; none until the saved game has been read.
  const std::optional<CloudProfile>& LocalProfile() const { return m_local; }
  // Returns the account that was in the cloud's saved game when it was read; none until then.
  const std::optional<CloudProfile>& ServerProfile() const { return m_server; }

  // Whether the saved game has a different account than this device, and the player has not chosen one of
  // them yet.
  bool HasConflict() const;
  // Whether the player must choose between two accounts, now or perhaps soon. Open no other popup before
  // that.
  bool isAccountChoicePending() const;
  // Whether the player must be asked now which of two accounts he wants to play.
  bool ShouldShowConflictPopup() const;
  // Postpones the player's choice between two accounts; ShowUI() offers it again.
  void postponeAccountChoice() { m_doNotAsk = true; }
  void ChooseProfile(const CloudProfile&);
  // Stores the account's login in the saved game in the cloud. If that is not possible now, the system tries
  // again later.
  void Save() {
    m_isDue = true;
    trySynchronise();
  }
  // Saves like Save(). If the player has postponed the choice between two accounts, he is asked again.
  void ShowUI() {
    m_doNotAsk = false;
    Save();
  }
  bool IsBusy() const { return m_synchronising.running() || m_changing.running(); }
  bool IsLoginSaved() const { return m_isSettled && !m_isDue; }

 private:
  void enabled() override;
  void onPlatformConnectStateChanged(App::PlatformConnectState);
  void onLoginChanged(const backend::User*);
  // The saved game contains the account's login data, which may have changed: write it again.
  void saveLogin(const backend::User&) { Save(); }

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
  bool m_isDue = false;      // true: the saved game has to be written
  bool m_doNotAsk = false;
  bool m_isUnknown = false;  // true: the game server has no profile for the account in the saved game
  RoutineHandle m_synchronising, m_changing;
};
}  // namespace Service
