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

double numberIn(const Json& notes, std::string_view name, double otherwise) {
  const Json* found = notes.find(name);
  return found ? found->number().value_or(otherwise) : otherwise;
}

void setLastChangeId(RemotePlayerData& profile, std::string_view kind, std::string_view id) {
  auto& text = profile.User.LifetimeStats.JsonDump;
  Json notes = parseStatistics(text);
  std::erase_if(*notes.as<Json::Object>(), [](auto& member) { return member.first == transactionKey; });
  notes[kind] = id;
  text = notes.text();
}

std::string lastChangeIdOf(const RemotePlayerData& profile, std::string_view kind) {
  const Json notes = parseStatistics(profile.User.LifetimeStats.JsonDump);
  const Json* name = notes.find(kind);
  const auto* text = name ? name->as<std::string>() : nullptr;
  return text ? *text : "";
}
}  // namespace online
