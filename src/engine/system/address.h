#pragma once
#include <optional>
#include <string>
#include <string_view>

// The parts of a URL that name the server, in small letters.
struct Address {
  std::string scheme, host, port;  // `port` is empty if it is the usual one of the scheme
};
// Use this to check whether a URL is allowed: it parses the URL as HttpCall does.
std::optional<Address> parseUrl(std::string_view address);

// Returns the URL with blanks, control characters and everything beyond ASCII escaped.
std::string escapeUrl(std::string_view address);
