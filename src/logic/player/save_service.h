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
// Saves the profile some seconds after the last change that asked for it, so that many changes go together.
// The fight asks for nothing, and a hasty player's changes never end: so it also saves every now and then.
// In between the profile is kept at home, whether the server can be reached or not: the next login takes it
// along, should the game end before it is saved.
class SaveService : public Component {
 public:
  static constexpr double SaveDelay = 5, LongestDelay = 20, LongestUnkept = 5;
  Event<> ProfileSaved;  // the server has it
  Switch Waits;          // for what a login is about to bring: a save would tell the server that it is paid

  void QueueSave() { m_nextSave = SaveDelay, startSaveDeadline(); }
  void startSaveDeadline();  // within 20 s, even if changes never stop
  void SaveAtOnce();
  void cancel() { m_nextSave = m_saveDeadline = 0; }  // another save takes all along

  // When the phone was put away, for what is sent from the pocket: the hours from then on are paid. 0: it is
  // played.
  int64_t backgroundSince() const { return m_backgroundSince; }

 private:
  void enabled() override;
  void update() override;
  void onPaused(bool away);
  void onTransactionAnswered(const std::string& name);
  void saveLocally();

  double m_nextSave = 0, m_saveDeadline = 0;  // seconds left; 0 if nothing waits
  double m_unkept = 0;                        // seconds since the profile was last looked at
  std::string m_kept;                         // what of it is kept at home; empty: it must be written anew
  int64_t m_backgroundSince = 0;
  bool m_isSettled = false;
  RoutineHandle m_saving;
};

std::optional<online::requests::Unsaved> loadUnsentSave();  // of the last game; none, too, if it is damaged

void saveSoon();  // for everybody who changes what the player has
// Before he may buy something: should the game have to start again then, he has all that he fought for.
void saveAtOnce();
}  // namespace GameLogic
