#include "online/platform/payload.h"

#include <algorithm>

#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "online/platform/request.h"

namespace backend {
namespace {
constexpr int timeout = 120;

bool matchesDescription(const std::string& data, const PayloadDescription& description) {
  return crc32(data) == description.CRC && toHex(rawSha256(data)) == description.Hash;
}

std::filesystem::path folder() { return homeFolder() / "payloads"; }

// Returns the path of the stored file; empty if the hash is invalid: such a hash could name a file in another
// folder.
std::filesystem::path storedPath(const PayloadDescription& description) {
  const bool isHash = description.Hash.size() == 64 &&
                      description.Hash.find_first_not_of("0123456789abcdef") == std::string::npos;
  return isHash ? folder() / std::string(description.Hash) : std::filesystem::path();
}
}  // namespace

Json PayloadDescription::ToDataTree() const {
  return Json::Object{{"guid", GUID},   {"id", ID},   {"url", URL},        {"hash", Hash},
                      {"alias", Alias}, {"crc", CRC}, {"version", Version}};
}

std::optional<PayloadDescription> readPayload(const Json& json) {
  const auto guid = json.get<std::string>("guid"), url = json.get<std::string>("url"),
             hash = json.get<std::string>("hash"), alias = json.get<std::string>("alias");
  const auto id = json.get<int>("id"), version = json.get<int>("version");
  const auto crc = json.get<int64_t>("crc");
  if (!guid || !url || !hash || !alias || !id || !version || !crc) return {};
  return PayloadDescription{*guid, *alias, *url, *hash, *id, *version, static_cast<uint32_t>(*crc)};
}

Payload::Payload(online::Transport& transport, const PayloadDescription& description)
    : m_description(description) {
  const auto file = storedPath(description);
  auto data = file.empty() ? std::nullopt : readFileIfAny(file);
  if (data && matchesDescription(*data, description))
    finish(std::move(data));
  else
    m_exchange = transport.send({.address = description.URL, .timeout = timeout});
}

void Payload::update() {
  if (m_done || !m_exchange.done()) return;
  const HttpResponse& response = m_exchange.response();
  if (!response.error.empty() || response.status != 200) {
    logWarning("The payload " + m_description.URL + " cannot be downloaded: " +
               (response.error.empty() ? "HTTP " + std::to_string(response.status) : response.error));
    return finish({});
  }
  if (!matchesDescription(response.body, m_description)) {
    logError("The payload " + m_description.URL +
             " does not have the hash that the platform has announced, and is ignored");
    return finish({});
  }
  try {
    writeFile(storedPath(m_description), response.body);
  } catch (const std::exception& e) {
    logWarning(e.what());  // the file is not stored, so the game downloads it again after its next start
  }
  finish(response.body);
}

void Payload::finish(std::optional<std::string> data) {
  m_done = true;
  m_data = std::move(data);
}

void deletePayloadsExcept(const std::vector<PayloadDescription>& wanted) {
  std::error_code error;  // ignored: the folder may be missing, and a file that is not deleted does no harm
  for (auto& file : std::filesystem::directory_iterator(folder(), error)) {
    const bool isWanted = std::ranges::any_of(
        wanted, [&](auto& description) { return storedPath(description) == file.path(); });
    if (!isWanted) std::filesystem::remove(file.path(), error);
  }
}
}  // namespace backend
