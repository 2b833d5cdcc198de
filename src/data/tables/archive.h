#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace data {
// Content that is downloaded comes as one JSON object: the texts of files in the content notation, by the
// path that names them for every client, "Assets/Resources/Data/DatabaseObjects/CostDatabase.asset".
using Archive = std::map<std::string, std::string>;  // by resource: "Data/DatabaseObjects/CostDatabase"

std::string writeArchive(const Archive&);
Archive readArchive(std::string_view json);  // throws if it is none

// Archives replace only what says so, once and for all. registerTables() does it for tables.
bool registerReplaceable(std::string_view resource);
const std::vector<std::string_view>& replaceable();
}  // namespace data
