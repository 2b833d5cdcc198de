#include "online/connection_config.h"

#include <algorithm>

#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/json_records.h"
#include "engine/formats/utf8.h"
#include "engine/system/address.h"
#include "engine/system/files.h"
#include "engine/system/log.h"

namespace online {
namespace {
constexpr size_t secretSize = 16;

SigningSecret newSecret() { return {toBase64(randomBytes(secretSize)), toBase64(randomBytes(secretSize))}; }

void checkSecretSize(const SigningSecret& secret, const std::filesystem::path& file) {
  const auto fits = [](const std::string& text) {
    try {
      return fromBase64(text).size() == secretSize;
    } catch (const std::runtime_error&) {  // replaced below by an error that names the file
      return false;
    }
  };
  if (!fits(secret.secret) || !fits(secret.mask))
    throw std::runtime_error(file.string() +
                             ": each `secret` and `mask` must have 16 bytes, written in Base64");
}
}  // namespace

// Returns the text's HMAC-SHA1 in hexadecimal. The key is also hexadecimal text: the bytes of `secret` XOR
// those of `mask`.
std::string SigningSecret::sign(std::string_view text) const {
  std::string bytes = fromBase64(secret);
  const std::string other = fromBase64(mask);
  for (size_t i = 0; i < bytes.size(); ++i) bytes[i] = i < other.size() ? char(bytes[i] ^ other[i]) : char(0);
  return toHex(rawHmacSha1(toHex(bytes), text));
}

ServerNetwork serverEnvironmentInAddress(std::string_view address) {
  const std::string text = lowerCase(address);
  for (const auto& [name, value] : namesOf(ServerNetwork{})) {
    if (value > 0 && text.find(lowerCase(name)) != text.npos) return static_cast<ServerNetwork>(value);
  }
  return ServerNetwork::None;
}

std::string originOf(std::string_view address) {
  const auto read = parseUrl(address);
  if (!read)
    throw std::runtime_error(std::string(address) + " is not a URL such as http://play.example:8610");
  return read->scheme + "://" + read->host + (read->port.empty() ? "" : ":" + read->port);
}

std::string_view hostOf(std::string_view origin) {
  origin.remove_prefix(origin.find("://") + 3);
  return origin.substr(0, origin.starts_with('[') ? origin.find(']') + 1 : origin.find(':'));
}

bool isTrustedOriginChange(std::string_view before, std::string_view now) {
  // Earlier versions stored only the host of a server, without "http://" and port.
  if (before.find("://") == before.npos) return before == hostOf(now);
  // Trust only a change from http to https: a new port may belong to another program, and http is not
  // encrypted.
  return before == now ||
         (before.starts_with("http://") && now.starts_with("https://") && before.substr(7) == now.substr(8));
}

ConnectionConfig connectionWithNewKeys(std::string address) {
  return {std::move(address), toHex(randomBytes(8)), newSecret(), newSecret(), newSecret()};
}

ConnectionConfig readConnection(const std::filesystem::path& file) {
  const auto connection = fromJson<ConnectionConfig>(readJson(readFile(file), file.string()), file.string());
  for (auto* secret : {&connection.platform, &connection.post, &connection.get})
    checkSecretSize(*secret, file);
  if (connection.address.empty() || connection.appKey.empty())
    throw std::runtime_error(file.string() + ": `address` and `appKey` must not be empty");
  // The device stores data under names such as `appKey` + " host". If an `appKey` contained a space, two such
  // names could be equal. Very long names slow down each start.
  if (constexpr size_t longest = 100;
      connection.appKey.find(' ') != std::string::npos || connection.appKey.size() > longest)
    throw std::runtime_error(file.string() + ": `appKey` must have no spaces, and at most 100 letters");
  return connection;
}

void writeConnection(const ConnectionConfig& connection, const std::filesystem::path& file) {
  writeSecretFile(file, toJson(connection).text() + "\n");
}

// Keeps a copy of connection.json, and restores a lost or damaged file from it: without the appKey in this
// file, the player would lose his account.
ConnectionConfig readOrCreateConnectionFile() {
  const auto file = homeFolder() / "connection.json", copy = homeFolder() / "secrets/connection.json";
  const auto kept = readFileIfAny(copy);
  if (!std::filesystem::exists(file) && kept) writeSecretFile(file, *kept);
  if (!std::filesystem::exists(file)) writeConnection(connectionWithNewKeys("http://127.0.0.1:8610"), file);
  ConnectionConfig connection;
  try {
    connection = readConnection(file);
  } catch (const std::exception& damage) {
    if (!kept) throw;
    logError(std::string(damage.what()) + ". Its copy is used instead. The damaged file is now " +
             renameDamaged(file).string());
    writeSecretFile(file, *kept);
    return readConnection(file);
  }
  try {
    const std::string text = readFile(file);
    if (kept != text) writeSecretFile(copy, text);
  } catch (const std::exception& full) {
    logError("connection.json cannot be copied to secrets/: " + std::string(full.what()));
  }
  return connection;
}
}  // namespace online
