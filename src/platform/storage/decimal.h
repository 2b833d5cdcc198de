#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace platform {
// A decimal number with up to 28 decimal places, in the format of KeyValueStorage's file. "12.50" stays
// 12.50.
struct Decimal {
  uint32_t low = 0, middle = 0, high = 0;  // all digits as one whole number of 96 bits
  uint32_t flags = 0;                      // bits 16 to 23: number of decimal places; bit 31: negative

  // Reads a number such as "12.50" or "1.5e3". Returns none if the text is no number, or if the number is too
  // large.
  static std::optional<Decimal> read(std::string_view);
  std::string text() const;
  __int128 rounded() const;  // returns the nearest whole number; a half goes to the even one
  friend bool operator==(const Decimal&, const Decimal&) = default;

 private:
  unsigned __int128 digits() const { return (unsigned __int128){high} << 64 | uint64_t{middle} << 32 | low; }
  int decimalPlaces() const { return flags >> 16 & 0xFF; }
  bool negative() const { return flags >> 31; }
};

// A date and time, exact to 100 nanoseconds.
struct DateTime {
  // Steps of 100 nanoseconds since the year 1. The upper two bits say whether it is UTC, local time or
  // unknown.
  uint64_t ticksAndKind = 0;

  // Reads a date in UTC, such as "2026-12-23 18:30". Empty if the text is no date.
  static std::optional<DateTime> read(std::string_view);
  std::string text() const;
  friend bool operator==(const DateTime&, const DateTime&) = default;
};
}  // namespace platform
