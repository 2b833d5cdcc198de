#pragma once
#include "engine/formats/json.h"

namespace Service {
// An event for the statistics services. Do not change names of events or attributes: the services know them.
struct AnalyticEvent {
  std::string Name;
  // Whether the event also gets attributes for the session, the account and the player's progress.
  bool IncludeCommonSegmentation = true;
  Json Attributes = Json::Object();

  // Adds an attribute, unless its value is an empty text.
  AnalyticEvent& add(std::string_view name, const Json& value) {
    const auto* text = value.as<std::string>();
    if (!text || !text->empty()) Attributes[name] = value;
    return *this;
  }
  const Json* find(std::string_view name) const { return Attributes.find(name); }
};

// Names of some statistics events. Other names stand where the event is sent.
namespace EventIDs {
constexpr auto SESSION_START = "Session Start", LEVEL_END = "Level End", PRESTIGE = "Prestige",
               IVI_COMPLETED = "IVICompleted", PLAYER_LEVEL_UP = "Player Level Up", FUNNEL_NUF = "funnel.nuf",
               FUNNEL_BOOT = "funnel.boot";
}
}  // namespace Service
