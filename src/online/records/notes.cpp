#include "online/records/notes.h"

#include <stdexcept>

namespace online {
Json parseStatistics(const std::string& text) {
  try {
    Json notes = readJson(text);
    if (notes.as<Json::Object>()) return notes;
  } catch (const std::runtime_error&) {
  }
  return Json::Object();
}

void setLastChangeId(RemotePlayerData& profile, std::string_view kind, std::string_view id) {
  auto& text = profile.User.LifetimeStats.JsonDump;
  Json notes = parseStatistics(text);
  std::erase_if(*notes.as<Json::Object>(), [](auto& member) { return member.first == transactionKey; });
  notes[kind] = id;
  text = notes.text();
}

std::string lastChangeIdOf(const RemotePlayerData& profile, std::string_view kind) {
  return parseStatistics(profile.User.LifetimeStats.JsonDump).get<std::string>(kind).value_or("");
}
}  // namespace online
