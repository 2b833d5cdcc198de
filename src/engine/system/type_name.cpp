#include "engine/system/type_name.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>
#include <string_view>

std::string readableName(const char* symbol) {
  int status = 0;
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(symbol, nullptr, nullptr, &status), &std::free);
  std::string text = name ? name.get() : symbol;
  constexpr std::string_view unnamed = "(anonymous namespace)::";
  for (size_t at; (at = text.find(unnamed)) != text.npos;) text.erase(at, unnamed.size());
  return text;
}

std::string typeName(const std::type_info& type) { return readableName(type.name()); }
