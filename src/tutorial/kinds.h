#pragma once
#include <algorithm>
#include <array>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <variant>

namespace Tutorial {
// "GachaCount" of GachaCountCondition.
std::string kindName(const std::type_info&);
[[noreturn]] void failKind(std::string_view wrong, std::span<const std::string> known);

// Which of several records stands in a line: the name of its type, without what all of them end with. So a
// new kind is a record, its place in the variant, and what it does.
template <class Values>
struct Kind;
template <class... Kinds>
struct Kind<std::variant<Kinds...>> {
  size_t index = 0;

  bool parse(std::string_view name) {
    const auto found = std::ranges::find(names(), name);
    if (found == names().end()) failKind(name, names());
    index = size_t(found - names().begin());
    return true;
  }
  std::string print() const { return names()[index]; }

  // Makes it hold a fresh record of this kind, unless it holds one already.
  void shape(std::variant<Kinds...>& values) const {
    static constexpr std::array<void (*)(std::variant<Kinds...>&), sizeof...(Kinds)> make = {
        [](std::variant<Kinds...>& one) { one.template emplace<Kinds>(); }...};
    if (values.index() != index) make[index](values);
  }

 private:
  static const std::array<std::string, sizeof...(Kinds)>& names() {
    static const std::array all = {kindName(typeid(Kinds))...};
    return all;
  }
};
}  // namespace Tutorial
