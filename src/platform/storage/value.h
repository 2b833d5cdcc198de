#pragma once
#include <cmath>
#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>

namespace platform {
// Kept as they are written: nothing computes with them.
struct Decimal {
  uint32_t low = 0, middle = 0, high = 0, flags = 0;
  friend bool operator==(const Decimal&, const Decimal&) = default;
};
struct DateTime {
  uint64_t ticksAndKind = 0;
  friend bool operator==(const DateTime&, const DateTime&) = default;
};

template <class... Kinds>
struct KindsOfValue {
  using Data = std::variant<Kinds...>;
  template <class T>
  static constexpr bool have = (std::is_same_v<T, Kinds> || ...);
};

// What the key-value store keeps below a key: a number, a truth or a text that remembers its kind. A whole 5
// of 32 bits is another value than one of 64.
//   storage.SetValue("param:sc", 3);
//   storage.GetValue("param:sc").to<int>();
class Value {
 public:
  using Kinds = KindsOfValue<std::monostate, bool, char16_t, int8_t, uint8_t, int16_t, uint16_t, int32_t,
                             uint32_t, int64_t, uint64_t, float, double, Decimal, DateTime, std::string>;
  using Data = Kinds::Data;

  Value() = default;
  template <class T>
    requires Kinds::have<T>
  Value(T data) : m_data(std::in_place_type<T>, std::move(data)) {}
  Value(long long number) : m_data(int64_t{number}) {}
  Value(std::string_view text) : m_data(std::string(text)) {}
  Value(const char* text) : m_data(std::string(text)) {}

  const Data& data() const { return m_data; }
  bool empty() const { return m_data.index() == 0; }

  // What it holds, if that is this kind.
  template <class T>
  const T* as() const {
    return std::get_if<T>(&m_data);
  }
  // Converted: numbers by value, with fractions to the nearest whole number and halves to the even one, texts
  // as files write them in every language. Nothing becomes 0, false or an empty text. What does not fit
  // throws.
  template <class T>
  T to() const;

  friend bool operator==(const Value&, const Value&) = default;

 private:
  [[noreturn]] void failConversion(std::string_view to) const;
  Data m_data;
};

template <>
std::string Value::to<std::string>() const;
template <>
bool Value::to<bool>() const;
extern template int32_t Value::to<int32_t>() const;
extern template int64_t Value::to<int64_t>() const;
extern template float Value::to<float>() const;
extern template double Value::to<double>() const;
}  // namespace platform
