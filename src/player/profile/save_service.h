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
class Room;

// Saves the profile to the server soon after a change. Until then, keeps a copy on the device for the next
// login.
class SaveService : public Component {
 public:
  static constexpr double SaveDelay = 5, LongestDelay = 20, LocalCopyInterval = 5;
  Event<> ProfileSaved;  // raised when the server has confirmed a save
  // No save starts while a login holds this: a save would shorten the time that offline earnings are paid
  // for.
  Switch Waits;

  void QueueSave() {
    m_nextSave = SaveDelay;
    startSaveDeadline();
  }
  // Plans a save in at most 20 seconds. Further changes of the profile do not postpone that save.
  void startSaveDeadline();
  void queueImmediateSave();
  // Writes a new copy of the profile to this device as soon as possible, even if the profile has not changed.
  void renewLocalCopy();
  // Cancels the planned save. Called whenever a save starts.
  void cancelPlannedSave() { m_nextSave = m_saveDeadline = 0; }

  // Returns when the app went into the background, in server time; 0: it is in the foreground.
  int64_t backgroundSince() const { return m_backgroundSince; }

 private:
  void enabled() override;
  void update() override;
  void onRoomCompleted(Ref<Room>);
  void updateBackgroundSince(bool away);
  void recordAnsweredTransaction(const std::string& name);
  void saveLocallyWhenDue();

  // Countdown to a save, in seconds; 0 or less: off. Each saveSoon() sets it back to SaveDelay.
  double m_nextSave = 0;
  // A countdown, in seconds, to a save that further changes do not postpone. 0 or less: off.
  double m_saveDeadline = 0;
  // A timer that counts up, in seconds. The profile is not copied to the device until this timer reaches
  // LocalCopyInterval.
  double m_secondsSinceCopy = 0;
  // The profile as it was last copied to the device, for comparison. Empty: a new copy must be written.
  std::string m_localCopy;
  int64_t m_backgroundSince = 0;
  bool m_couldCopyProfile = false;
  RoutineHandle m_saving;
};

// Returns the copy of the profile on this device, which the next login sends; none if it is missing or
// damaged.
std::optional<online::requests::Unsaved> loadProfileCopy();

// Saves the profile within 20 seconds. Call it after each change of what the player has.
void saveSoon();
// Saves the profile as soon as possible, for changes that must not be lost.
void saveAtOnce();
}  // namespace GameLogic
