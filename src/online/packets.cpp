#include "online/packets.h"

#include "engine/formats/utf8.h"

namespace online {
namespace {
constexpr size_t frameSize = 3;  // bytes before the record: one for the type, two for the total length
}

ServerSelectResponseData::ServerStrategy ServerSelectResponseData::ParsedStrategy() const {
  for (const auto& [name, value] : namesOf(ServerStrategy{})) {
    if (equalIgnoringCase(name, Strategy)) return static_cast<ServerStrategy>(value);
  }
  return ServerStrategy::Global;
}

std::string writePacket(uint8_t header, std::string_view record) {
  if (record.size() > maxPacketRecord)
    return writePacket(continuedRecord, record.substr(0, maxPacketRecord)) +
           writePacket(header, record.substr(maxPacketRecord));
  const size_t length = record.size() + frameSize;
  std::string packet{static_cast<char>(header), static_cast<char>(length), static_cast<char>(length >> 8)};
  return packet.append(record);
}

std::vector<RawPacket> readPackets(std::string_view answer) {
  std::vector<RawPacket> packets;
  std::string begun;
  while (answer.size() >= frameSize) {
    const auto byte = [&](size_t at) { return static_cast<uint8_t>(answer[at]); };
    const size_t length = byte(1) | byte(2) << 8;
    if (length < frameSize || length > answer.size())
      throw std::runtime_error("packet " + std::to_string(byte(0)) + " has a wrong length");
    begun += answer.substr(frameSize, length - frameSize);
    if (byte(0) != continuedRecord) packets.push_back({byte(0), std::exchange(begun, {})});
    answer.remove_prefix(length);
  }
  return packets;
}
}  // namespace online
