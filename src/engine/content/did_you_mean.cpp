#include "engine/content/did_you_mean.h"

#include <algorithm>
#include <cctype>
#include <numeric>

namespace {
// Returns how many letters to replace, add or remove to turn one word into the other, ignoring upper and
// lower case.
size_t lettersApart(std::string_view a, std::string_view b) {
  std::vector<size_t> row(b.size() + 1);
  std::iota(row.begin(), row.end(), 0);
  for (size_t i = 1; i <= a.size(); ++i) {
    size_t diagonal = std::exchange(row[0], i);
    for (size_t j = 1; j <= b.size(); ++j) {
      const bool differs = std::tolower(uint8_t(a[i - 1])) != std::tolower(uint8_t(b[j - 1]));
      diagonal = std::exchange(row[j], std::min({row[j] + 1, row[j - 1] + 1, diagonal + differs}));
    }
  }
  return row.back();
}
}  // namespace

std::string didYouMean(std::string_view wrong, const std::vector<std::string_view>& known) {
  std::string_view best;
  size_t least = std::min<size_t>(4, wrong.size() / 2 + 1);
  for (const auto name : known) {
    const size_t apart = lettersApart(wrong, name);
    if (apart < least) {
      least = apart;
      best = name;
    }
  }
  return best.empty() ? "" : "; did you mean '" + std::string(best) + "'?";
}
