#include "../tests/online/full_record.h"
#include "bench.h"
#include "engine/formats/messagepack.h"
#include "online/records/profile.h"

BENCH(Online) {
  // A player's profile with 24 items in each of its lists, such as monsters and missions.
  const auto profile = fullRecord<online::RemotePlayerData>(24);
  const std::string message = toMessagePack(profile);
  const std::string size = std::to_string(message.size()) + " bytes";
  measure("write a full profile of " + size, 80us, [&] { toMessagePack(profile); });
  measure("read it", 100us, [&] { fromMessagePack<online::RemotePlayerData>(message); });
}
