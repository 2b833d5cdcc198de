#include "view/audio/street_sounds.h"

#include <algorithm>

#include "data/looks/sounds.h"
#include "data/world/city_scene.h"
#include "engine/scene/scene.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "view/audio/audio_system.h"

namespace PlayerView {
namespace {
// Seconds of the fade between two background sounds, and of the pauses between single sounds such as a bell.
constexpr float fade = 1.5f, shortestPause = 8, longestPause = 25;
}  // namespace

const data::SoundPlace* soundsOfRun() {
  const auto run = GameLogic::activeRun();
  const auto* mood = run ? GameLogic::tableRow<data::MoodDatabase>(run->MoodId) : nullptr;
  if (!mood) return nullptr;
  const std::string& light = mood->m_moodDefinition;  // such as "Moods/evening"
  return data::ambientSoundsOf(light.substr(light.find('/') + 1));
}

void StreetSounds::created() {
  for (Bed& bed : m_beds) {
    for (auto* source : {&bed.source, &bed.last}) {
      *source = object().addChild("Street").add<AudioSource>();
      (*source)->group = MixerGroup::SFXGameplay;
      (*source)->priority = 200;
      (*source)->loop = true;
      (*source)->volume = 0;
    }
  }
}

void StreetSounds::enabled() {
  on(GameLogic::combatEvents().CharacterDealtDamage, &StreetSounds::onDealtDamage);
}

void StreetSounds::update() {
  if (!GameLogic::activeRun()) return;  // between two runs, the sounds of the last street continue
  const data::SoundPlace* place = soundsOfRun();
  const auto& profile = GameLogic::Binder::GameState.Player;
  if (profile && !profile->settings.SoundEnabled) place = nullptr;
  play(m_beds[0], place ? place->place : "");
  play(m_beds[1], place ? place->hour : "");
  if (place) playDueOccasionalSound(*place);
}

void StreetSounds::play(Bed& bed, const std::string& recording) const {
  if (std::string(bed.source->clip) != recording) {
    std::swap(bed.source, bed.last);
    bed.source->stop();
    bed.source->clip = recording;
    bed.source->volume = 0;
    bed.source->play();
  }
  const float step = float(clock().unscaledDelta) / fade;
  bed.source->volume = std::min(1.f, bed.source->volume + step);
  bed.last->volume = std::max(0.f, bed.last->volume - step);
  if (bed.last->volume <= 0) bed.last->stop();
}

void StreetSounds::playDueOccasionalSound(const data::SoundPlace& place) {
  const double now = clock().time;
  constexpr double rest = 1;  // seconds since the last blow: in a fight, nobody would hear the sound
  if (place.sometimes.empty() || now < std::max(m_nextCall, m_lastBlow + rest)) return;
  if (m_nextCall > 0) {
    const std::string& call = place.sometimes[m_call++ % place.sometimes.size()];
    playSound(data::soundNamed("SfxGameplay_Street_" + call));
  }
  m_nextCall = now + m_chance.between(shortestPause, longestPause);
}
}  // namespace PlayerView
