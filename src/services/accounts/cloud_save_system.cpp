#include "services/accounts/cloud_save_system.h"

#include <algorithm>

#include "core/root/binder.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/resources.h"
#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/text.h"
#include "engine/loop/trace.h"
#include "engine/system/files.h"
#include "online/account_store.h"
#include "online/connection_config.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"
#include "player/binder.h"
#include "player/commands/ask.h"
#include "player/commands/save.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"
#include "services/accounts/social_system.h"

namespace Service {
using data::L;

namespace {
constexpr auto coverPicture = "Portraits/dino-whole";

online::OnlineServiceManager& servers() { return *GameLogic::Binder::OnlineServiceManager; }
const backend::User* currentUser() {
  const auto& users = servers().platform.users;
  return users.IsCurrentUserAuthenticated() ? users.CurrentUser() : nullptr;
}

constexpr auto placeKey = "place";  // JSON key for the address of the account's server

std::string saveFileName(const std::string& appKey) {
  constexpr size_t letters = 12;
  return "Ashbrook_Save_" + toHex(rawSha256(appKey)).substr(0, letters);
}

using SavedGame = std::optional<platform::SavedGame>;
Routine<SavedGame> open(std::string name) {
  const online::AsyncOperation<SavedGame> opened;
  platform::savedGames()->open(name, [opened](auto game) { opened.Complete(std::move(game)); });
  co_await opened;
  co_return opened.Data();
}

// Returns the origin of the server to which the saved login belongs; empty if the current server may get that
// login.
std::string otherServerOriginOf(const SavedGame& game, const std::string& appKey) {
  const auto* user = currentUser();
  CloudProfile saved;
  if (game && user) saved.SetProfileData(game->data, user->TrivaneID);
  // The current server cannot steal the saved login if it is the local server, or if it already knows that
  // login.
  if (!saved.IsValid || servers().ServerOrigin.empty() || saved.Guid() == CreateCloudProfile(*user).Guid())
    return "";
  // Saved games of earlier versions lack the server's address. For these, use the address that this device
  // has stored.
  const auto place = saved.ProfileData.get<std::string>(placeKey);
  const std::string there = place ? *place : online::serverOrigin(appKey);
  return online::isTrustedOriginChange(there, servers().ServerOrigin) ? "" : there;
}

// Returns for example "ID 12, Level 18, Floor 31", under which the phone lists the saved game.
std::string descriptionOf(const CloudProfile& profile) {
  return StringUtils::Format("{4}{5}, {0} {1}, {2} {3}", L("PROFILE_CONFLICT_INFO_1"), profile.PlayerRank,
                             L("PROFILE_CONFLICT_INFO_2"), std::max(profile.PlayerDistrict + 1, 1),
                             L("SETTINGS_QX_ID", profile.TrivaneID), "");
}
}  // namespace

void CloudSaveSystem::enabled() {
  on(App::Binder::EventBus.OnPlatformConnectStateChanged, &CloudSaveSystem::onPlatformConnectStateChanged);
  on(servers().platform.users.LoginChanged, &CloudSaveSystem::onLoginChanged);
  on(servers().platform.users.UserModified, &CloudSaveSystem::saveLogin);
  on(GameLogic::Binder::SaveService->ProfileSaved, &CloudSaveSystem::Save);
  for (auto code : {online::ErrorCode::CloudUnknownID1, online::ErrorCode::CloudUnknownID2})
    servers().server.ErrorConsumers[code] = [self = Ref(this)](const auto&) {
      if (self) self->m_isUnknown = true;
    };
  trySynchronise();
}

// Forgets what was read from the saved game: another person may have signed in to the phone's game service.
// If somebody is signed in, reads the saved game again.
void CloudSaveSystem::onPlatformConnectStateChanged(App::PlatformConnectState state) {
  m_synchronising.stop();
  m_local = m_server = {};
  m_isSettled = m_doNotAsk = false;
  if (state == App::PlatformConnectState::Connected) trySynchronise();
}

void CloudSaveSystem::onLoginChanged(const backend::User* user) {
  if (user) trySynchronise();
}

void CloudSaveSystem::trySynchronise() {
  // IsConnected() must come first: if another person has signed in, it resets the state that the next lines
  // read.
  const auto& social = App::Binder::SocialSystem;
  if (!social || !social->IsConnected() || !currentUser()) return;
  const bool isPlayersTurn = HasConflict() && m_server->IsLoaded;
  const bool isBusy = m_synchronising.running() || m_changing.running();
  if (isPlayersTurn || isBusy) return;
  start(m_synchronising, synchronise());
}

Routine<> CloudSaveSystem::synchronise() {
  if (!m_isSettled) co_await load();
  while (m_isSettled && currentUser() && std::exchange(m_isDue, false)) {
    if (co_await writeCloudProfile()) continue;
    // Writing has failed: the next call of trySynchronise() tries again.
    m_isDue = true;
    break;
  }
}

// Reads the saved game, and allows overwriting it. If it belongs to another account, the player may first
// have to choose between the two accounts.
Routine<> CloudSaveSystem::load() {
  const std::string appKey = servers().AppKey.substr(0, servers().AppKey.find('@'));
  m_name = saveFileName(appKey);
  SavedGame game = co_await open(m_name);
  // Do not send the saved login to another server unless the player agrees: a false server with the same
  // `appKey` could steal it.
  if (const std::string there = otherServerOriginOf(game, appKey); !there.empty()) {
    const std::string name = saveFileName(online::keyForOrigin(appKey, servers().ServerOrigin));
    const SavedGame ofCurrentServer = co_await open(name);
    const bool hasSaidSo = !ofCurrentServer || !ofCurrentServer->isEmpty() || servers().AppKey != appKey;
    if (hasSaidSo || !co_await servers().confirmServerMovedFrom(there)) {
      // The saved game belongs to a different server. Use the current server's own saved game instead.
      game = ofCurrentServer;
      m_name = name;
    }
  }
  const auto* user = currentUser();
  if (!game || !user) co_return;
  m_local = CreateCloudProfile(*user);
  m_server = CloudProfile();
  m_server->SetProfileData(game->data, m_local->TrivaneID);
  trace("SavedGame", {{"account", m_server->TrivaneID}, {"here", m_local->TrivaneID}});
  // If the saved game in the cloud belongs to another account, do not overwrite it yet: it may be the
  // player's only way back to that account.
  if (!m_server->IsValid || m_server == m_local) co_return allowSaving();
  const bool isKnown = co_await FetchProfiles();
  if (m_isUnknown || (isKnown && m_server->IsNew())) ChooseProfile(*m_local);
}

// Loads how far the player has come with two accounts: this device's, and the one in the cloud's saved game.
// Returns false on failure.
Routine<bool> CloudSaveSystem::FetchProfiles() {
  m_isUnknown = false;
  const Token busy = online::busyOverlay().hold();
  // If this request fails, show no error: the game can repeat the request after its next save.
  const auto told = GameLogic::sendInBackground(online::requests::GetCloudProfiles{m_server->TrivaneID});
  co_await told;
  if (!told.IsSuccessful()) co_return false;
  m_local->SetPlayerData(told.Data().LocalProfileData);
  m_server->SetPlayerData(told.Data().ServerProfileData);
  co_return m_local->IsLoaded && m_server->IsLoaded;
}

bool CloudSaveSystem::HasConflict() const {
  return !m_isSettled && m_server && m_local && m_server->IsValid && m_server != m_local;
}
bool CloudSaveSystem::ShouldShowConflictPopup() const {
  return HasConflict() && m_local->IsLoaded && m_server->IsLoaded && !m_doNotAsk && !m_changing.running();
}
bool CloudSaveSystem::isAccountChoicePending() const {
  return ShouldShowConflictPopup() || (HasConflict() && !m_doNotAsk && m_synchronising.running());
}

void CloudSaveSystem::allowSaving() { m_isSettled = true; }

void CloudSaveSystem::ChooseProfile(const CloudProfile& profile) {
  m_doNotAsk = true;
  if (m_server && profile == *m_server) return start(m_changing, ReLogin(profile));
  allowSaving();
  Save();
}

// Saves the player's progress, then restarts the game with the account that he has chosen.
Routine<> CloudSaveSystem::ReLogin(CloudProfile profile) {
  const auto user = profile.CreateTrivaneUser();
  if (!user) co_return;
  const Token waits = GameLogic::holdFightWithOverlay();
  co_await GameLogic::CmdSavePlayerDataToOnlineStorage();
  co_await until([] { return servers().server.idle(); });
  online::SaveTrivaneUserToDisk(servers().AppKey, *user);
  App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
}

Routine<bool> CloudSaveSystem::writeCloudProfile() {
  CloudProfile profile = CreateCloudProfile(*currentUser());
  profile.ProfileData[placeKey] = online::serverOrigin(servers().AppKey);
  const auto& life = *GameLogic::player().progress.CumulativeHeroStats;
  const auto cover = resources().file(coverPicture, ".png");
  const online::AsyncOperation<> written;
  platform::savedGames()->commit(m_name,
                                 {.data = profile.SerializedProfileData(),
                                  .description = descriptionOf(profile),
                                  .playedSeconds = life.SecondsPlayedActive,
                                  .coverImage = cover.empty() ? "" : readFile(cover)},
                                 [written](bool successful) { written.Complete(successful, successful); });
  co_await written;
  co_return written.IsSuccessful();
}
}  // namespace Service
