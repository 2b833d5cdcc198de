#pragma once
#include <array>
#include <string_view>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/scene/clock.h"

// Sources of one group are made louder and softer together, and all by Master.
ENUM(MixerGroup, Master, MusicMaster, SFXGameplay, SFXUI)

// How loud the groups are against each other in one kind of moment, in decibels.
struct MixerSnapshot {
  FreeText name;
  float Master = 0, MusicMaster = 0, SFXGameplay = 0, SFXUI = 0;
  FIELDS(name, Master, MusicMaster, SFXGameplay, SFXUI)
};

class Mixer {
 public:
  static constexpr float silence = -80;  // decibels

  explicit Mixer(const Clock& clock) : m_clock(clock) {}
  std::vector<MixerSnapshot> snapshots;

  // What the player has set, in decibels. It comes on top of whatever snapshot there is.
  float level(MixerGroup group) const { return m_levels[index(group)]; }
  void setLevel(MixerGroup group, float decibels) { m_levels[index(group)] = decibels; }

  float musicDucking = 0;  // decibels, for something that is to be heard over it

  // Slow motion shortens a blend, and under a pause it is immediate. An unknown snapshot changes nothing.
  void blendTo(std::string_view snapshot, double seconds);

  float gain(MixerGroup) const;  // a factor
  void advance();                // by one frame of real time

 private:
  using Levels = std::array<float, 4>;
  static size_t index(MixerGroup group) { return static_cast<size_t>(group); }

  const Clock& m_clock;
  Levels m_levels{}, m_blended{}, m_target{};
  double m_left = 0;  // seconds until the target is reached
};
