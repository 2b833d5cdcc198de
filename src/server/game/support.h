#pragma once
#include "engine/system/http.h"
#include "server/world.h"

namespace server {
// Logs a warning if the file operator.key exists but cannot be used.
void warnAboutOperatorKey(const ServerContext&);
bool isForSupport(std::string_view path);
// Answers requests of the support staff. The owner of the server writes a credential of his own into the file
// operator.key beside the database, and gives it to them. Without that file, or if others could read or guess
// the credential, all these requests are refused.
HttpResponse answerSupport(ServerContext&, const HttpRequest&, std::string_view path);
}  // namespace server
