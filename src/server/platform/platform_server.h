#pragma once
#include "engine/system/http.h"
#include "server/accounts.h"
#include "server/faults.h"

namespace server {
// The backend platform: accounts, time, remote configuration, messages.
HttpResponse answerPlatform(World&, const HttpRequest&, std::string_view path, Faults::Kind);

std::vector<std::string_view> platformPaths();

// By his secret or session; none if he has neither.
std::optional<Account> accountOfPlatformRequest(World&, const HttpRequest&);
}  // namespace server
