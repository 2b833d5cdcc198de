#pragma once
#include "engine/system/http.h"
#include "server/faults.h"
#include "server/world.h"

namespace server {
// Answers a request to the game server. The paths of these requests begin with /zqt/.
HttpResponse answerGame(ServerContext&, const HttpRequest&, std::string_view path, Faults::Kind);
std::vector<std::string_view> gameRequestPaths();

// Throws if the game has a request that no function of the server answers.
void checkAllRequestsHaveHandlers();
}  // namespace server
