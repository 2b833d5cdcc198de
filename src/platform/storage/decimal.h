#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace platform {
// A number with a fixed point and up to 28 digits, as the journal writes it: "12.50" stays 12.50.
struct Decimal {
  uint32_t low = 0, middle = 0, high = 0;  // all digits as one whole number
  uint32_t flags = 0;                      // digits behind the point in bits 16 to 23, the sign in bit 31

  static std::optional<Decimal> read(std::string_view);  // also "1.5e3"; none if it is no number that fits
  std::string text() const;
  __int128 rounded() const;  // halves to the even number
  friend bool operator==(const Decimal&, const Decimal&) = default;

 private:
  unsigned __int128 digits() const { return (unsigned __int128){high} << 64 | uint64_t{middle} << 32 | low; }
  int behindPoint() const { return flags >> 16 & 0xFF; }
  bool negative() const { return flags >> 31; }
};

// A moment in steps of 100 nanoseconds since the year 1, and whose clock told it.
struct DateTime {
  uint64_t ticksAndKind = 0;  // the kind in the upper two bits: unknown, UTC or the device's

  static std::optional<DateTime> read(std::string_view);  // "2026-12-23 18:30", in UTC; none if it is no date
  std::string text() const;
  friend bool operator==(const DateTime&, const DateTime&) = default;
};
}  // namespace platform
