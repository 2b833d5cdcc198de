#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace data {
// Downloaded content: maps a resource, such as "Data/DatabaseObjects/CostDatabase", to its text.
using Archive = std::map<std::string, std::string>;

// Returns the archive as JSON, with the long paths that clients expect: "Assets/Resources/….asset".
std::string writeArchiveAsJson(const Archive&);
Archive readArchive(std::string_view json);  // throws if the text is no archive

// Lets downloaded content replace this resource, for example a table. Always returns true.
bool registerReplaceable(std::string_view resource);
const std::vector<std::string_view>& replaceableResources();
}  // namespace data
