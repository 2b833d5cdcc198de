#pragma once
#include <optional>
#include <string>
#include <string_view>

// Where a request to an address goes, read by what sends it: who asks first whether he may go there must not
// read it otherwise. In small letters.
struct Address {
  std::string scheme, host, port;  // no port if it is the usual one
};
std::optional<Address> parseUrl(std::string_view address);  // none if it is no address

// Addresses are put together from plain texts. What cannot stand in one is escaped.
std::string escaped(std::string_view address);
