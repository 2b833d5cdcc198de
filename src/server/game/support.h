#pragma once
#include "engine/system/http.h"
#include "server/world.h"

namespace server {
// Logs a warning if the file operator.key exists but cannot be used.
void warnIfOperatorKeyUnusable(const ServerContext&);
bool isForSupport(std::string_view path);
// Answers a request of the support staff, which must contain the secret from the file operator.key.
HttpResponse answerSupport(ServerContext&, const HttpRequest&, std::string_view path);
}  // namespace server
