#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

// The path to a field that is being read, for errors such as "Episode.DungeonIds[2]: a text is needed".
struct FieldPath {
  const FieldPath* outer = nullptr;
  std::string_view name;
  size_t index = 0;  // position of an item in its list; items have no `name`

  // Call this only for an error: records are read faster if no texts are made.
  std::string text() const {
    if (!outer) return std::string(name);
    return outer->text() + (name.empty() ? "[" + std::to_string(index) + "]" : "." + std::string(name));
  }
  [[noreturn]] void fail(std::string_view what) const {
    throw std::runtime_error(text() + ": " + std::string(what));
  }
};
