#pragma once
#include <cstddef>
#include <vector>

#include "engine/system/random.h"

namespace data {
enum class AudioSourceType : int;
}

namespace PlayerView {
// Interchangeable sounds that are played in turn. Three or more get a new random order after each round.
class AudioGroup {
 public:
  AudioGroup(std::vector<data::AudioSourceType> sounds, Random& chance);

  data::AudioSourceType GetNextAst();
  const std::vector<data::AudioSourceType>& GetAstList() const { return m_astList; }  // nothing uses it yet

 private:
  void shuffle();

  std::vector<data::AudioSourceType> m_astList;
  size_t m_astIndex = 0;  // GetNextAst() returns the sound after this index
  Random& m_chance;
};
}  // namespace PlayerView
