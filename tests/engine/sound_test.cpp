#include <fstream>
#include <numbers>
#include <unistd.h>

#include "engine/content/resources.h"
#include "engine/sound/sound_player.h"
#include "engine/system/files.h"
#include "world.h"

namespace {
// Each test process has its own folder, because several run at the same time.
const struct Folder {
  std::filesystem::path path =
      std::filesystem::path(testing::TempDir()) / ("content-of-sound-test-" + std::to_string(getpid()));
  ~Folder() { std::filesystem::remove_all(path); }
} content;

// Writes a tone of 220 Hz to the file Sounds/`name`.ogg. Its format is WAVE: the decoder does not look at a
// file's name.
void writeTone(const std::string& name, double seconds, int rate = 44100) {
  const auto folder = content.path / "Sounds";
  std::filesystem::create_directories(folder);
  std::ofstream file(folder / (name + ".ogg"), std::ios::binary);
  const auto number = [&](uint32_t value, int bytes) {
    while (bytes-- > 0) file.put(static_cast<char>(value)), value >>= 8;
  };
  const auto count = static_cast<uint32_t>(seconds * rate);
  file << "RIFF", number(36 + 2 * count, 4), file << "WAVEfmt ", number(16, 4), number(1, 2), number(1, 2);
  number(rate, 4), number(2 * rate, 4), number(2, 2), number(16, 2), file << "data", number(2 * count, 4);
  for (uint32_t i = 0; i < count; ++i) {
    number(static_cast<uint16_t>(std::lround(16000 * std::sin(2 * std::numbers::pi * 220 * i / rate))), 2);
  }
}

struct Loudness {
  float left = 0, right = 0;  // how loud each speaker was on average
  float steepest = 0;         // the largest difference between two successive samples of the left speaker
  float both() const { return left + right; }
};

struct SoundTest : testing::Test, World {
  static void SetUpTestSuite() {
    writeTone("tone", 1);
    writeTone("tick", 0.1);
    writeTone("track", 12);
    std::ofstream(content.path / "Beep.txt") << ":AudioSource tone SFXUI volume=0.4 playOnEnable=yes\n";
    resources().addFolder(content.path);
  }
  SoundPlayer& sound = soundPlayerOf(scene);

  AudioSource& source(const char* clip) {
    auto& made = make<AudioSource>();
    made.clip = clip;
    return made;
  }
  // Runs frames for some seconds and returns how loud the speakers were.
  Loudness hear(double seconds) {
    if (!sound.speakers) sound.speakers = Speakers::inMemory();
    Loudness l;
    int count = 0;
    for (double t = 0; t < seconds - 1e-6; t += 1 / 30.0) {
      scene.frame(1 / 30.0);
      const auto samples = sound.speakers->record(1 / 30.0);
      for (size_t i = 0; i < samples.size(); i += 2, ++count) {
        l.left += samples[i] * samples[i];
        l.right += samples[i + 1] * samples[i + 1];
        l.steepest = std::max(l.steepest, std::abs(samples[i] - std::exchange(m_last, samples[i])));
      }
    }
    l.left = std::sqrt(l.left / count);
    l.right = std::sqrt(l.right / count);
    return l;
  }
  // The last sample of the left speaker. It is kept so that `steepest` includes a jump between two calls of
  // hear().
  float m_last = 0;
};
}  // namespace

TEST_F(SoundTest, SourcesKeepTimeWithoutASoundDevice) {
  auto& tone = source("tone");
  tone.play(0.5);
  EXPECT_TRUE(tone.isPlaying()) << "a source that waits for its delay counts as playing";
  clock.scale = 0.001;  // sounds play at their normal speed, however slow the game runs
  frames(14, 0.1);
  EXPECT_TRUE(tone.isPlaying());
  EXPECT_NEAR(tone.time(), 0.9, 1e-6);
  frames(2, 0.1);
  EXPECT_FALSE(tone.isPlaying());

  tone.pitch = 0;
  tone.play();
  frames(30, 0.1);
  EXPECT_TRUE(tone.isPlaying()) << "at pitch 0 a source must stand still and not end";
  tone.pitch = 2;
  frames(3, 0.1);
  EXPECT_NEAR(tone.time(), 0.6, 1e-5);
  tone.pause();
  frames(30, 0.1);
  EXPECT_FALSE(tone.isPlaying());
  tone.play();
  EXPECT_NEAR(tone.time(), 0.6, 1e-5) << "after a pause, the source must go on where it was";
  tone.play();
  EXPECT_EQ(tone.time(), 0) << "play() must restart a source that is playing";
  tone.loop = true;
  frames(7, 0.1);
  EXPECT_NEAR(tone.time(), 0.4, 1e-5);

  source("no such sound").play();
  auto& empty = source("");
  empty.playOnEnable = true;
  empty.setEnabled(false);
  empty.setEnabled(true);
  EXPECT_FALSE(empty.isPlaying());
  empty.settings() = tone.settings();
  empty.play();
  EXPECT_TRUE(empty.isPlaying() && empty.loop);
  empty.clip = "";  // a playing source that loses its clip must stop without an error
  frames(1);
  EXPECT_FALSE(empty.isPlaying());
}

