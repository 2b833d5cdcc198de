#pragma once
#include <filesystem>
#include <string>
#include <string_view>

#include "engine/fields/fields.h"

namespace online {
// The client signs its requests with this secret, and the server checks them with it. Both fields are Base64.
struct SigningSecret {
  FreeText secret, mask;  // 16 bytes each, in Base64; the key for signatures is computed from both
  FIELDS(secret, mask)

  std::string sign(std::string_view text) const;  // returns the HMAC-SHA1 as 40 lower-case hexadecimal digits
};

// The address and keys of a server. Keep them secret: whoever has the keys can sign requests as a client.
struct ConnectionConfig {
  FreeText address;  // the URL before all paths: "http://127.0.0.1:8610"
  FreeText appKey;   // identifies the app in each request to the backend platform
  // Three secrets: for requests to the backend platform, and for POST and GET requests to the game server.
  SigningSecret platform, post, get;
  FIELDS(address, appKey, platform, post, get)
};

// The environment in which a server runs. The developer tools show it.
ENUM(ServerNetwork, None, Test, Staging, Prod)
// Returns the server's environment if its address contains the name of one, such as "staging"; otherwise
// None.
ServerNetwork serverEnvironmentInAddress(std::string_view address);

// Returns a URL's origin in lower case, such as "http://play.example:8610". Throws if the text is no URL.
std::string originOf(std::string_view address);
std::string_view hostOf(std::string_view origin);  // returns "play.example" for "http://play.example:80"
// Whether a server is still trusted after its address has changed, for example from http to https.
bool isTrustedOriginChange(std::string_view before, std::string_view now);

// Creates random keys for the server at this address.
ConnectionConfig connectionWithNewKeys(std::string address);
// Throws, and names the file, if it is invalid.
ConnectionConfig readConnection(const std::filesystem::path&);
void writeConnection(const ConnectionConfig&, const std::filesystem::path&);

// Returns the address and keys of this installation's own server. Creates connection.json if it is missing.
ConnectionConfig readOrCreateConnectionFile();
}  // namespace online
