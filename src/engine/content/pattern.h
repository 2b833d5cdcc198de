#pragma once
#include <optional>
#include <string_view>

// Compares a name with a pattern such as "Skill_*_Buildup". Returns the text for which the first * stands;
// none if the name does not fit.
std::optional<std::string_view> matchPattern(std::string_view name, std::string_view pattern);
