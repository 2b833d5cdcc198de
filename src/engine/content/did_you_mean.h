#pragma once
#include <string>
#include <string_view>
#include <vector>

// Returns "; did you mean 'fit'?" with the known name most similar to `wrong`; empty if none is similar.
std::string didYouMean(std::string_view wrong, const std::vector<std::string_view>& known);
