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
// Saves the profile to the server: 5 seconds after the last saveSoon(), so that many changes go together, and
// at most 20 seconds after any other change, such as coins from the fight. In between it keeps a copy of the
// profile on the device. If the game ends before the next save, the next login sends that copy.
class SaveService : public Component {
 public:
  static constexpr double SaveDelay = 5, LongestDelay = 20, LocalCopyInterval = 5;
  Event<> ProfileSaved;  // the server has confirmed a save
  // Held during a login that pays offline earnings: the server counts them from the last save, so a save now
  // would cut them short.
  Switch Waits;

  void QueueSave() {
    m_nextSave = SaveDelay;
    startSaveDeadline();
  }
  void startSaveDeadline();  // saves within 20 s, even if changes never stop
  void SaveAtOnce();
  // Drops the planned save, because another one starts now.
  void cancel() { m_nextSave = m_saveDeadline = 0; }

  // Returns when the app went into the background, in server time; 0: it is in front. A save from the
  // background sends this time, because offline earnings count from then on.
  int64_t backgroundSince() const { return m_backgroundSince; }

 private:
  void enabled() override;
  void update() override;
  void onPaused(bool away);
  void onTransactionAnswered(const std::string& name);
  void saveLocally();

  double m_nextSave = 0, m_saveDeadline = 0;  // seconds left; 0: no save is planned
  double m_secondsSinceCopy = 0;  // seconds since the copy on the device was last compared with the profile
  // The profile as it was last copied to the device, without details; empty: write a new copy.
  std::string m_localCopy;
  int64_t m_backgroundSince = 0;
  bool m_wasProfileComplete = false;
  RoutineHandle m_saving;
};

// Returns the profile that the last session kept on the device and did not save; none if the file is damaged.
std::optional<online::requests::Unsaved> loadUnsentSave();

void saveSoon();  // call it after each change of what the player has
// Saves in the next frame. Call it before the player can buy something: if the game has to restart then, he
// keeps what he has won in the fight.
void saveAtOnce();
}  // namespace GameLogic
