#pragma once
#include "engine/formats/json.h"

namespace Service {
// An event for statistics. Do not change its names: the services know them.
struct AnalyticEvent {
  std::string Name;
  bool IncludeCommonSegmentation = true;  // whether to add attributes about the session and the player
  Json Attributes = Json::Object();

  // Adds an attribute, unless its value is an empty text.
  AnalyticEvent& add(std::string_view name, const Json& value) {
    const auto* text = value.as<std::string>();
    if (!text || !text->empty()) Attributes[name] = value;
    return *this;
  }
  const Json* find(std::string_view name) const { return Attributes.find(name); }
};

// Names of events that are used in several places.
namespace events {
constexpr auto SESSION_START = "Session Start", LEVEL_END = "Level End", PRESTIGE = "Prestige",
               IVI_COMPLETED = "IVICompleted", PLAYER_LEVEL_UP = "Player Level Up", FUNNEL_NUF = "funnel.nuf",
               FUNNEL_BOOT = "funnel.boot";
}
}  // namespace Service
