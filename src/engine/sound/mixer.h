#pragma once
#include <array>
#include <string_view>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/scene/clock.h"

// Groups of sounds. All sounds of a group get louder and softer together, and Master changes all groups.
ENUM(MixerGroup, Master, MusicMaster, SFXGameplay, SFXUI)

// The volume of each group of sounds in one situation, such as a fight or a menu, in decibels.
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

  // Returns the level that the player has set for a group, in decibels, without that of the MixerSnapshot.
  float level(MixerGroup group) const { return m_levels[index(group)]; }
  void setLevel(MixerGroup group, float decibels) { m_levels[index(group)] = decibels; }

  // Decibels by which the music is softer at the moment, so that something else can be heard.
  float musicDucking = 0;

  // Brings the volumes to the levels of this MixerSnapshot within `seconds`; almost at once while the game is
  // paused.
  void blendTo(std::string_view snapshot, double seconds);

  float gain(MixerGroup) const;  // the factor for the volume of all sounds in this group
  void continueBlend();          // carries out a step of what blendTo() has begun; call it once a frame

 private:
  using Levels = std::array<float, 4>;
  static size_t index(MixerGroup group) { return static_cast<size_t>(group); }

  const Clock& m_clock;
  Levels m_levels{}, m_blended{}, m_target{};
  double m_left = 0;  // seconds until the change to the levels in m_target ends
};
