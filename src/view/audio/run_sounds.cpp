#include "view/audio/run_sounds.h"

#include "data/enums/audio_source_type.h"
#include "engine/screens/refusals.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/flow_events.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "view/audio/audio_system.h"
#include "view/audio/monster_voices.h"
#include "view/binder.h"
#include "view/events.h"

namespace PlayerView {
using data::AudioSourceType;
using GameLogic::GameplayState, GameLogic::player;

namespace {
AudioSystem& audio() { return *Binder::AudioSystem; }
}  // namespace

void RunSounds::enabled() {
  auto& events = GameLogic::gameplayEvents();
  on(events.GameplayEnded, &RunSounds::onGameplayEnded);
  on(events.GameplayStateChanged, &RunSounds::onGameplayStateChanged);
  on(GameLogic::flowEvents().AnnouncementBannerHidden, &RunSounds::onBannerHidden);
  on(clickRefused(), &RunSounds::onClickRefused);
  on(viewEvents().RewardCollected, &RunSounds::onRewardCollected);
  on(viewEvents().CharacterVictory, &RunSounds::onVictory);
  on(viewEvents().GachaMonsterEntrance, &RunSounds::onSummoned);
}

void RunSounds::onGameplayEnded(Ref<GameLogic::ActiveDungeon> run) {
  if (!run || !run->SeamlessTransition) audio().StopAmbient(AudioSourceType::Atmos_Event);
}

void RunSounds::onGameplayStateChanged(GameplayState, GameplayState to) {
  if (player().squad.BerserkActive) return;
  if (to != GameplayState::START_CEREMONY_STEP1) return;
  if (player().IsInBossHunt())
    audio().PlayAmbient(AudioSourceType::Atmos_Event, 10, 60);
  else
    audio().StopAmbient(AudioSourceType::Atmos_Event);
}

void RunSounds::onBannerHidden() { audio().playSfx(AudioSourceType::SfxUI_BannerAnnounceFloorClose); }
void RunSounds::onClickRefused() { audio().playSfx(AudioSourceType::SfxUi_SkillButton_Negative); }
void RunSounds::onRewardCollected() { audio().playSfx(AudioSourceType::SfxUi_CollectButton); }
// Plays the cheer of each monster in the squad. Never called yet: nothing raises CharacterVictory.
void RunSounds::onVictory(GameLogic::Fighter) {
  for (const auto& monster : player().squad.CharacterInstances) {
    if (monster) PlayMonsterVictory(monster->Prefab());
  }
}
void RunSounds::onSummoned(const std::string& monsterId) { PlayMonsterVictoryUi(data::prefabOf(monsterId)); }
}  // namespace PlayerView
