#pragma once
#include <exception>
#include <string>

// Returns the message of the exception that a function throws, or "no error" if it throws none.
std::string errorOf(auto&& function) {
  try {
    function();
  } catch (const std::exception& e) {
    return e.what();
  }
  return "no error";
}
