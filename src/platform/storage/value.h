#pragma once
#include <concepts>
#include <variant>

#include "platform/storage/decimal.h"

namespace platform {
template <class... Kinds>
struct KindsOfValue {
  using Data = std::variant<Kinds...>;
  template <class T>
  static constexpr bool have = (std::is_same_v<T, Kinds> || ...);
};

// A value in the key-value store. Values of different types are never equal: int32_t 5 is not int64_t 5.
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

  // Returns the value if it has exactly this type, otherwise null.
  template <class T>
  const T* as() const {
    return std::get_if<T>(&m_data);
  }
  // Returns the value, converted to type T; throws if that is impossible. An empty value becomes 0, false or
  // an empty text.
  template <class T>
    requires Kinds::have<T>
  T to() const {
    return *convertedTo(T{}).template as<T>();
  }

  friend bool operator==(const Value&, const Value&) = default;

 private:
  Value convertedTo(const Value& example) const;
  Data m_data;
};
}  // namespace platform
