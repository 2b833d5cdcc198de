#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/formats/json.h"

// The parts of a URL that name the server, in lower case.
struct Address {
  std::string scheme, host, port;  // `port` is empty if it is the usual one of the scheme
};
// Returns the server that the URL names, exactly as HttpCall reads it; none if the text is no URL.
std::optional<Address> parseUrl(std::string_view address);

// Returns the URL with blanks, control characters and all characters beyond ASCII escaped.
std::string escapeInvalidUrlCharacters(std::string_view url);
// Returns the arguments as the query of a URL, such as "?a=1&b=x%20y". Empty if there are none.
std::string urlQuery(const Json::Object& arguments);
