#pragma once
#include "engine/system/http.h"
#include "server/faults.h"
#include "server/world.h"

namespace server {
// The backend platform: accounts, time, remote configuration, messages.
HttpResponse answerPlatform(World&, const HttpRequest&, std::string_view path, Faults::Kind);
}  // namespace server
