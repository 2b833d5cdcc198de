#include "services/inbox/inbox_system.h"

#include <algorithm>

#include "core/files/io_util.h"
#include "data/localisation/localisation.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "player/commands/ask.h"
#include "player/events/gameplay_events.h"
#include "player/profile/player.h"
#include "player/time/server_time.h"

namespace Service {
namespace {
// Returns the key under which the id of a seen letter is stored. The indices run from 0 without a gap.
std::string seenLetterKey(int index) { return "com.quillfen.zqt.inboxseen." + std::to_string(index); }
constexpr auto whoseKey = "com.quillfen.zqt.inboxseen.account";

bool exists(const online::InboxModel& inbox, const std::string& guid) {
  const auto isIn = [&](const auto& messages) {
    return std::ranges::any_of(messages, [&](auto& message) { return message.GUID == guid; });
  };
  return isIn(inbox.UserInbox()) || isIn(inbox.AppInbox()) || isIn(inbox.AllianceInbox()) ||
         isIn(inbox.OfferInbox());
}
}  // namespace

void InboxSystem::enabled() {
  GetSeenFromStorage();
  on(GameLogic::gameplayEvents().GameStateInitialized, &InboxSystem::onGameStateInitialized);
  on(data::localisation().OnLanguageChangedEvent, &InboxSystem::onLanguageChanged);
}

void InboxSystem::onGameStateInitialized() {
  if (!GameLogic::Binder::OnlineServiceManager) return;
  if (m_nextRefresh == 0)
    on(GameLogic::Binder::OnlineServiceManager->inbox.OnChanged, &InboxSystem::scheduleNextRefresh);
  scheduleNextRefresh();
}

void InboxSystem::scheduleNextRefresh() { m_nextRefresh = GameLogic::serverTime() + RefreshDelay; }

// Requests the letters again soon, because the server has written them in the old language.
void InboxSystem::onLanguageChanged() {
  if (m_nextRefresh > 0) m_nextRefresh = GameLogic::serverTime();
}

bool InboxSystem::Refresh() {
  if (m_nextRefresh <= 0 || m_request.running()) return false;
  start(m_request, request());
  return true;
}

Routine<> InboxSystem::request() {
  const auto asked = GameLogic::sendInBackground(online::requests::RefreshInbox{});
  co_await asked;
}

void InboxSystem::MarkAsSeen(const std::string& guid) {
  if (m_seenMessages.insert(guid).second) SyncSeenToStorage();
}

// Loads which letters the player has seen.
void InboxSystem::GetSeenFromStorage() {
  m_seenMessages.clear();
  const int64_t account = GameLogic::player().UserID;
  // The stored list of seen letters may belong to another account. Then ignore it: the current player may not
  // have seen these letters.
  if (perServerPreferences().get(whoseKey, account) != account) return;
  for (int i = 0; perServerPreferences().has(seenLetterKey(i)); ++i)
    m_seenMessages.insert(perServerPreferences().get<std::string>(seenLetterKey(i)));
}

// Stores which letters of the inbox have been seen. Does nothing until the inbox is loaded.
void InboxSystem::SyncSeenToStorage() const {
  const auto& servers = GameLogic::Binder::OnlineServiceManager;
  // Before the inbox is loaded, the code below would delete the ids of all seen letters.
  if (m_nextRefresh <= 0 || !servers) return;
  for (int i = 0; perServerPreferences().has(seenLetterKey(i)); ++i)
    perServerPreferences().remove(seenLetterKey(i));
  perServerPreferences().set(whoseKey, GameLogic::player().UserID);
  int stored = 0;
  for (const std::string& guid : m_seenMessages) {
    if (exists(servers->inbox, guid)) perServerPreferences().set(seenLetterKey(stored++), guid);
  }
}
}  // namespace Service
