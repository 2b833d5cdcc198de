#pragma once
#include <string>
#include <string_view>
#include <vector>

// Returns "; did you mean 'fit'?" with the known name most similar to `wrong`.
std::string didYouMean(std::string_view wrong, const std::vector<std::string_view>& known);
