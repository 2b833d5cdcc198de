#pragma once
#include <algorithm>
#include <array>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <variant>

namespace Tutorial {
// Returns the name that content uses for a type: "GachaCount" for GachaCountCondition.
std::string kindName(const std::type_info&);
[[noreturn]] void throwUnknownKind(std::string_view wrong, std::span<const std::string> known);

// The kind of a lesson's step or condition, such as `GachaCount`. The variant `Values` has one struct for
// each kind.
template <class Values>
struct Kind;
template <class... Kinds>
struct Kind<std::variant<Kinds...>> {
  // The position of the kind's struct among the template arguments `Kinds`, counted from 0.
  size_t index = 0;

  bool parse(std::string_view name) {
    const auto found = std::ranges::find(names(), name);
    if (found == names().end()) throwUnknownKind(name, names());
    index = size_t(found - names().begin());
    return true;
  }
  std::string print() const { return names()[index]; }

  // Replaces `record` by an empty one, unless it already has the type that this Kind names.
  void selectAlternative(std::variant<Kinds...>& record) const {
    static constexpr std::array<void (*)(std::variant<Kinds...>&), sizeof...(Kinds)> make = {
        [](std::variant<Kinds...>& one) { one.template emplace<Kinds>(); }...};
    if (record.index() != index) make[index](record);
  }

 private:
  static const std::array<std::string, sizeof...(Kinds)>& names() {
    static const std::array all = {kindName(typeid(Kinds))...};
    return all;
  }
};
}  // namespace Tutorial
