#pragma once
#include "engine/formats/json.h"
#include "engine/system/http.h"
#include "server/world.h"

namespace server {
// Reads the files for download again if their folder has changed. The server uses the tables and texts that
// it sends to the games.
void reloadDownloads(ServerContext&);
Json::List resourceList(ServerContext&);  // for the remote configuration
HttpResponse download(const ServerContext&, std::string_view path);
inline constexpr std::string_view downloadPath = "/downloads/";
}  // namespace server
