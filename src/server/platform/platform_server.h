#pragma once
#include "engine/system/http.h"
#include "server/accounts.h"
#include "server/faults.h"

namespace server {
// Answers a request to the backend platform, such as a login.
HttpResponse answerPlatform(ServerContext&, const HttpRequest&, std::string_view path, Faults::Kind);

std::vector<std::string_view> platformRequestPaths();

// Returns the account whose valid session or secret the request contains.
std::optional<Account> accountOfPlatformRequest(ServerContext&, const HttpRequest&);
}  // namespace server
