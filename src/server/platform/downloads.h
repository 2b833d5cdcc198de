#pragma once
#include "engine/formats/json.h"
#include "engine/system/http.h"
#include "server/world.h"

namespace server {
// Reads the files that games can download, if their folder has changed. The server uses their content, too.
void reloadDownloads(ServerContext&);
// Returns the entries of the remote configuration: two for files to download, one with the catalogue of
// products.
Json::List resourceList(ServerContext&);
HttpResponse download(const ServerContext&, std::string_view path);
inline constexpr std::string_view downloadPath = "/downloads/";
}  // namespace server
