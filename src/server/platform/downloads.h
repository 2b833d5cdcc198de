#pragma once
#include "engine/formats/json.h"
#include "engine/system/http.h"
#include "server/world.h"

namespace server {
// The server plays by the tables and texts that it offers. Looks whether there are others by now.
void reloadDownloads(World&);
Json::List resourceList(World&);  // of the remote configuration
HttpResponse download(const World&, std::string_view path);
inline constexpr std::string_view downloadPath = "/downloads/";
}  // namespace server
