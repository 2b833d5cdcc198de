#pragma once
#include <optional>
#include <string>
#include <string_view>

// The server to which a request goes, as the library that sends it reads the URL. Use this to decide whether
// a request is allowed: another way to read the URL could find another server. In small letters.
struct Address {
  std::string scheme, host, port;  // `port` is empty if it is the usual one
};
std::optional<Address> parseUrl(std::string_view address);  // none if the text is no URL

// Returns the URL with blanks and other forbidden characters escaped.
std::string escaped(std::string_view address);
