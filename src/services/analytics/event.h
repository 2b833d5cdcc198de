#pragma once
#include "engine/formats/json.h"

namespace Service {
// Something that has happened, for those who learn how the game is played. Names and attributes are what
// their tables know, so these texts stay as they are.
struct AnalyticEvent {
  std::string Name;
  bool IncludeCommonSegmentation = true;  // also who the player is, and how far he has come
  Json Attributes = Json::Object();

  // An empty text is left out.
  AnalyticEvent& add(std::string_view name, const Json& value) {
    const auto* text = value.as<std::string>();
    if (!text || !text->empty()) Attributes[name] = value;
    return *this;
  }
  const Json* find(std::string_view name) const { return Attributes.find(name); }
};

// A few of them are also read, by whoever hears them.
namespace events {
constexpr auto SESSION_START = "Session Start", LEVEL_END = "Level End", PRESTIGE = "Prestige",
               IVI_COMPLETED = "IVICompleted", PLAYER_LEVEL_UP = "Player Level Up", FUNNEL_NUF = "funnel.nuf",
               FUNNEL_BOOT = "funnel.boot";
}
}  // namespace Service
