#pragma once
#include <filesystem>
#include <string>
#include <string_view>

#include "engine/fields/fields.h"

namespace online {
// What both sides sign requests with. The bytes stand in Base64.
struct SigningSecret {
  FreeText secret, mask;  // 16 bytes each
  FIELDS(secret, mask)

  std::string sign(std::string_view text) const;  // HMAC-SHA1 as 40 small hexadecimal digits
};

// What a client must know of a server. The server makes it at its first start and writes it to a file, which
// a client elsewhere is given. Whoever has the file can speak for any client, so only its user can read it.
struct Connection {
  FreeText address;                   // what all paths follow: "http://127.0.0.1:8610"
  FreeText appKey;                    // names the app in each request to the platform
  SigningSecret platform, post, get;  // for requests to the platform, and to the game server by method
  FIELDS(address, appKey, platform, post, get)
};

// What a server is for, by its address. The makers' tools tell it.
ENUM(ServerNetwork, None, Test, Staging, Prod)
ServerNetwork networkOf(std::string_view address);

// Who listens at an address, as it is remembered: "http://Play.example:8610/a" is "http://play.example:8610".
std::string placeOf(std::string_view address);
std::string_view hostOf(std::string_view place);  // "play.example"
// Another port of the same machine may be somebody else's, and a road that is no longer encrypted leads
// anywhere. One that is from now on does not.
bool isSameOrigin(std::string_view before, std::string_view now);

Connection newConnection(std::string address);  // with secrets of its own
Connection readConnection(
    const std::filesystem::path&);  // what is no connection throws an error that names the file
void writeConnection(const Connection&, const std::filesystem::path&);

// That of this installation's own server, made when it is first asked for.
Connection localConnection();
}  // namespace online
