#include "view/audio/run_sounds.h"

#include "data/enums/audio_source_type.h"
#include "logic/binder.h"
#include "logic/characters/character_instance.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/events/flow_events.h"
#include "logic/player/player.h"
#include "view/audio/audio_system.h"
#include "view/audio/monster_voices.h"
#include "view/binder.h"
#include "view/events.h"

namespace PlayerView {
using data::AudioSourceType;
using GameLogic::GameplayState, GameLogic::player;
using Snapshot = AudioMixerSnapshotType;

namespace {
AudioSystem& audio() { return *Binder::AudioSystem; }

AudioSourceType streetMusic() {
  if (player().squad.BerserkActive) return AudioSourceType::SfxBerserk_Music_Main_Loop;
  return player().IsInBossHunt() ? AudioSourceType::Music_Gameplay_Bosshunt : AudioSourceType::Music_Gameplay;
}

void mixForFight() {
  if (!audio().IsMenuOpen)
    audio().transitionToSnapshot(Snapshot::Gameplay, AudioSystem::FADE_DURATION_AGGRESSIVE);
}
}  // namespace

void RunSounds::enabled() {
  auto& events = GameLogic::gameplayEvents();
  on(events.GameStateInitialized, &RunSounds::onGameStateInitialized);
  on(events.GameplayEnded, &RunSounds::onGameplayEnded);
  on(events.GameplayStateChanged, &RunSounds::onGameplayStateChanged);
  on(events.BerserkStart, &RunSounds::onRageChanged);
  on(events.BerserkEnd, &RunSounds::onRageChanged);
  on(GameLogic::flowEvents().FloorProgression, &RunSounds::onNextDistrict);
  on(GameLogic::flowEvents().BossFightEnded, &RunSounds::onBossFightEnded);
  on(GameLogic::flowEvents().AnnouncementBannerHidden, &RunSounds::onBannerHidden);
  on(GameLogic::shopEvents().LimitedTimeOfferShow, &RunSounds::onOfferShown);
  on(GameLogic::shopEvents().LimitedTimeOfferHide, &RunSounds::onOfferHidden);
  on(viewEvents().RewardCollected, &RunSounds::onRewardCollected);
  on(viewEvents().CharacterVictory, &RunSounds::onVictory);
  on(viewEvents().GachaMonsterEntrance, &RunSounds::onSummoned);
}

void RunSounds::onGameStateInitialized() { audio().transitionToSnapshot(Snapshot::Startup, 0); }

void RunSounds::onGameplayEnded(Ref<GameLogic::ActiveDungeon> run) {
  if (!run || !run->SeamlessTransition) audio().StopAmbient(AudioSourceType::Atmos_Event);
}

void RunSounds::onGameplayStateChanged(GameplayState, GameplayState to) {
  using enum GameplayState;
  switch (to) {
    case START_CEREMONY_STEP1: return onDistrictBegins();
    case ACTION: return mixForFight();
    case BOSS_START: return onBossStarts();
    case BOSS_FIGHT:
      mixForFight();
      if (!player().squad.BerserkActive) audio().playMusic(AudioSourceType::Music_Boss);
      return;
    case ROOM_COMPLETION: return onRoomCompleted();
    case END_CEREMONY:
      if (audio().GetActiveMusic() == AudioSourceType::Music_Boss) audio().stopMusic();
      return;
    case RETIREMENT: return audio().stopMusic();
    default: return;
  }
}

void RunSounds::onDistrictBegins() {
  const Snapshot now = audio().ActiveSnapshot();
  if (audio().IsMenuOpen || now != Snapshot::Menu)
    audio().transitionToSnapshot(audio().IsMenuOpen ? Snapshot::Menu : Snapshot::Gameplay,
                                 AudioSystem::FADE_DURATION_NORMAL);
  audio().playMusic(streetMusic());
  if (player().squad.BerserkActive) return;
  if (player().IsInBossHunt())
    audio().PlayAmbient(AudioSourceType::Atmos_Event, 10, 60);
  else
    audio().StopAmbient(AudioSourceType::Atmos_Event);
}

void RunSounds::onBossStarts() {
  if (player().squad.BerserkActive) return audio().playMusic(AudioSourceType::SfxBerserk_Music_Boss_Loop);
  audio().stopMusic();
  audio().playSfx(AudioSourceType::Music_JingleBoss);
}

void RunSounds::onRoomCompleted() {
  const auto run = GameLogic::activeRun();
  if (!run || !run->ActiveRoom) return;
  const auto ended = run->ActiveRoom->EndCondition;
  if (!run->isTutorialDungeon() && run->ActiveRoom->MainBossSummoned &&
      ended == GameLogic::RoomEndCondition::NORMAL_COMPLETION)
    start(celebrateVictory());
  else if (ended == GameLogic::RoomEndCondition::FAIL)
    audio().transitionToSnapshot(Snapshot::KnockedDown, AudioSystem::FADE_DURATION_AGGRESSIVE);
}

Routine<> RunSounds::celebrateVictory() {
  constexpr double bossLies = 0.9, fanfareEnds = 3.5;  // seconds
  audio().playSfx(AudioSourceType::Music_JingleVictory);
  audio().stopMusic();
  co_await seconds(bossLies);
  if (const auto monster = GameLogic::activeMonster()) PlayMonsterVictory(monster->Prefab());
  co_await seconds(fanfareEnds - bossLies);
  if (audio().GetTargetMusic() == AudioSourceType::UNSPECIFIED) audio().playMusic(streetMusic());
}

void RunSounds::onRageChanged() { audio().playMusic(streetMusic()); }
void RunSounds::onBossFightEnded(bool won) {  // a victory has its fanfare
  if (!won) audio().playMusic(streetMusic());
}
void RunSounds::onNextDistrict() { audio().playSfx(AudioSourceType::SfxUi_BannerAnnounceFloor); }
void RunSounds::onBannerHidden() { audio().playSfx(AudioSourceType::SfxUI_BannerAnnounceFloorClose); }
void RunSounds::onRewardCollected() { audio().playSfx(AudioSourceType::SfxUi_CollectButton); }
void RunSounds::onVictory(GameLogic::Fighter) {  // the whole squad joins in
  for (const auto& monster : player().squad.CharacterInstances) {
    if (monster) PlayMonsterVictory(monster->Prefab());
  }
}
void RunSounds::onSummoned(const std::string& monsterId) { PlayMonsterVictoryUi(data::prefabOf(monsterId)); }
void RunSounds::onOfferShown(Ref<App::Offer>, const std::string&) {
  audio().playMusic(AudioSourceType::Music_Supplies_Loop);
}
void RunSounds::onOfferHidden(Ref<App::Offer>) { audio().playMusic(streetMusic()); }
}  // namespace PlayerView
