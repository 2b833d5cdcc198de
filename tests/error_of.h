#pragma once
#include <exception>
#include <string>

// What a function throws: EXPECT_EQ(errorOf([] { readJson("{"); }), "…")
std::string errorOf(auto&& function) {
  try {
    function();
  } catch (const std::exception& e) {
    return e.what();
  }
  return "no error";
}