TEST_F(SoundTest, MixerAppliesGroupLevelsAndBlendsSnapshots) {
  Mixer mixer(clock);
  mixer.snapshots = {
      {.name = "Gameplay"}, {.name = "Menu", .SFXGameplay = -20}, {.name = "Muted", .Master = -80}};
  const auto wait = [&](double seconds) {
    clock.unscaledDelta = 0.1;
    for (double t = 0; t < seconds - 1e-6; t += 0.1) mixer.continueBlend();
  };
  mixer.setLevel(MixerGroup::MusicMaster, -6);
  mixer.blendTo("Menu", 1);
  wait(0.5);
  EXPECT_NEAR(mixer.gain(MixerGroup::SFXGameplay), std::pow(10, -0.5), 1e-4);
  wait(0.5);
  EXPECT_NEAR(mixer.gain(MixerGroup::SFXGameplay), 0.1, 1e-4);
  EXPECT_NEAR(mixer.gain(MixerGroup::MusicMaster), 0.501, 1e-3)
      << "a snapshot must not change the player's setting";
  mixer.blendTo("no such snapshot", 0);
  EXPECT_NEAR(mixer.gain(MixerGroup::SFXGameplay), 0.1, 1e-4);
  clock.scale = 0.001;
  mixer.blendTo("Muted", 1);
  wait(0.1);
  EXPECT_EQ(mixer.gain(MixerGroup::SFXUI), 0) << "in a pause, the snapshot must apply at once";
}

TEST_F(SoundTest, SourcesAndSnapshotsAreReadFromContent) {
  auto beep = resources().instantiate("Beep", scene.root())->findHere<AudioSource>();
  EXPECT_TRUE(beep->isPlaying());
  EXPECT_EQ(beep->group, MixerGroup::SFXUI);
  EXPECT_EQ(beep->volume, 0.4f);

  Resources content;
  content.addFolder("content");
  std::string names;
  for (auto& snapshot : content.table<MixerSnapshot>("Sounds/Snapshots")) names += snapshot.name + " ";
  EXPECT_EQ(names, "Startup Gameplay Boss Frenzy Menu KnockedDown Muted Clip ");
}

TEST_F(SoundTest, LoudnessFollowsVolumeAndPosition) {
  auto& tone = source("tone");
  tone.loop = true;
  tone.group = MixerGroup::SFXGameplay;
  tone.play();
  hear(0.1);
  const Loudness full = hear(0.5);
  EXPECT_GT(full.left, 0.1f);
  EXPECT_NEAR(full.left, full.right, 0.01f * full.left);
  tone.volume = 0.5f;
  sound.mixer.setLevel(MixerGroup::SFXGameplay, -6.02f);
  hear(0.1);
  EXPECT_NEAR(hear(0.5).both() / full.both(), 0.25, 0.01);
  tone.mute = true;
  hear(0.1);
  EXPECT_EQ(hear(0.2).both(), 0);
  tone.mute = false;
  sound.mixer.setLevel(MixerGroup::SFXGameplay, 0);
  tone.volume = 1;

  auto& ears = object();
  ears.setPosition({100, 0, 100});
  ears.add<AudioListener>();
  tone.spatialBlend = 1;
  tone.object().setPosition({104, 0, 100});
  hear(0.1);
  const Loudness east = hear(0.5);
  EXPECT_GT(east.left, 5 * east.right)
      << "for a listener that looks north, the east is on the left of the screen";
  ears.setRotation(Quaternion::around({0, 1, 0}, 180));
  hear(0.1);
  const Loudness turned = hear(0.5);
  EXPECT_GT(turned.right, 5 * turned.left);
  tone.object().setPosition({108, 0, 100});
  hear(0.1);
  EXPECT_NEAR(hear(0.5).right / turned.right, 0.5, 0.01)
      << "at twice the distance, the sound must be half as loud";
  tone.rollOff = RollOff::Linear;
  tone.maxDistance = 8;
  hear(0.1);
  EXPECT_EQ(hear(0.2).both(), 0);
}

