#pragma once
#include <string>
#include <string_view>
#include <vector>

// Returns a text such as "; did you mean 'fit'?", with the known name that is most similar to `wrong`. Empty
// if none is similar.
std::string didYouMean(std::string_view wrong, const std::vector<std::string_view>& known);
