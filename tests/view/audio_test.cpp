#include "data/config/audio.h"

#include "seen_fight.h"
#include "view/audio/audio_system.h"

namespace {
using data::AudioGroupType, data::AudioSourceType;
struct AudioSystemTest : testing::Test, SeenFight {
  PlayerView::AudioSystem& audio = *View::AudioSystem;
};
}  // namespace

TEST_F(AudioSystemTest, ASoundIsHeardSoOftenAtOnceAndNoMore) {
  constexpr auto sound = AudioSourceType::SfxUi_Revive;
  for (int i = 0; i < 30; ++i) audio.playSfx(sound);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(sound), 24);
  EXPECT_EQ(View::AudioSourcePool->taken(), 24);
  frames(500);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(sound), 0);
  EXPECT_EQ(View::AudioSourcePool->taken(), 0);
}

TEST_F(AudioSystemTest, ThePlayerCanSwitchSoundsOff) {
  player.settings.SoundEnabled = false;
  audio.playSfx(AudioSourceType::SfxUi_Revive);
  EXPECT_EQ(View::AudioSourcePool->taken(), 0);
}

TEST_F(AudioSystemTest, AGroupPlaysItsSoundsInTurn) {
  constexpr auto steps = AudioGroupType::SfxGameplay_DinoFootStep;
  const auto& sounds = App::ConfigAudio::SFX_AUDIO_GROUP(steps);
  ASSERT_GT(sounds.size(), 1u);
  for (size_t i = 0; i < sounds.size(); ++i) audio.playSfxGrp(steps);
  for (auto sound : sounds) EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(sound), 1);
}
