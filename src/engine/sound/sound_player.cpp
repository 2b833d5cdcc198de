#include "engine/sound/sound_player.h"

#include <algorithm>
#include <cmath>

#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/scene/scene.h"

namespace {
const bool registeredAtStart = registerTableToCheck<MixerSnapshot>("Sounds/Snapshots");

constexpr float inaudible = 1e-4f;  // sources with a smaller gain are skipped

float gainAtDistance(const AudioSettings& s, float distance) {
  const float d = std::clamp(distance, s.minDistance, s.maxDistance);
  if (s.rollOff == RollOff::Linear)
    return (s.maxDistance - d) / std::max(1e-3f, s.maxDistance - s.minDistance);
  return d > 0 ? s.minDistance / d : 1;
}
}  // namespace

SoundPlayer& soundPlayerOf(Scene& scene) {
  if (auto sound = scene.root().findHere<SoundPlayer>()) return *sound;
  return scene.root().add<SoundPlayer>(scene.clock);
}

SoundPlayer::SoundPlayer(const Clock& clock) : mixer(clock) {
  if (resources().has("Sounds/Snapshots"))
    mixer.snapshots = resources().table<MixerSnapshot>("Sounds/Snapshots");
}

void SoundPlayer::update() {
  mixer.continueBlend();
  for (AudioSource* source : m_sources) source->advance(clock().unscaledDelta);
}

Heard SoundPlayer::stateForSpeakers(const AudioSource& source) const {
  Heard heard{.start = source.m_start,
              .clip = findClip(source.clip),
              .time = source.m_time,
              .loop = source.loop,
              .pitch = source.pitch,
              .gain = source.mute ? 0 : std::clamp(source.volume, 0.0f, 1.0f) * mixer.gain(source.group),
              .direction = {source.pan, 0, std::sqrt(std::max(0.0f, 1 - source.pan * source.pan))},
              .priority = source.priority};
  if (!listener || source.spatialBlend <= 0) return heard;
  const Vector3 seen = listener->object().world().toLocal(source.object().position());
  heard.gain *= std::lerp(1.0f, gainAtDistance(source, length(seen)), source.spatialBlend);
  // A phone shows only a narrow part of the world. Its edges must be heard from the sides, so widen the
  // angle.
  constexpr float wider = 2.5f;
  // Negate x: it points to the left in `seen`, but to the right in `direction`.
  const Vector3 from = normalised(Vector3{-wider * seen.x, seen.y, seen.z});
  heard.direction = lerp(heard.direction, from, source.spatialBlend);
  return heard;
}

void SoundPlayer::present() {
  if (!speakers) return;
  std::vector<Heard> all;
  for (const AudioSource* source : m_sources) {
    if (!source->isPlaying() || source->m_delay > 0 || source->clip.empty()) continue;
    if (const Heard one = stateForSpeakers(*source); one.clip && one.gain > inaudible) all.push_back(one);
  }
  if (all.size() > maxVoices) {
    std::ranges::stable_sort(all, [](const Heard& a, const Heard& b) {
      return a.priority != b.priority ? a.priority < b.priority : a.gain > b.gain;
    });
    all.resize(maxVoices);
  }
  speakers->play(all);
}
