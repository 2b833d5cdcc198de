#pragma once
#include "engine/system/http.h"
#include "server/accounts.h"
#include "server/faults.h"

namespace server {
// Answers requests to the backend platform, such as those for accounts, time, remote configuration and
// messages.
HttpResponse answerPlatform(ServerContext&, const HttpRequest&, std::string_view path, Faults::Kind);

std::vector<std::string_view> platformRequestPaths();

// Returns the account that has sent the request; none if that account is unknown.
std::optional<Account> accountOfPlatformRequest(ServerContext&, const HttpRequest&);
}  // namespace server
