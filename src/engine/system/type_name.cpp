#include "engine/system/type_name.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <string_view>

std::string typeName(const std::type_info& type) {
  int status = 0;
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
  std::string text = name ? name.get() : type.name();
  constexpr std::string_view unnamed = "(anonymous namespace)::";
  for (size_t at; (at = text.find(unnamed)) != text.npos;) text.erase(at, unnamed.size());
  return text;
}
