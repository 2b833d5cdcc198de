#pragma once
#include <cstddef>
#include <vector>

#include "engine/system/random.h"

namespace data {
enum class AudioSourceType : int;
}

namespace PlayerView {
// Sounds that stand for one another. Each is played once before any comes again, in another order each time.
class AudioGroup {
 public:
  AudioGroup(std::vector<data::AudioSourceType> sounds, Random& chance);

  data::AudioSourceType GetNextAst();
  const std::vector<data::AudioSourceType>& GetAstList() const { return m_astList; }

 private:
  void shuffle();

  std::vector<data::AudioSourceType> m_astList;
  size_t m_astIndex = 0;  // what was played last
  Random& m_chance;
};
}  // namespace PlayerView
