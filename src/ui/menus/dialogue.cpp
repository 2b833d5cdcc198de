#include "ui/menus/dialogue.h"

#include <algorithm>

#include "data/enums/audio_source_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/screens/rect.h"
#include "fight/events/flow_events.h"
#include "ui/menus/menu_system.h"
#include "ui/stage/district_transition_effect.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(SpeechBubbleMenu)

using data::AudioSourceType, data::DialogCharacterType;

void SpeechBubbleMenu::enabled() {
  on(GameLogic::flowEvents().FloorTransitionEnded, &SpeechBubbleMenu::showTapToContinueHint);
}

SpeechBubble& SpeechBubbleMenu::bubble() const {
  return m_inputParams.Position == BubblePositionType::BottomFull ? *StoryBubble : *InstructionalBubble;
}

void SpeechBubbleMenu::triggerAnimation(std::string_view trigger) {
  if (const auto animator = bubble().object().findHere<Animator>()) animator->setTrigger(trigger);
}

// ---- Opening and closing the speech bubble

Routine<> SpeechBubbleMenu::preShowRoutine(MenuEntry entry) {
  InitialiseContent(entry.as<InputParams>(), false);
  playSound(AudioSourceType::SfxUi_PopupTutorial, {.DelayMin = 0.2f, .DelayMax = 0.2f});
  co_return;
}

Routine<> SpeechBubbleMenu::showRoutine() {
  const auto curtain = Binder::System<DistrictTransitionEffect>;
  EnableTapToContinue(!curtain || curtain->IsHidden());
  triggerAnimation("NUFCharacterPopupEnter");
  PlayCharacterSFX();
  co_return;
}

Routine<> SpeechBubbleMenu::hideRoutine(bool) {
  triggerAnimation("NUFCharacterPopupExit");
  co_await unscaledSeconds(0.375);
  const auto told = std::exchange(m_inputParams.ProgressCallback, {});
  if (told) told(m_inputParams.LeaveOpen);
  StoryBubble->CleanUp();
  InstructionalBubble->CleanUp();
}

// ---- Showing and ending a spoken line, and placing the speech bubble

void SpeechBubbleMenu::InitialiseContent(const InputParams& line, bool playBump) {
  m_inputParams = line;
  m_autoSkipRoutine.stop();
  m_closeRoutine.stop();
  const bool isStory = line.Position == BubblePositionType::BottomFull;
  StoryBubble->object().setActive(isStory);
  // The veil covers the fight. A tap on the veil ends this spoken line, and does not reach the fight.
  Veil->setActive(line.Progress == ProgressType::TapAnywhere);
  InstructionalBubble->object().setActive(!isStory);
  if (!isStory) {
    const std::array places{InstructionalBottom, InstructionalMiddle, InstructionalTop};
    InstructionalBubble->object().setParent(
        *places[size_t(line.Position) - size_t(BubblePositionType::Bottom)], SceneObject::Keep::Local);
  }
  bubble().Initialise({.Name = data::L(line.Name),
                       .Message = data::L(line.Message),
                       .CharacterSprite = line.CharacterSprite,
                       .IsLeft = line.IsLeft,
                       .TapToContinue = line.Progress != ProgressType::Auto});
  if (playBump) {
    triggerAnimation("Bump");
    PlayCharacterSFX();
  }
  if (line.Progress == ProgressType::ForcedAction) transition();
  if (line.Progress == ProgressType::Auto) start(m_autoSkipRoutine, autoSkipRoutine());
}

void SpeechBubbleMenu::EnableTapToContinue(bool enabled) {
  bubble().SetState(enabled ? SpeechBubble::State::FadeIn : SpeechBubble::State::Off);
}

void SpeechBubbleMenu::onButtonClicked() {
  if (m_inputParams.Progress == ProgressType::TapAnywhere) transition();
}

Routine<> SpeechBubbleMenu::autoSkipRoutine() {
  co_await unscaledSeconds(1);
  transition();
}

void SpeechBubbleMenu::transition() {
  if (!m_inputParams.LeaveOpen) return start(m_closeRoutine, closeWhenTopmost());
  const auto told = m_inputParams.ProgressCallback;
  if (told) told(true);
}

// Closes the bubble, but first waits until it is open: a line can end while the bubble is still opening.
Routine<> SpeechBubbleMenu::closeWhenTopmost() {
  const auto menus = Binder::System<MenuSystem>;
  co_await until(
      [this, menus] { return !menus->InTransition() && menus->topmostActiveMenu().get() == this; });
  menus->returnToPreviousMenu(true);
}

// Keeps the small speech bubble above an open sliding panel of any height.
void SpeechBubbleMenu::keepBubbleAbovePanel() {
  const auto menus = Binder::System<MenuSystem>;
  if (!menus) return;  // only in previews
  // Distance between the panel and the speech bubble, in design pixels: the panel's title ribbon must stay
  // visible.
  constexpr float ribbon = 160;
  SceneObject& place = *InstructionalBubble->object().parent();
  const float screenHeight = sizeOf(object()).y;
  float& risen = place.rect->aside.y;
  const float ownHeight = rectInViewport(place).y * screenHeight - risen;
  const auto panel = menus->currentSlidingPanel();
  const Rect covered = panel ? rectInViewport(*panel->m_panel) : Rect{};
  risen = std::max(0.f, (covered.y + covered.height) * screenHeight + ribbon - ownHeight);
}

// ---- Sounds of the speakers, and whether a speech bubble is open

int GetRandomSoundIndex(Random& random, int previous, int maxIndex) {
  if (maxIndex < 1) return 0;
  int index = previous;
  while (index == previous) index = random.whole(0, maxIndex + 1);
  return index;
}

void SpeechBubbleMenu::PlayCharacterSFX() {
  using enum AudioSourceType;
  static constexpr std::array fan{SfxUi_FanPopup1, SfxUi_FanPopup2, SfxUi_FanPopup3};
  static constexpr std::array general{SfxUi_ColonelPopup1, SfxUi_ColonelPopup2, SfxUi_ColonelPopup3};
  const auto who = m_inputParams.CharacterType;
  if (who == DialogCharacterType::Anchor) return playSound(SfxUi_NewsReporterPopup);
  if (who == DialogCharacterType::None) return;
  const auto& barks = who == DialogCharacterType::Fan ? fan : general;
  int& previous = m_previousBark.try_emplace(who, -1).first->second;
  previous = GetRandomSoundIndex(m_random, previous, int(barks.size()) - 1);
  playSound(barks[size_t(previous)]);
}

bool isSpeechBubbleOpen() {
  const auto menus = Binder::System<MenuSystem>;
  return menus && menus->topmostActiveMenuType() == data::MenuType::SpeechBubble;
}
}  // namespace PlayerView
