#pragma once
#include <string>
#include <string_view>
#include <vector>

// "; did you mean 'fit'?", or nothing if none of the known names comes near.
std::string didYouMean(std::string_view wrong, const std::vector<std::string_view>& known);
