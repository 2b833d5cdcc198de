#pragma once
#include <optional>
#include <string_view>

// Returns what the first * in a pattern such as "Skill_*_Buildup" stands for in `name`; none if `name` does
// not fit.
std::optional<std::string_view> matchPattern(std::string_view name, std::string_view pattern);
