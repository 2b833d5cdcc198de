#include "app/splash.h"

#include "data/localisation/localisation_utility.h"
#include "data/tables/remote_balancing.h"
#include "engine/formats/text.h"
#include "engine/scene/rect_transform.h"
#include "online/platform/trivane_manager.h"
#include "platform/device/project_config.h"
#include "player/binder.h"

namespace App {
DEFINE_COMPONENT(Splash)

namespace {
std::string_view stepTextKey(LoadStep step) {
  if (step < LoadStep::InitializingServices) return "LOADING_STRING_1";
  if (step < LoadStep::DownloadingData) return "LOADING_STRING_2";
  if (step == LoadStep::DownloadingData) return "LOADING_STRING_3";
  return step < LoadStep::GameStartRoutine ? "LOADING_STRING_4" : "LOADING_STRING_5";
}
}  // namespace

void Splash::created() {
  showProgress(SmartText::showsSamples ? sample : 0);
  object().rect->alpha = 0;
  m_fade = Sequence().then(fadeTo(object(), 1, 0.2)).start(object());
}

void Splash::firstFrame() {
  const auto& build = platform::projectConfig();
  BuildVersion->text = StringUtils::Format("v{0} ({1})", build.AppVersion, build.BuildNumber);
  if (SmartText::showsSamples) showShareAsPercent(sample);
  if (const auto platform = GameLogic::Binder::TrivaneManager) showAccount(platform->identity.TrivaneID());
}

void Splash::enabled() {
  on(data::RemoteBalancingManager::OnBalancingDataUpdated, &Splash::showDataVersion);
  if (const auto platform = GameLogic::Binder::TrivaneManager) {
    on(platform->identity.IdentifyFound, &Splash::showAccount);
  }
}

void Splash::UpdateProgressBar(LoadStep step) {
  LoadingDescription->setTranslatedText([step] { return data::L(stepTextKey(step)); });
  m_bar = Sequence()
              .then(tweenTo<float>(
                  progressAt(step), 0.4, [this] { return ProgressBar->fill; },
                  [this](float share) { showProgress(share); }))
              .start(object());
  showShareAsPercent(progressAt(step));
}

void Splash::showShareAsPercent(float share) {
  LoadingPercent->text = std::to_string(int(share * 100)) + "%";
}

void Splash::showProgress(float share) {
  ProgressBar->fill = share;
  Walker->rect->anchorMin.x = Walker->rect->anchorMax.x = share;
}

void Splash::showAccount(int64_t id) {
  if (id) TrivaneId->text = std::to_string(id);
}
void Splash::showDataVersion() { RemoteDataVersion->text = data::RemoteBalancingManager::version().text(); }

RoutineHandle Splash::AnimateHide() {
  start(m_hiding, fadeAway());
  return m_hiding;
}

Routine<> Splash::fadeAway() {
  m_fade = Sequence().then(fadeTo(object(), 0, 0.6)).start(object());
  co_await m_fade;
  object().destroy();
}
}  // namespace App
