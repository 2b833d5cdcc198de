#pragma once
#include <set>
#include <string>

#include "engine/scene/component.h"

namespace Service {
// Requests the player's letters, and stores on this device which of them he has seen.
class InboxSystem : public Component {
 public:
  // Seconds from the arrival of the letters to the next regular request.
  static constexpr int64_t RefreshDelay = 500;

  void MarkAsSeen(const std::string& guid);
  bool IsSeen(const std::string& guid) const { return m_seenMessages.contains(guid); }

  int64_t GetRefreshTimeStamp() const { return m_nextRefresh; }
  // Requests the letters. Returns false before the game has started, and while an earlier request waits for
  // its answer.
  bool Refresh();

 private:
  void enabled() override;
  void disabled() override { SyncSeenToStorage(); }
  void onGameStateInitialized();
  void scheduleNextRefresh();
  void onLanguageChanged();
  Routine<> request();
  void GetSeenFromStorage();
  void SyncSeenToStorage() const;

  std::set<std::string> m_seenMessages;
  int64_t m_nextRefresh = 0;
  RoutineHandle m_request;
};
}  // namespace Service
