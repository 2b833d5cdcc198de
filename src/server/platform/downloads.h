#pragma once
#include "engine/formats/json.h"
#include "engine/system/http.h"
#include "server/world.h"

// Tables and texts that replace the game's own without a new version. They are archives in the folder
// downloads/ beside the server's memory: "balancing_data-1.0.2.json" and "localisation.json".
namespace server {
// Of the remote configuration. From now on the server plays by the tables that it offers.
Json::List resourceList(World&);
HttpResponse download(const World&, std::string_view path);
inline constexpr std::string_view downloadPath = "/downloads/";
}  // namespace server