TEST_F(SoundTest, OfSeveralListenersTheOneEnabledLastIsUsed) {
  std::vector<Ref<AudioListener>> ears;
  for (int i = 0; i < 4; ++i) ears.push_back(make<AudioListener>());
  for (const auto& [disabled, heard] : {std::pair{1, 3}, {3, 2}, {0, 2}}) {
    ears[size_t(disabled)]->setEnabled(false);
    EXPECT_EQ(sound.listener, ears[size_t(heard)]) << disabled;
  }
  ears[2]->setEnabled(false);
  EXPECT_FALSE(sound.listener);
}

// A click is a jump between two samples that is much larger than in an undisturbed tone.
TEST_F(SoundTest, SourcesNeverClickWhenTheyStopOrChangeVolume) {
  auto& tone = source("tone");
  tone.loop = true;
  tone.play();
  const float smooth = 1.3f * hear(0.5).steepest;
  const auto expectSmooth = [&](const char* when) { EXPECT_LT(hear(0.13).steepest, smooth) << when; };
  tone.pause();
  expectSmooth("pause");
  tone.play();
  expectSmooth("go on");
  tone.volume = 0.1f;
  expectSmooth("volume");
  tone.volume = 1;
  tone.spatialBlend = 1;
  expectSmooth("louder");
  tone.stop();
  expectSmooth("stop");
  EXPECT_EQ(hear(0.1).both(), 0);
}

TEST_F(SoundTest, MusicIsStreamedWithoutGaps) {
  auto& music = source("track");
  music.loop = true;
  music.play();
  hear(0.1);
  float softest = 1, steepest = 0;
  for (int i = 0; i < 130; ++i) {  // 13 s: past the end of the track, where it starts again
    const Loudness l = hear(0.1);
    softest = std::min(softest, l.left);
    steepest = std::max(steepest, l.steepest);
  }
  EXPECT_GT(softest, 0.1f);
  EXPECT_LT(steepest, 0.05f);
  EXPECT_NEAR(music.time(), 1.1, 0.15);
  music.pause();
  hear(0.2);
  EXPECT_EQ(hear(0.1).both(), 0);
  music.play();
  hear(0.1);
  EXPECT_GT(hear(0.1).left, 0.1f);
  music.stop();
  hear(0.2);
  EXPECT_EQ(hear(0.1).both(), 0);
}

TEST_F(SoundTest, ADamagedFileDoesNotSilenceOtherSounds) {
  std::string bytes = readFile("content/Sounds/garden.ogg");
  // With this bit changed, the sound's length can still be read, but the sound cannot be decoded.
  bytes[50] ^= 1;
  writeFile(content.path / "Sounds/damaged.ogg", bytes);
  for (int times = 0; times < 2; ++times) {
    auto& music = source("damaged");
    music.loop = true;
    music.play();
    source("tone").play();
    hear(0.1);
    EXPECT_GT(hear(0.1).left, 0.1f);
  }
  EXPECT_EQ(loggedErrors("damaged.ogg"), 1);
}

TEST_F(SoundTest, OnlyTheMostImportantSourcesAreHeard) {
  for (int i = 0; i < 100; ++i) {
    auto& crowd = source("tone");
    crowd.volume = 0.001f;
    crowd.loop = true;
    crowd.play();
  }
  auto& boss = source("tone");
  boss.priority = 0;
  boss.volume = 0.5f;
  boss.loop = true;
  boss.play();
  hear(0.1);
  EXPECT_GT(hear(0.1).left, 0.1f);
  boss.stop();
  source("tick").play();
  hear(0.0333);
  EXPECT_GT(hear(0.0333).left, 0.1f) << "of sources with the same priority, the loudest must be heard";
}
