#pragma once
#include <gtest/gtest.h>

#include "engine/formats/json_records.h"
#include "engine/scene/vector.h"

// Makes failed tests print the game's own types as text, not as bytes.
//
// Include this file only through tests.h: the linker keeps one printer for each type, so all tests must have
// the same.
namespace testing::internal {
template <class T>
  requires std::is_enum_v<T> && requires(T value) { namesOf(value); }
class UniversalPrinter<T> {
 public:
  static void Print(T value, std::ostream* out) { *out << nameOf(value); }
};
template <>
class UniversalPrinter<Json> {
 public:
  static void Print(const Json& value, std::ostream* out) { *out << value.text(); }
};
template <>
class UniversalPrinter<Rect> {
 public:
  static void Print(const Rect& r, std::ostream* out) {
    *out << r.x << ", " << r.y << ", " << r.width << " x " << r.height;
  }
};
template <class T>
  requires HasTextForm<T>
class UniversalPrinter<T> {
 public:
  static void Print(const T& value, std::ostream* out) { *out << value.print(); }
};
template <class T>
  requires(HasFields<T> || HasOuterFields<T>) && (!HasTextForm<T>)
class UniversalPrinter<T> {
 public:
  static void Print(const T& value, std::ostream* out) { *out << toJson(value).text(); }
};
}  // namespace testing::internal
