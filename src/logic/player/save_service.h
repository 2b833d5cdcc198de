#pragma once
#include <optional>
#include <string>

#include "engine/fields/fields.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace online::requests {
struct Unsaved;
}

namespace GameLogic {
// Saves the profile to the server soon after a change.
class SaveService : public Component {
 public:
  static constexpr double SaveDelay = 5, LongestDelay = 20, LocalCopyInterval = 5;
  Event<> ProfileSaved;  // raised when the server has confirmed a save
  Switch Waits;          // held during a login, when a save would reduce the offline earnings

  void QueueSave() {
    m_nextSave = SaveDelay;
    startSaveDeadline();
  }
  // Saves the profile within 20 seconds, even if it keeps changing.
  void startSaveDeadline();
  void SaveAtOnce();
  // Cancels the planned save. Called when another save starts.
  void cancelPlannedSave() { m_nextSave = m_saveDeadline = 0; }

  // Returns the server time when the app was left; 0 if it is in the foreground.
  int64_t backgroundSince() const { return m_backgroundSince; }

 private:
  void enabled() override;
  void update() override;
  void updateBackgroundSince(bool away);
  void onTransactionAnswered(const std::string& name);
  void saveLocallyWhenDue();

  double m_nextSave = 0;          // seconds until a save if nothing else changes; 0 or less: none planned
  double m_saveDeadline = 0;      // seconds until a save even if changes go on; 0 or less: none planned
  double m_secondsSinceCopy = 0;  // seconds since m_localCopy was last compared with the profile
  std::string m_localCopy;        // the profile as last copied to the device; empty: a new copy is needed
  int64_t m_backgroundSince = 0;
  bool m_wasProfileComplete = false;
  RoutineHandle m_saving;
};

// Returns the profile's copy on this device, which the next login sends.
std::optional<online::requests::Unsaved> loadProfileCopy();

// Saves the profile within 20 seconds. Call this after each change of it.
void saveSoon();
// Saves the profile in the next frame, for changes that must not be lost.
void saveAtOnce();
}  // namespace GameLogic
