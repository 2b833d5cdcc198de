#pragma once
#include <ranges>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Returns "; did you mean 'fit'?" with the known name most similar to `wrong`; empty if none is similar.
std::string didYouMean(std::string_view wrong, const std::vector<std::string_view>& known);
// The same for any range of names, such as std::views::keys(map) or std::views::transform(rows, &Row::name).
template <std::ranges::range Names>
std::string didYouMean(std::string_view wrong, Names&& names) {
  std::vector<std::string_view> known;
  for (auto& name : names) known.push_back(name);
  return didYouMean(wrong, std::as_const(known));
}
