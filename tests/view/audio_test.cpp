#include "data/config/audio.h"

#include <set>

#include "data/characters/prefabs.h"
#include "data/enums/audio_group_type.h"
#include "data/enums/audio_source_type.h"
#include "engine/device/application.h"
#include "engine/sound/sound.h"
#include "engine/system/preferences.h"
#include "logic/events/collection_events.h"
#include "logic/events/combat_events.h"
#include "logic/events/flow_events.h"
#include "logic/events/gameplay_events.h"
#include "logic/events/shop_events.h"
#include "seen_fight.h"
#include "view/audio/audio_system.h"
#include "view/audio/sound_settings.h"

namespace {
using data::AudioGroupType, data::AudioSourceType;
using Snapshot = PlayerView::AudioMixerSnapshotType;

struct AudioSystemTest : testing::Test, SeenFight {
  PlayerView::AudioSystem& audio = *View::AudioSystem;

  void wait(double seconds) { frames(int(seconds * 50)); }
  void enter(GameLogic::GameplayState phase) {
    GameLogic::gameplayEvents().GameplayStateChanged(GameLogic::GameplayState::ACTION, phase);
  }
  std::string music() const {
    const auto source = audio.GetActiveMusicSource();
    return source ? std::string(source->clip) : "";
  }
  int playing(AudioGroupType group) const { return audio.numberOfSfxAudioGroupPlaying(group); }
};
}  // namespace

TEST_F(AudioSystemTest, WhatIsTooMuchAtOnceIsDroppedAndAllIsGivenBack) {
  constexpr auto shot = AudioGroupType::SfxGameplay_Soldier_Rifle_Attack_fire;
  for (int i = 0; i < 30; ++i) audio.playSfxGrp(shot);
  EXPECT_EQ(playing(shot), 1) << "one a quarter of a second";
  frames(500);
  EXPECT_EQ(playing(shot), 0);
  EXPECT_EQ(View::AudioSourcePool->taken(), 0);
}

TEST_F(AudioSystemTest, ThePlayersSwitchesRefuseWhatTheyName) {
  player.settings.SoundEnabled = false;
  for (auto sound : {AudioSourceType::SfxUi_Revive, AudioSourceType::Music_JingleBoss,
                     AudioSourceType::SfxGameplay_DinoStep01, AudioSourceType::Atmos_Event})
    audio.playSfx(sound);
  EXPECT_EQ(View::AudioSourcePool->taken(), 0);
  audio.playMusic(AudioSourceType::Music_Boss);
  wait(2);
  EXPECT_EQ(music(), "boss");
  player.settings.MusicEnabled = false;
  wait(2);
  EXPECT_EQ(music(), "");
  player.settings.MusicEnabled = true;
  wait(2);
  EXPECT_EQ(music(), "boss") << "what was wanted goes on";
}

TEST(AudioGroup, PlaysEachOfItsSoundsBeforeAnyComesAgain) {
  Random chance(1);
  const auto& sounds = App::ConfigAudio::SFX_AUDIO_GROUP(AudioGroupType::SfxGameplay_DinoFootStep);
  PlayerView::AudioGroup group(sounds, chance);
  group.GetNextAst();
  for (size_t i = 2; i < sounds.size(); ++i) group.GetNextAst();
  for (int round = 0; round < 5; ++round) {
    std::set<AudioSourceType> heard;
    for (size_t i = 0; i < sounds.size(); ++i) heard.insert(group.GetNextAst());
    EXPECT_EQ(heard.size(), sounds.size());
  }
  PlayerView::AudioGroup alone({AudioSourceType::SfxUi_Revive}, chance);
  EXPECT_EQ(alone.GetNextAst(), AudioSourceType::SfxUi_Revive);
}

TEST_F(AudioSystemTest, ASoundThatFadesLeavesTheNextOneOnItsSourceAlone) {
  constexpr auto roar = AudioSourceType::SfxGameplay_DinoCheer;
  audio.playSfx(roar);
  audio.fadeOutAudioSources(roar, 5);
  audio.PitchOutAudioSources(roar, 5);
  audio.stopAudioSources(roar);
  frames(2);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(roar), 0);
  wait(1);
  audio.playSfx(AudioSourceType::SfxUi_Revive);
  const auto next = audio.getFirstPlayingAudioSource(AudioSourceType::SfxUi_Revive);
  const float pitch = next->AudioSource->pitch;
  frames(10);
  EXPECT_EQ(next->AudioSource->volume, next->OrigVolume);
  EXPECT_EQ(next->AudioSource->pitch, pitch);
}

TEST_F(AudioSystemTest, OnePieceOfMusicFollowsTheOther) {
  audio.playMusic(AudioSourceType::Music_Boss);
  wait(1);
  ASSERT_EQ(music(), "boss");
  audio.playMusic(AudioSourceType::SfxBerserk_Music_Main_Loop);
  wait(0.1);
  audio.playMusic(AudioSourceType::Music_Gacha_Summoning_Loop);
  audio.playMusic(AudioSourceType::SfxBerserk_Music_Boss_Loop);
  wait(0.5);
  EXPECT_EQ(music(), "frenzy") << "a change that has begun goes through";
  wait(1);
  EXPECT_EQ(music(), "rage") << "then only the last wish counts";
}

