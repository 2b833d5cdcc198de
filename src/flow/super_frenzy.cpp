// The start and the end of a super frenzy, in which the monster cannot be hurt.
#include "data/enums/audio_source_type.h"
#include "data/localisation/localisation_utility.h"
#include "fight/events/skill_events.h"
#include "fight/squad/switch_character.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "player/commands/resources.h"

namespace PlayerView {
using namespace GameLogic;

Routine<> TransitionSystem::superFrenzyStartRoutine() {
  CmdChangeGameplayState(GameplayState::WAITING);
  GameLogic::Binder::DeathSystem->killAllNonPersistentCharacters(false, false);
  camera().PushMoodTransition(RoomCamera::superFrenzyMood, 1);
  co_await seconds(1);
  PlayerView::Binder::AudioSystem->playSfx(data::AudioSourceType::SfxUi_BannerAnnounceBoss);
  PlayerView::Binder::AudioSystem->playSfx(data::AudioSourceType::SfxUi_UISlam,
                                           {.DelayMin = 0.5f, .DelayMax = 0.5f});
  stageScreen().showBanner(data::L("ANNOUNCEMENT_SUPER_FRENZY_1"), data::L("ANNOUNCEMENT_SUPER_FRENZY_2"));
  co_await unscaledSeconds(0.1);
  healAndReviveSquad();
  skillEvents().SkillCooldownsReset();
  co_await unscaledSeconds(2);
  CmdResetMonsterCooldowns();
  CmdChangeGameplayState(GameplayState::ACTION);
}

Routine<> TransitionSystem::superFrenzyEndRoutine() {
  CmdChangeGameplayState(GameplayState::WAITING);
  GameLogic::Binder::DeathSystem->killAllNonPersistentCharacters(false, false);
  camera().PopMoodTransition(1);
  co_await seconds(1);
  CmdResetMonsterCooldowns();
  CmdChangeGameplayState(GameplayState::ACTION);
}
}  // namespace PlayerView
