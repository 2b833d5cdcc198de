#pragma once
#include "engine/system/http.h"
#include "server/faults.h"
#include "server/world.h"

namespace server {
// The game server: everything below /zqt/.
HttpResponse answerGame(World&, const HttpRequest&, std::string_view path, Faults::Kind);
std::vector<std::string_view> gamePaths();

// Throws if the game in this program can ask what nobody answers.
void requireAnswers();
}  // namespace server
