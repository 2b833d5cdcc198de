#pragma once
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

// How a value is written: in lines, for people, or with "\u00eb" in place of what is not ASCII.
struct JsonForm {
  bool indented = false, ascii = false;
};

// A JSON value. Whole numbers and others are kept apart, and an object keeps its members in the order in
// which they were set.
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
  Json(float number);  // 0.1f is 0.1 and not 0.10000000149011612
  Json(std::string text) : m_value(std::move(text)) {}
  Json(std::string_view text) : m_value(std::string(text)) {}
  Json(const char* text) : m_value(std::string(text)) {}
  Json(List list) : m_value(std::move(list)) {}
  Json(Object object) : m_value(std::move(object)) {}

  bool isNull() const { return std::holds_alternative<std::monostate>(m_value); }
  // What it holds, if that is this kind: bool, int64_t, double, std::string, List or Object.
  template <class T>
  const T* as() const {
    return std::get_if<T>(&m_value);
  }
  template <class T>
  T* as() {
    return std::get_if<T>(&m_value);
  }
  std::optional<double> number() const;  // either kind of number
  std::optional<int64_t> wholeNumber()
      const;  // a fraction goes to the nearest, halves to the even one; none if out of range
  std::string_view kind() const;  // "a text", for messages

  const Json* find(std::string_view member) const;  // none if there is no such member, or this is no object
  Json& operator[](std::string_view member);        // made if it is new; null becomes an object
  void add(Json item);                              // null becomes a list

  // Compact, and in UTF-8 as it is, if nothing else is asked for. What JSON has no number for, infinity and
  // its like, becomes null.
  std::string text(JsonForm = {}) const;

  friend bool operator==(const Json&, const Json&) = default;

 private:
  std::variant<std::monostate, bool, int64_t, double, std::string, List, Object> m_value;
};

// Throws an error that begins with "source:line:column: ". Of members with the same name the last one counts.
Json readJson(std::string_view text, std::string_view source = "JSON");