TEST_F(AudioSystemTest, TheWalkGoesOnInAnotherLightWhereItWas) {
  dungeon.MoodId = "Mood_Garden_1";
  audio.playMusic(AudioSourceType::Music_Gameplay);
  wait(5);
  ASSERT_EQ(music(), "garden");
  const double heard = audio.GetActiveMusicSource()->time();
  dungeon.MoodId = "Mood_Beach_1";
  wait(1);
  EXPECT_EQ(music(), "beach");
  EXPECT_NEAR(audio.GetActiveMusicSource()->time(), heard + 1, 0.1);
  audio.playMusic(AudioSourceType::Music_Boss);
  wait(3);
  audio.playMusic(AudioSourceType::Music_Gameplay);
  wait(1);
  EXPECT_EQ(music(), "beach");
  EXPECT_NEAR(audio.GetActiveMusicSource()->time(), heard + 2.5, 0.6) << "it waited for the boss to fall";
}

TEST_F(AudioSystemTest, PhasesChooseMusicAndMix) {
  using enum GameLogic::GameplayState;
  audio.transitionToSnapshot(Snapshot::Startup, 0);
  enter(START_CEREMONY_STEP1);
  EXPECT_EQ(audio.GetTargetMusic(), AudioSourceType::Music_Gameplay);
  EXPECT_EQ(audio.ActiveSnapshot(), Snapshot::Gameplay);
  enter(BOSS_START);
  EXPECT_EQ(audio.GetTargetMusic(), AudioSourceType::UNSPECIFIED);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(AudioSourceType::Music_JingleBoss), 1);
  enter(BOSS_FIGHT);
  EXPECT_EQ(audio.GetTargetMusic(), AudioSourceType::Music_Boss);
  room.EndCondition = GameLogic::RoomEndCondition::FAIL;
  enter(ROOM_COMPLETION);
  EXPECT_EQ(audio.ActiveSnapshot(), Snapshot::KnockedDown);
  GameLogic::flowEvents().BossFightEnded(false);
  EXPECT_EQ(audio.GetTargetMusic(), AudioSourceType::Music_Gameplay)
      << "his piece does not go on without him";
  room.EndCondition = GameLogic::RoomEndCondition::NORMAL_COMPLETION;
  room.MainBossSummoned = true;
  enter(ROOM_COMPLETION);
  EXPECT_EQ(audio.GetTargetMusic(), AudioSourceType::UNSPECIFIED);
  wait(4);
  EXPECT_EQ(audio.GetTargetMusic(), AudioSourceType::Music_Gameplay) << "after the fanfare";
}

TEST_F(AudioSystemTest, MusicStepsBackAndComesBack) {
  Mixer& mixer = audio.mixer();
  audio.PlayAmbient(AudioSourceType::Atmos_Event, 1, 1);
  wait(1.4);
  EXPECT_NEAR(mixer.musicStepsBack, 10, 1);
  player.settings.SoundEnabled = false;
  audio.StopAllAmbient();
  wait(4);
  EXPECT_NEAR(mixer.musicStepsBack, 0, 0.1);
}

TEST_F(AudioSystemTest, WhatThePlayerBuysIsHeardWhereverHeBoughtIt) {
  const auto expectHeard = [&](AudioSourceType sound) {
    EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(sound), 1) << nameOf(sound);
    wait(2);  // they share a recording
  };
  GameLogic::collectionEvents().MonsterLevelUp({});
  expectHeard(AudioSourceType::SfxUi_MonsterLevelUp);
  GameLogic::collectionEvents().PerkUpgraded("perk", true);
  expectHeard(AudioSourceType::SfxUi_SquadPerkBought);
  GameLogic::shopEvents().PrestigeBuffPurchased("buff", 1);
  expectHeard(AudioSourceType::SfxUi_PrestigeBoostBought);
}

TEST_F(AudioSystemTest, VolumesAreKeptAndSilenceIsNoNumberWithoutEnd) {
  using PlayerView::SoundSettings;
  EXPECT_EQ(SoundSettings::levelAt(1), 0);
  EXPECT_NEAR(SoundSettings::levelAt(0.5f), -6, 0.1);
  EXPECT_EQ(SoundSettings::levelAt(0), Mixer::silence);
  preferences().set("SFXVolume", -12.f);
  preferences().set("MusicEnabled", 0);
  auto& settings = *View::System<SoundSettings>;
  settings.setEnabled(false);
  settings.setEnabled(true);
  EXPECT_EQ(audio.mixer().level(MixerGroup::SFXUI), -12);
  EXPECT_EQ(audio.mixer().level(MixerGroup::SFXGameplay), -12);
  EXPECT_EQ(audio.mixer().level(MixerGroup::MusicMaster), 0);
  EXPECT_FALSE(player.settings.MusicEnabled);
  preferences().removeAll();
}

TEST_F(AudioSystemTest, ThePauseMutesAndTheReturnBringsBackWhatWasThere) {
  audio.transitionToSnapshot(Snapshot::Menu, 0);
  {
    const Token ad = audio.AdPlays.hold();
    application().paused(true);
    frames(5);
    EXPECT_EQ(audio.ActiveSnapshot(), Snapshot::Menu) << "the advertisement's own sound goes on";
  }
  frames(2);
  EXPECT_EQ(audio.ActiveSnapshot(), Snapshot::Muted);
  application().paused(false);
  EXPECT_EQ(audio.ActiveSnapshot(), Snapshot::Menu);
}
