#pragma once
#include <array>
#include <string_view>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/scene/clock.h"

// Groups of sounds, each with its own volume; `Master` changes all of them.
ENUM(MixerGroup, Master, MusicMaster, SFXGameplay, SFXUI)

// Levels of all groups in decibels, for moments such as a fight or a menu.
struct MixerSnapshot {
  FreeText name;
  float Master = 0, MusicMaster = 0, SFXGameplay = 0, SFXUI = 0;
  FIELDS(name, Master, MusicMaster, SFXGameplay, SFXUI)
};

class Mixer {
 public:
  static constexpr float silence = -80;  // in decibels; at this level nothing can be heard

  explicit Mixer(const Clock& clock) : m_clock(clock) {}
  std::vector<MixerSnapshot> snapshots;

  // Returns the level that the player has set for this group, in decibels.
  float level(MixerGroup group) const { return m_levels[index(group)]; }
  void setLevel(MixerGroup group, float decibels) { m_levels[index(group)] = decibels; }

  float musicDucking = 0;  // decibels by which the music is softer at the moment

  // Changes to the levels of this MixerSnapshot within `seconds`.
  void blendTo(std::string_view snapshot, double seconds);

  float gain(MixerGroup) const;  // the factor for the volume of all sounds in this group
  void advance();                // continues the change that blendTo() has begun; call it once a frame

 private:
  using Levels = std::array<float, 4>;
  static size_t index(MixerGroup group) { return static_cast<size_t>(group); }

  const Clock& m_clock;
  Levels m_levels{}, m_blended{}, m_target{};
  double m_left = 0;  // seconds until the change to the levels in m_target ends
};
