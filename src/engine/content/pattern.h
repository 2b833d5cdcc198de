#pragma once
#include <optional>
#include <string_view>

// Returns what the pattern's first * stands for in `name`; none if `name` does not match.
std::optional<std::string_view> matchPattern(std::string_view name, std::string_view pattern);
