#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/formats/json.h"
#include "online/transport.h"

namespace backend {
// Describes a file that the game can download: its address, version and checksums.
struct PayloadDescription {
  FreeText GUID, Alias, URL;
  FreeText Hash;  // SHA-256 of the file, in lower-case hexadecimal digits
  int ID = 0, Version = 0;
  uint32_t CRC = 0;
  FIELDS(GUID, Alias, URL, Hash, ID, Version)

  Json ToDataTree() const;
  friend bool operator==(const PayloadDescription&, const PayloadDescription&) = default;
};
std::optional<PayloadDescription> readPayload(const Json&);  // none if a member is missing

// Downloads a file, or reads it from the device if it has been downloaded before.
class Payload {
 public:
  Payload(online::Transport&, const PayloadDescription&);
  void update();

  bool done() const { return m_done; }
  // Returns the content of the file; null while the download runs, or if it has failed.
  const std::string* data() const { return m_data ? &*m_data : nullptr; }

 private:
  void finish(std::optional<std::string> data);

  PayloadDescription m_description;
  online::Exchange m_exchange;
  std::optional<std::string> m_data;
  bool m_done = false;
};

// Deletes all downloaded files except these.
void deletePayloadsExcept(const std::vector<PayloadDescription>&);
}  // namespace backend
