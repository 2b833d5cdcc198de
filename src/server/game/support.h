#pragma once
#include "engine/system/http.h"
#include "server/world.h"

namespace server {
// Those who help players. Whoever runs the server writes a credential of his own into the file operator.key
// beside the server's memory, and gives it to them; as long as there is none, or one that others could know,
// nobody can ask for anything.
void checkOperatorKey(const World&);  // warns of one that is not used
bool isForSupport(std::string_view path);
HttpResponse answerSupport(World&, const HttpRequest&, std::string_view path);
}  // namespace server
