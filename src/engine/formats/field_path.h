#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

// Where in a record a reader is. Each step stands on the stack; the text is put together only for an error:
// "Episode.DungeonIds[2]: a text is needed".
struct FieldPath {
  const FieldPath* outer = nullptr;
  std::string_view name;
  size_t index = 0;  // of an item, which has no name

  std::string text() const {
    if (!outer) return std::string(name);
    return outer->text() + (name.empty() ? "[" + std::to_string(index) + "]" : "." + std::string(name));
  }
  [[noreturn]] void fail(std::string_view what) const {
    throw std::runtime_error(text() + ": " + std::string(what));
  }
};
