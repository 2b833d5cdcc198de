#include "fight/boot/game_logic_context.h"

#include "core/root/binder.h"
#include "data/localisation/localisation.h"
#include "data/tables/remote_balancing.h"
#include "engine/content/resources.h"
#include "engine/device/application.h"
#include "fight/phases/application_pause.h"
#include "online/platform/trivane_manager.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/tables/database.h"

namespace GameLogic {
using App::LoadStep, App::SetLoadStep;
using data::RemoteBalancingManager;

Routine<> GameLogicContext::MapBindings(bool allocatePersistentObjectPools) {
  Binder::CommandProcessor = this;
  co_await nextFrame();
  co_await logInAndDownload();

  SetLoadStep(LoadStep::CreateObjectPools);
  if (allocatePersistentObjectPools) {
    for (auto make : m_plan.pools) make(*this);
    co_await nextFrame();
  }
  LoadRemoteData(Binder::RemoteBalancingManager->activeContent());
  for (auto fill : m_plan.tables) fill(*this);
  co_await nextFrame();
  for (auto make : m_plan.systems) make(*this);
}

// Logs into the servers, and downloads the profile and the newest tables. Waits while the device is offline,
// and never ends if this version of the game is too old.
Routine<> GameLogicContext::logInAndDownload() {
  SetLoadStep(LoadStep::WaitForConnection);
  co_await online::waitWithErrorPopup(
      this, {.isHere = platform::isOnline,
             .patience = 15,
             .otherwise = {.Description = "No internet connection found", .HttpStatusCode = 408}});
  SetLoadStep(LoadStep::InitializingServices);
  if (m_plan.connectToBackendPlatform) co_await m_plan.connectToBackendPlatform();

  SetLoadStep(LoadStep::ConnectingToTrivane);
  if (m_plan.logIntoBackendPlatform) co_await logIntoBackendPlatform();
  co_await waitForeverIfOutdated();

  SetLoadStep(LoadStep::ConnectingToServer);
  if (m_plan.logIntoServer) co_await retryUntilSuccess(m_plan.logIntoServer);
  if (Binder::TrivaneManager) co_await fetchConfiguration();
  co_await waitForeverIfOutdated();

  SetLoadStep(LoadStep::DownloadingData);
  applyDownloads();
  co_await nextFrame();
}

// Logs into the backend platform. 15 seconds after a failure, the player sees an error and can try again.
Routine<> GameLogicContext::logIntoBackendPlatform() {
  for (Token busy;;) {
    const auto login = m_plan.logIntoBackendPlatform();
    co_await login;
    if (login.IsSuccessful()) co_return;
    co_await unscaledSeconds(15);
    busy.release();
    const Token told = online::serverErrorPopup().showWhileHeld(
        {.Description = "[ServerLogin] No internet connection found", .HttpStatusCode = 408});
    co_await until([] { return !online::serverErrorPopup().IsOpen(); });
    busy = online::busyOverlay().hold();
  }
}

// Sends a request until it succeeds: the game cannot start without the answer.
Routine<> GameLogicContext::retryUntilSuccess(std::function<online::AsyncOperation<>()> ask,
                                              double patience) {
  const auto answer = std::make_shared<online::AsyncOperation<>>(ask());
  co_await online::waitWithErrorPopup(
      this, {.isHere = [answer] { return answer->IsSuccessful(); },
             .patience = patience,
             .otherwise = {.ErrorCode = online::ErrorCode::TimeOut},
             .hasFailed = [answer] { return answer->IsComplete() && !answer->IsSuccessful(); },
             .tryAgain = [answer, ask] { *answer = ask(); }});
}

Routine<> GameLogicContext::fetchConfiguration() {
  const auto platform = Binder::TrivaneManager;
  platform->remoteConfig.AppVersionForConfigs = RemoteBalancingManager::BalancingDataVersion;
  constexpr double patience = 40;  // the tables are long, and some networks slow
  co_await retryUntilSuccess([platform] { return platform->remoteConfig.RequestLatestConfig(); }, patience);
}

// Never ends if this version of the game is too old. A popup then leads the player to the new version.
Routine<> GameLogicContext::waitForeverIfOutdated() {
  const auto platform = Binder::TrivaneManager;
  if (platform) co_await until([platform] { return !platform->ForceUpgrade; });
}

void GameLogicContext::applyDownloads() {
  const auto manager = Binder::RemoteBalancingManager = std::make_shared<RemoteBalancingManager>(resources());
  if (!Binder::TrivaneManager) return;
  const auto& remote = Binder::TrivaneManager->remoteConfig;
  const auto* tables = remote.GetResource(std::string(RemoteBalancingManager::BALANCING_RESOURCE_ID));
  const auto* texts = remote.GetResource(std::string(data::Localisation::LOCALISATION_RESOURCE_ID));
  const auto archiveOf = [](const auto* resource) {
    return resource && resource->payloadData() ? std::string_view(*resource->payloadData()) : "";
  };
  const data::SentContent sent{archiveOf(tables), archiveOf(texts)};
  if (!sent.tables.empty() || !sent.texts.empty()) {
    manager->LoadRemoteBalancingData(
        sent,
        sent.tables.empty() ? "" : tables->GetResourceValue(RemoteBalancingManager::BALANCING_VERSION_ID));
  }
  data::localisation().InitaliseRemoteData(manager->downloaded());
}

// Only the game state needs a cleanup: the systems are destroyed with their scene objects.
void GameLogicContext::OnCleanup() { Binder::GameState = {}; }

void GameLogicContext::enabled() {
  on(application().paused, &GameLogicContext::onPaused);
  on(application().quitting, &GameLogicContext::onQuitting);
}

void GameLogicContext::onPaused(bool paused) {
  m_isSaved = paused && SystemsShouldReactToApplicationPause();
  if (m_isSaved) start(savePlayer());
}

void GameLogicContext::onQuitting() {
  if (!m_isSaved && !App::Binder::HardResetRunning.on()) start(savePlayer());
}

Routine<> GameLogicContext::savePlayer() {
  if (!Binder::GameState.Player) co_return;
  const Token wait = application().unfinishedSaves.hold();
  gameplayEvents().PreApplicationQuitPlayerSave();
  if (m_plan.saveProfile) co_await m_plan.saveProfile();
}
}  // namespace GameLogic
