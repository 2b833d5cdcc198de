#pragma once
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

// How JSON is written.
struct JsonForm {
  bool indented = false;  // on several lines, for people
  bool ascii = false;     // characters that are not ASCII are written as codes, such as "\u00eb" for "ë"
};

// A JSON value. Whole numbers and fractions are different types, so that 1 is not written as 1.0. The members
// of an object stay in the order in which they were added.
//   Json request;
//   request["alias"] = "Mo";
//   request["levels"] = Json::List{1, 2.5};
//   request.text();                          {"alias":"Mo","levels":[1,2.5]}
class Json {
 public:
  using List = std::vector<Json>;
  using Member = std::pair<std::string, Json>;
  using Object = std::vector<Member>;

  Json() = default;
  Json(std::nullptr_t) {}
  Json(std::same_as<bool> auto truth) : m_value(truth) {}
  template <std::integral N>
    requires(!std::same_as<N, bool>)
  Json(N number) {
    if (std::in_range<int64_t>(number))
      m_value = static_cast<int64_t>(number);
    else
      m_value = static_cast<double>(number);
  }
  Json(double number) : m_value(number) {}
  Json(float number);  // 0.1f becomes 0.1, not 0.10000000149011612
  Json(std::string text) : m_value(std::move(text)) {}
  Json(std::string_view text) : m_value(std::string(text)) {}
  Json(const char* text) : m_value(std::string(text)) {}
  Json(List list) : m_value(std::move(list)) {}
  Json(Object object) : m_value(std::move(object)) {}

  bool isNull() const { return std::holds_alternative<std::monostate>(m_value); }
  // Returns the value if it has this type, or null. T is bool, int64_t, double, std::string, List or Object.
  template <class T>
  const T* as() const {
    return std::get_if<T>(&m_value);
  }
  template <class T>
  T* as() {
    return std::get_if<T>(&m_value);
  }
  // Returns any number as a double, also a whole one. Returns none if this is no number.
  std::optional<double> number() const;
  // Returns the nearest whole number; if two are equally near, the even one. None if this is no number, or
  // out of range.
  std::optional<int64_t> nearestWholeNumber() const;
  std::string_view kind() const;  // the value's type in words, such as "a text"; for error messages

  const Json* find(std::string_view member) const;  // null if there is no such member, or this is no object
  // Returns a member as a T: bool, std::string, List, Object or any type of number. None if the member is
  // missing, has another type or is too large for T. Fractions are rounded if T is a type of whole numbers.
  template <class T>
  std::optional<T> get(std::string_view member) const;
  Json& operator[](std::string_view member);  // adds the member if it is missing; turns null into an object
  void add(Json item);                        // adds an item to a list; turns null into a list

  // Returns the value as JSON text. Infinity and NaN become null, because JSON has no numbers for them.
  std::string text(JsonForm = {}) const;

  friend bool operator==(const Json&, const Json&) = default;

 private:
  std::variant<std::monostate, bool, int64_t, double, std::string, List, Object> m_value;
};

template <class T>
std::optional<T> Json::get(std::string_view member) const {
  const Json* found = find(member);
  if (!found) return {};
  if constexpr (std::integral<T> && !std::same_as<T, bool>) {
    const auto number = found->nearestWholeNumber();
    if (number && std::in_range<T>(*number)) return static_cast<T>(*number);
  } else if constexpr (std::floating_point<T>) {
    if (const auto number = found->number()) return static_cast<T>(*number);
  } else {
    if (const T* value = found->as<T>()) return *value;
  }
  return {};
}

// Reads JSON text. Throws errors that begin with "source:line:column: ".
Json readJson(std::string_view text, std::string_view source = "JSON");
