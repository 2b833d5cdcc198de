#pragma once
#include "core/root/event_bus.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "platform/phone/saved_games.h"
#include "services/accounts/cloud_profile.h"

namespace Service {
// Keeps the way into the player's account in the phone's saved game, so that a new phone or a new
// installation finds him again. If another account stands there, the player chooses between the two. Nothing
// is written before the saved game has been read and that is settled: it may be the only way back.
class CloudSaveSystem : public Component {
 public:
  const std::optional<CloudProfile>& LocalProfile() const { return m_local; }    // of this device's account
  const std::optional<CloudProfile>& ServerProfile() const { return m_server; }  // what the saved game names

  bool HasConflict() const;              // two accounts, and none is chosen yet
  bool isAboutToAsk() const;             // as soon as it knows enough of them: nothing else begins before
  bool ShouldShowConflictPopup() const;  // and both are known, and the player has not been asked
  void askLater() { m_isAsked = true; }  // he decides at the next start
  void ChooseProfile(const CloudProfile&);
  void Save() { m_isDue = true, trySynchronise(); }  // as soon as it may be written
  void ShowUI() { m_isAsked = false, Save(); }       // the player wants it: he may be asked once more
  bool IsBusy() const { return m_synchronising.running() || m_changing.running(); }
  bool IsSaved() const { return m_isSettled && !m_isDue; }

 private:
  void enabled() override;
  void onPlatformConnectStateChanged(App::PlatformConnectState);
  void onLoginChanged(const backend::User*);
  void onUserModified(const backend::User&) { Save(); }  // there may be another way in

  void trySynchronise();
  Routine<> synchronise();
  Routine<> load();
  Routine<bool> FetchProfiles();
  Routine<bool> write();
  Routine<> ReLogin(CloudProfile);
  void settle();

  std::string m_name;  // of the saved game that has been read
  std::optional<CloudProfile> m_local, m_server;
  bool m_isSettled = false;  // the saved game has been read, and may be written over
  bool m_isDue = false;      // somebody wants it to be written
  bool m_isAsked = false, m_isUnknown = false;
  RoutineHandle m_synchronising, m_changing;
};
}  // namespace Service
