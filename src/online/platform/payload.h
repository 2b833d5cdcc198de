#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/formats/json.h"
#include "online/transport.h"

namespace backend {
// What can be downloaded for a resource or message, and how to know that it is that.
struct PayloadDescription {
  FreeText GUID, Alias, URL;
  FreeText Hash;  // SHA-256 in hexadecimal digits
  int ID = 0, Version = 0;
  uint32_t CRC = 0;
  FIELDS(GUID, Alias, URL, Hash, ID, Version)

  Json ToDataTree() const;
  friend bool operator==(const PayloadDescription&, const PayloadDescription&) = default;
};
std::optional<PayloadDescription> readPayload(const Json&);  // none if a member is missing

// A download. What has once been downloaded is kept on the device and comes from there.
class Payload {
 public:
  Payload(online::Transport&, const PayloadDescription&);
  void update();

  bool done() const { return m_done; }
  const std::string* data() const { return m_data ? &*m_data : nullptr; }  // none until then, or if it failed

 private:
  void finish(std::optional<std::string> data);

  PayloadDescription m_description;
  online::Exchange m_exchange;
  std::optional<std::string> m_data;
  bool m_done = false;
};

// Of what the device keeps, all but these files go.
void forgetPayloadsBut(const std::vector<PayloadDescription>&);
}  // namespace backend
