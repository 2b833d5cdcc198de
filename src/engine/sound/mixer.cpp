#include "engine/sound/mixer.h"

#include <algorithm>
#include <cmath>

void Mixer::blendTo(std::string_view snapshot, double seconds) {
  const auto found = std::ranges::find_if(snapshots, [&](auto& s) { return s.name == snapshot; });
  if (found == snapshots.end()) return;
  m_target = {found->Master, found->MusicMaster, found->SFXGameplay, found->SFXUI};
  m_left = seconds * m_clock.scale;
  if (m_left <= 0) m_blended = m_target;
}

void Mixer::continueBlend() {
  if (m_left <= 0) return;
  const float share = static_cast<float>(std::min(1.0, m_clock.unscaledDelta / m_left));
  for (size_t i = 0; i < m_blended.size(); ++i) m_blended[i] += (m_target[i] - m_blended[i]) * share;
  m_left -= m_clock.unscaledDelta;
}

float Mixer::gain(MixerGroup group) const {
  const auto one = [&](MixerGroup g) {
    const float stepsBack = g == MixerGroup::MusicMaster ? musicDucking : 0;
    const float decibels = m_levels[index(g)] + m_blended[index(g)] - stepsBack;
    return decibels <= silence ? 0 : std::pow(10.0f, decibels / 20);
  };
  return group == MixerGroup::Master ? one(group) : one(group) * one(MixerGroup::Master);
}
