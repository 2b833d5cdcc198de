#include "player/profile/save_service.h"

#include "core/files/io_util.h"
#include "core/root/binder.h"
#include "data/enums/feature_type.h"
#include "engine/device/application.h"
#include "engine/formats/json_records.h"
#include "engine/formats/messagepack.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "player/commands/deal.h"
#include "player/commands/execute.h"
#include "player/commands/save.h"
#include "player/events/gameplay_events.h"
#include "player/profile/feature_locker.h"
#include "player/profile/hero_stats.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/player.h"
#include "player/time/server_time.h"

namespace GameLogic {
namespace {
Routine<> save() { co_await CmdSavePlayerDataToOnlineStorage(); }

constexpr auto unsavedFile = "Unsaved";

// False, for example, during a transaction: the price may be paid, and the goods missing.
bool canCopyProfile() {
  const auto servers = Binder::OnlineServiceManager;
  return Binder::GameState.Player && servers && !servers->server.hasOpenProfileChange() &&
         !isPurchaseRunning() && !Binder::SaveService->Waits.on() && !App::Binder::HardResetRunning.on();
}

// Returns the profile as a string of bytes, to see whether it has changed.
std::string profileForComparison(Player player) {
  // In this copy, count the play time in units of five minutes: in seconds, the profile would always seem
  // changed.
  player.progress.CumulativeHeroStats->SecondsPlayedActive /= 300;
  player.progress.NonCumulativeHeroStats->SecondsPlayedActive = 0;
  return toMessagePack(OnlineSaveLoadHelper::LocalDataToRemoteData(player));
}

// Reduces the remaining time. Returns whether it has run out in this call.
bool countDownToZero(double& left, double passed) { return left > 0 && (left -= passed) <= 0; }
}  // namespace

std::optional<online::requests::Unsaved> loadProfileCopy() {
  try {
    if (const auto text = IOUtil::LoadFromPersistentStorage(unsavedFile))
      return fromJson<online::requests::Unsaved>(readJson(*text));
  } catch (const std::exception& damage) {
    logWarning(std::string("cannot read the copy of the profile on this device: ") + damage.what());
  }
  return {};
}

void SaveService::enabled() {
  on(application().paused, &SaveService::updateBackgroundSince);
  on(gameplayEvents().RoomCompleted, &SaveService::onRoomCompleted);
  if (Binder::OnlineServiceManager)
    on(Binder::OnlineServiceManager->server.TransactionAnswered, &SaveService::recordAnsweredTransaction);
}

// Copies a won district to the device at once. During a frenzy, the game does not tell the server about each
// district, so a kill could take the victory away.
void SaveService::onRoomCompleted(Ref<Room>) { renewLocalCopy(); }

// Stores when the app went into the background; 0 when it returns. Also requests a new local copy of the
// profile.
void SaveService::updateBackgroundSince(bool away) {
  if (!away)
    m_backgroundSince = 0;
  else if (m_backgroundSince == 0)  // `paused` is raised again when the program ends: keep the earlier time
    m_backgroundSince = serverTime();
  // The local copy of the profile contains the time from which offline earnings count. That time may have
  // changed.
  renewLocalCopy();
}

void SaveService::renewLocalCopy() {
  m_secondsSinceCopy = LocalCopyInterval;
  m_localCopy.clear();
}

void SaveService::recordAnsweredTransaction(const std::string& name) {
  if (Binder::GameState.Player) player().Deeds.insert(name);
  m_localCopy.clear();
}

// Copies the profile to the device every 5 seconds if it has changed.
void SaveService::saveLocallyWhenDue() {
  const bool wasSettled = std::exchange(m_couldCopyProfile, canCopyProfile());
  // During a transaction, the profile is incomplete. Copy it right afterwards: at the next login, the server
  // may refuse an older copy.
  m_secondsSinceCopy = m_couldCopyProfile ? m_secondsSinceCopy + clock().unscaledDelta : LocalCopyInterval;
  if (!wasSettled || !m_couldCopyProfile || m_secondsSinceCopy < LocalCopyInterval) return;
  m_secondsSinceCopy = 0;
  const Player& player = GameLogic::player();
  std::string now = profileForComparison(player);
  if (now == m_localCopy && !hasLastBackgroundWriteFailed(perServerPath(unsavedFile))) return;
  startSaveDeadline();
  const online::requests::Unsaved unsaved{.Profile = {OnlineSaveLoadHelper::LocalDataToRemoteData(player)},
                                          .EventId = player.EventIdForProfileData,
                                          .Saves = {player.Saves.begin(), player.Saves.end()},
                                          .Deeds = {player.Deeds.begin(), player.Deeds.end()},
                                          .Until = m_backgroundSince > 0 ? m_backgroundSince : serverTime()};
  const std::string profile = toJson(unsaved).text();
  constexpr size_t longestCopy =
      400 << 10;  // in bytes; a login request with a longer copy of the profile could be refused
  if (profile.size() > longestCopy || IOUtil::saveEncryptedInBackground(profile, unsavedFile))
    m_localCopy = std::move(now);
}

void SaveService::update() {
  if (!Binder::FeatureLocker->IsFeatureUnlocked(data::FeatureType::AutoSaving)) return;
  saveLocallyWhenDue();
  if (m_saving.running()) return;
  const bool isQuiet = countDownToZero(m_nextSave, clock().delta);
  // Count m_saveDeadline in real time: game time almost stands still while the game is paused.
  if (countDownToZero(m_saveDeadline, clock().unscaledDelta) || isQuiet) m_saving = execute(save());
}

void SaveService::startSaveDeadline() {
  if (m_saveDeadline <= 0) m_saveDeadline = LongestDelay;
}
void SaveService::queueImmediateSave() { m_saveDeadline = std::numeric_limits<double>::min(); }

void saveSoon() {
  if (Binder::SaveService) Binder::SaveService->QueueSave();
}
void saveAtOnce() {
  if (Binder::SaveService) Binder::SaveService->queueImmediateSave();
}
}  // namespace GameLogic
