#include <algorithm>
#include <cmath>

#include "data/config/audio.h"
#include "data/enums/audio_category_type.h"
#include "data/enums/audio_source_type.h"
#include "data/looks/sounds.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/sound/sound_player.h"
#include "fight/combat/berserk_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "view/audio/audio_system.h"
#include "view/audio/street_sounds.h"

namespace PlayerView {
using data::AudioSourceType;

namespace {
// Screens that have several pieces of music begin with another one after this many seconds.
constexpr double screenTurn = 60;
// Seconds in which a piece fades out at the end of a phrase. Then the next piece begins.
constexpr double pieceEnds = 1;
// A melody of a street consists of this many phrases. Each has whole bars, and lasts 2 to 7 seconds. All
// other music that repeats has as many phrases.
constexpr int phrasesInMelody = 4;
// Seconds of music before a melody. The speakers mute the first frame of a recording that starts in the
// middle, which would cost the melody its first beat.
constexpr double upbeat = 0.05;

// The most important noise of the fight has this priority. The music steps back only for more important
// sounds.
constexpr int noise = 50;

bool isStreetMusic(AudioSourceType music) {
  return music == AudioSourceType::Music_Gameplay || music == AudioSourceType::Music_Gameplay_Bosshunt;
}

bool isFrenzyMusic(AudioSourceType music) {
  using enum AudioSourceType;
  return music == SfxBerserk_Music_Boss_Loop || music == SfxBerserk_Music_Main_Loop;
}

// Whether this is music of boss fights, frenzies or defeats.
bool isFightMusic(AudioSourceType music) {
  return music == AudioSourceType::Music_Boss || isFrenzyMusic(music) ||
         music == data::soundNamed("Music_KnockedOut");
}

double secondsOf(const std::string& clip) {
  const data::Recording* recording = data::findRecording(clip);
  return recording ? recording->seconds : 0;
}

// Returns how many melodies of the same length a piece of this type consists of.
int melodiesIn(AudioSourceType music) {
  if (isFrenzyMusic(music)) return 8;
  return isStreetMusic(music) || music == AudioSourceType::Music_Boss ? 4 : 1;
}

// Returns by how many decibels something is softer in the next frame. It gets softer quickly, and louder
// slowly: this takes about `comesBack` seconds.
float nextDucking(float decibels, float wanted, double frame, float comesBack) {
  constexpr float stepsBack = 0.05f;  // roughly how many seconds it takes to get softer
  const float time = wanted > decibels ? stepsBack : comesBack;
  return decibels + (wanted - decibels) * std::min(1.f, float(frame) / time);
}
}  // namespace

// Returns the recording for this type of music. Its `clip` is empty if no music should play.
AudioSystem::Track AudioSystem::chooseMusicTrack(AudioSourceType music) const {
  const auto& player = GameLogic::Binder::GameState.Player;
  if (!player || !player->settings.MusicEnabled) return {};
  const auto& clips = data::recordingsOf(music).clips;
  if (clips.empty()) return {};
  if (isFrenzyMusic(music)) return {chooseFrenzyMusic(clips), music};
  // A new game begins with a ceremony that has no music: do not start the street's music for some frames.
  constexpr double ceremonyBegins = 0.5;  // seconds
  if (isStreetMusic(music) && !m_street && clock().unscaledTime - m_asked < ceremonyBegins) return {};
  if (isStreetMusic(music)) return {chooseStreetMusic(music), music};
  // The pieces of a screen take turns, but none begins while the player stays on the screen.
  const bool goesOn = std::ranges::any_of(clips, [&](auto& clip) { return clip == m_track.clip; });
  return {goesOn ? m_track.clip : clips[size_t(clock().unscaledTime / screenTurn) % clips.size()], music};
}

// The pieces of frenzies take turns: with each frenzy, and during a long one at the end of a melody. Bosses,
// which come every few seconds there, do not change the music.
std::string AudioSystem::chooseFrenzyMusic(const std::vector<SoundName>& pieces) const {
  constexpr double longPiece = 60, shortPiece = 20;  // seconds
  const auto& frenzy = GameLogic::Binder::BerserkSystem;
  const bool endsSoon = !frenzy || frenzy->BerserkSecondsRemaining() < shortPiece;
  const bool mayChange = !isFrenzyMusic(m_track.type) ||
                         (m_melodyEnds && !endsSoon && clock().unscaledTime - m_began >= longPiece);
  if (!mayChange) return m_track.clip;
  const auto last = std::ranges::find(pieces, m_lastFrenzyPiece);
  return last == pieces.end() || last + 1 == pieces.end() ? pieces.front() : last[1];
}

// Returns the music of this district. During a long stay, or a hunt, other pieces take turns with it.
std::string AudioSystem::chooseStreetMusic(AudioSourceType music) const {
  const std::string& first = data::recordingsOf(music).clips.front();
  const data::SoundPlace* place = soundsOfRun();
  // Between two runs, the last street's music goes on.
  if (!place) return m_street ? std::string(m_street->clip) : first;
  // A strong squad crosses a district in a few seconds. The music changes when it stays in one, and only at
  // the end of a melody. Each piece plays for a while. After a pause, such as a boss fight, it may change at
  // once.
  constexpr double passesThrough = 6;  // seconds
  // A boss would soon interrupt the new music, which can begin after the fight.
  constexpr double bossComes = 90;  // seconds; most players reach the boss of a district sooner
  const double soon = GameLogic::activeRun()->isBossFloor() ? bossComes : passesThrough;
  const bool isNew = m_place != place->music || clock().unscaledTime - m_arrival < soon;
  const bool mayChange = m_melodyEnds && !isNew && m_streetPlayed >= shortestPiece;
  if (m_track.type == music && !mayChange) return m_track.clip;
  const size_t turn = m_place == place->music ? m_turn : 0;
  if (music == AudioSourceType::Music_Gameplay_Bosshunt)
    return turn % 2 == 1 ? std::string(place->music) : first;
  const bool isLater = turn % 2 == 1 && !place->later.empty();
  return isLater ? place->later[turn / 2 % place->later.size()] : place->music;
}

AudioSource& AudioSystem::musicSourceFor(const std::string& clip) {
  Ref<AudioSource>& source = m_musicAudioSources[clip];
  if (!source) {
    source = object().addChild("Music").add<AudioSource>();
    source->clip = clip;
    source->group = MixerGroup::MusicMaster;
    const data::Recording* recording = data::findRecording(clip);
    source->loop = recording && recording->loops;
    source->priority = 0;
  }
  return *source;
}

void AudioSystem::playMusic(AudioSourceType music) {
  if (std::exchange(m_targetMusic, music) != music) m_asked = clock().unscaledTime;
}

Routine<> AudioSystem::playMusicDelayed(AudioSourceType music, float delay) {
  co_await seconds(delay);
  playMusic(music);
}

Routine<> AudioSystem::followTargetMusic() {
  for (;;) {
    const Track track = chooseMusicTrack(m_targetMusic);
    // Music that gives way to a jingle ends quickly: the moment of silence announces the jingle.
    constexpr float givesWay = 0.2f;  // seconds
    const float fade = track.clip.empty() ? givesWay : FADE_DURATION_AGGRESSIVE;
    if (track.clip != m_track.clip)
      co_await crossFade(track, m_playing && !m_ignoreFadeThisMusicTrack ? fade : 0);
    m_track.type = track.type;  // the same recording can belong to a screen and to the street
    m_ignoreFadeThisMusicTrack = false;
    co_await nextFrame();
  }
}

// Fades from the current music to `track`.
Routine<> AudioSystem::crossFade(Track track, float duration) {
  const Ref<AudioSource> from = m_playing;
  const Ref<AudioSource> to = track.clip.empty() ? Ref<AudioSource>() : Ref(musicSourceFor(track.clip));
  const bool isStreet = isStreetMusic(track.type);
  trace("Music", {{"clip", track.clip}});
  m_began = clock().unscaledTime;
  if (m_melodyEnds && isStreet && isStreetMusic(m_track.type)) {
    // Two pieces have different keys and beats: let the first one end before the next one begins.
    for (double passed = 0; from && passed < pieceEnds; passed += clock().unscaledDelta) {
      from->volume = std::sqrt(float(1 - passed / pieceEnds));
      co_await nextFrame();
    }
    duration = 0;
  }
  if (to && ((isStreet && m_street != to) || isFightMusic(track.type))) {
    // Begin with the next melody: otherwise the player would always hear the first one, since fights and
    // districts are short. A melody of which only the first notes were heard begins again.
    constexpr double firstNotes = 2;  // seconds
    const double length = secondsOf(track.clip), melody = length / melodiesIn(track.type);
    const double start = melody > 0 ? melody * std::ceil((to->time() - firstNotes) / melody) : 0;
    // In a frenzy, the new melody begins when the old one ends: both pieces have the same beat.
    const bool isOnBeat = from && isFrenzyMusic(track.type) && isFrenzyMusic(m_track.type) && melody > 0;
    const double before = isOnBeat ? melody - std::fmod(from->time(), melody) : std::min(start, upbeat);
    to->playFrom(length > 0 ? std::fmod(start - before + length, length) : 0);
  } else if (to) {
    to->play();
  }
  if (isFrenzyMusic(track.type)) m_lastFrenzyPiece = track.clip;
  if (isStreet) {
    m_street = to;
    m_streetPlayed = 0;
  }
  for (double passed = 0; from && passed < duration; passed += clock().unscaledDelta) {
    // With these curves, two pieces together are as loud as one alone.
    const auto share = float(passed / duration);
    from->volume = std::sqrt(1 - share);
    if (to) to->volume = std::sqrt(share);
    co_await nextFrame();
  }
  if (to) to->volume = 1;
  if (from) from->pause();  // it goes on there when it plays again
  m_playing = to;
  m_track = track;
}

// Adds more instruments to the music of a boss fight, or takes them away. They have a recording of their own,
// such as `boss_climax` for `boss`, which is as long as the music.
void AudioSystem::updateClimax() {
  constexpr double fade = 0.3;  // seconds
  const auto step = float(clock().unscaledDelta / fade);
  for (const std::string& clip : data::recordingsOf(AudioSourceType::Music_Climax).clips) {
    AudioSource& added = musicSourceFor(clip);
    const bool plays = isClimax && m_playing && m_track.type == AudioSourceType::Music_Boss &&
                       clip == m_track.clip + "_climax";
    if (plays && !added.isPlaying()) {
      added.volume = 0;
      added.playFrom(m_playing->time());
    }
    added.volume = std::clamp(added.volume + (plays ? step : -step), 0.f, 1.f);
    if (added.volume <= 0 && !plays) added.stop();
  }
}

// Measures how long the street music has played in this kind of district, when its melodies end, and when
// another piece takes its turn.
void AudioSystem::measureStay() {
  m_melodyEnds = false;
  const data::SoundPlace* place = soundsOfRun();
  if (place && m_place != place->music) {
    m_place = place->music;
    m_arrival = clock().unscaledTime;
    m_stay = 0;
    m_turn = 0;
  }
  if (!m_playing) return;
  const int phrases = phrasesInMelody * melodiesIn(AudioSourceType::Music_Gameplay);
  const double phrase = secondsOf(m_playing->clip) / phrases;
  const int next = phrase > 0 ? int((m_playing->time() + pieceEnds) / phrase) % phrases : 0;
  const bool isPhraseOver = std::exchange(m_phrase, next) != next;
  m_melodyEnds = isPhraseOver && next % (phrases / melodiesIn(m_track.type)) == 0;
  if (m_playing != m_street) return;
  m_stay += clock().unscaledDelta;
  m_streetPlayed += clock().unscaledDelta;
  constexpr double longStay = 50;  // seconds
  const bool isPieceOver = isPhraseOver && next == 0;
  if (!isPieceOver || m_stay < longStay || m_streetPlayed < shortestPiece) return;
  m_stay = 0;
  ++m_turn;
}

void AudioSystem::PlayAmbient(AudioSourceType ambient, float minDelay, float maxDelay) {
  const double next = clock().unscaledTime + m_chance.between(minDelay, maxDelay);
  m_ambient.try_emplace(ambient, Ambient{minDelay, maxDelay, next});
}

void AudioSystem::StopAllAmbient() {
  for (auto& [sound, ambient] : m_ambient) stopAudioSources(sound);
  m_ambient.clear();
}

void AudioSystem::playDueAmbientSounds() {
  const double now = clock().unscaledTime;
  for (auto& [sound, ambient] : m_ambient) {
    const bool sounds = numberOfSfxAudioSourcePlaying(sound) > 0;
    if (std::exchange(ambient.sounds, sounds) && !sounds)
      ambient.next = now + m_chance.between(ambient.minDelay, ambient.maxDelay);
    if (!sounds && ambient.next <= now) playSfx(sound);
  }
}

// Returns by how many decibels a sound of this priority must be softer now, so that more important sounds are
// heard.
float AudioSystem::duckingAt(int priority) const {
  float ducking = 0;
  for (auto& source : m_activePoolableAudioSources) {
    if (!source || !source->rules || source->rules->priority >= priority) continue;
    const AudioSource& speaker = *source->AudioSource;
    const bool isNearlyOver = speaker.time() > source->recording->seconds * 2 / 3;
    if (speaker.isPlaying() && !isNearlyOver) ducking = std::max(ducking, source->rules->ducks);
  }
  return ducking;
}

// The same for sounds other than music. Only the noise of the fight gets softer: blows, houses, defenders.
float AudioSystem::noiseDuckingAt(int priority) const {
  constexpr float most = 10;
  return priority < noise ? 0 : std::min(most, duckingAt(priority));
}

// Whether a sound of this priority need not begin: it belongs to the least important noise, such as steps,
// swings and shots, and would only blur a more important sound that plays now.
bool AudioSystem::isCovered(int priority) const {
  constexpr int leastImportant = 110;
  constexpr float covers = 4;  // decibels of ducking
  return priority >= leastImportant && duckingAt(leastImportant) >= covers;
}

// Makes the music and the noise of the fight softer while important sounds play, and then louder again.
void AudioSystem::updateDucking() {
  const double frame = clock().unscaledDelta;
  const bool hasAmbient = std::ranges::any_of(m_activePoolableAudioSources, [](auto& source) {
    return source && source->AudioSource->isPlaying() &&
           App::ConfigAudio::AudioCategory(source->AudioSourceType) == data::AudioCategoryType::Ambience;
  });
  float& music = mixer().musicDucking;
  constexpr float jingle = 12;  // decibels of ducking
  constexpr float most = 4;     // the same, except for jingles: the melody must be heard all the time
  constexpr float least = 5;    // the same: the music would pump if it stepped back for each small sound
  float wanted = duckingAt(noise);
  if (wanted < least) wanted = 0;
  constexpr float swells = 2;  // decibels by which the music of a boss fight gets louder at its height
  if (wanted < jingle) wanted = std::min(wanted, most);
  if (isClimax && m_track.type == AudioSourceType::Music_Boss) wanted -= swells;
  if (hasAmbient) wanted = std::max(wanted, AMBIENT_MUSIC_DUCKING_LEVEL);
  music = nextDucking(music, wanted, frame, 1);
  for (auto& source : m_activePoolableAudioSources) {
    if (!source || !source->rules || source->AudioSource->loop) continue;
    const float before = source->ducking;
    source->ducking = nextDucking(before, noiseDuckingAt(source->rules->priority), frame, 0.4f);
    source->AudioSource->volume *= std::pow(10.f, (before - source->ducking) / 20);
  }
}
}  // namespace PlayerView
