#include "view/audio/audio_group.h"

#include <utility>

namespace PlayerView {
AudioGroup::AudioGroup(std::vector<data::AudioSourceType> sounds, Random& chance)
    : m_astList(std::move(sounds)), m_chance(chance) {
  shuffle();
}

data::AudioSourceType AudioGroup::GetNextAst() {
  if (++m_astIndex >= m_astList.size()) {
    shuffle();
    m_astIndex = 0;
  }
  return m_astList[m_astIndex];
}

// Shuffles the sounds if there are at least three. The sound that was first never stays first.
void AudioGroup::shuffle() {
  const size_t count = m_astList.size();
  if (count < 3) return;
  const auto first = m_astList.front();
  for (size_t i = 0; i < count; ++i)
    std::swap(m_astList[i], m_astList[i + size_t(m_chance.whole(0, int(count - i)))]);
  if (m_astList.front() == first) std::swap(m_astList.front(), m_astList.back());
}
}  // namespace PlayerView
