#pragma once
#include "engine/formats/json.h"

namespace Service {
// A statistics event. Keep the names of events and attributes: the statistics services know them.
struct AnalyticEvent {
  std::string Name;
  bool IncludeCommonSegmentation = true;  // whether Send() adds attributes about session and player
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
namespace events {
constexpr auto SESSION_START = "Session Start", LEVEL_END = "Level End", PRESTIGE = "Prestige",
               IVI_COMPLETED = "IVICompleted", PLAYER_LEVEL_UP = "Player Level Up", FUNNEL_NUF = "funnel.nuf",
               FUNNEL_BOOT = "funnel.boot";
}
}  // namespace Service
