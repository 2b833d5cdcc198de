#include "engine/fields/fields.h"

#include <algorithm>

EnumNames enumNames(std::string_view declaration) {
  EnumNames names;
  int next = 0;
  while (!declaration.empty()) {
    const size_t comma = std::min(declaration.find(','), declaration.size());
    std::string_view one = declaration.substr(0, comma);
    declaration.remove_prefix(std::min(comma + 1, declaration.size()));
    one.remove_prefix(std::min(one.find_first_not_of(" \n"), one.size()));
    if (one.empty()) continue;
    if (const size_t equals = one.find('='); equals != one.npos) {
      const std::string value(one.substr(equals + 1));
      const auto same = std::ranges::find(names, std::string_view(value).substr(value.find_first_not_of(' ')),
                                          [](auto& name) { return name.first; });
      next = same != names.end() ? same->second : std::stoi(value, nullptr, 0);
    }
    names.emplace_back(one.substr(0, one.find_first_of(" =")), next++);
  }
  return names;
}

std::string_view enumName(const EnumNames& names, int value) {
  const auto found = std::ranges::find(names, value, [](auto& name) { return name.second; });
  return found == names.end() ? std::string_view() : found->first;
}

std::optional<int> enumValue(const EnumNames& names, std::string_view wanted) {
  const auto found = std::ranges::find(names, wanted, [](auto& name) { return name.first; });
  return found == names.end() ? std::nullopt : std::optional(found->second);
}
