#pragma once
#include <optional>
#include <string>
#include <string_view>

// The parts of a URL that name the server, in small letters. Use this to decide whether a request is allowed:
// it reads the URL exactly as the library that sends the request.
struct Address {
  std::string scheme, host, port;  // `port` is empty if it is the usual one of the scheme
};
std::optional<Address> parseUrl(std::string_view address);  // returns none if the text is no URL

// Returns the URL with blanks and other forbidden characters escaped.
std::string escapeUrl(std::string_view address);
