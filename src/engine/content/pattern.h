#pragma once
#include <optional>
#include <string_view>

// Whether a name fits a pattern such as "Skill_*_Buildup", in which each * stands for anything. If so: what
// the first one stands for, as short as can be.
std::optional<std::string_view> matchPattern(std::string_view name, std::string_view pattern);
