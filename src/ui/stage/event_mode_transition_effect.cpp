#include "ui/stage/event_mode_transition_effect.h"

#include "data/localisation/localisation_utility.h"
#include "engine/motion/tween.h"
#include "engine/scene/rect_transform.h"
#include "engine/scene/scene.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "ui/menus/input_system.h"
#include "ui/stage/district_transition_effect.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(EventModeTransitionEffect)

void EventModeTransitionEffect::begin(App::GameLoadType type) {
  const bool leavesCity = type == App::GameLoadType::SwitchToBossHunt;
  m_loadingText->text = data::L(leavesCity ? "LOADING_EVENT_MODE" : "LOADING_STORY_MODE");
  const auto& player = GameLogic::Binder::GameState.Player;
  m_drums->mute = player && !player->settings.MusicEnabled;
  m_spinnerImage->object().rect->alpha = 0;
  start(m_spinner, showSpinner(m_spinnerImage->object(), m_spinnerFadeInDelayTime, m_spinnerFadeInTime));
  // Disable input: the old mode stays visible until the screen is covered, but must not react to touches.
  if (const auto input = Binder::System<InputSystem>)
    m_handsOff = input->disable(InputSystem::Layer::GameplayTransition);
}

bool EventModeTransitionEffect::coversScreen() const {
  return object().findHere<Animator>()->state().name == "Loop";
}

RoutineHandle EventModeTransitionEffect::AnimateHide() {
  start(m_hiding, playOutroAndDestroy());
  return m_hiding;
}

Routine<> EventModeTransitionEffect::playOutroAndDestroy() {
  constexpr double drumsFadeFor = 0.6;  // seconds
  m_spinner.stop();
  const auto setVolume = [drums = m_drums](float faded) { drums->volume = 1 - faded; };
  Sequence().then(progress(drumsFadeFor, setVolume)).start(m_drums->object());
  const auto animator = object().findHere<Animator>();
  animator->setTrigger("Outro");
  co_await until([animator] { return animator->state().name == "Gone"; });
  object().destroy();
}
}  // namespace PlayerView
