#include "logic/player/progress.h"

#include "data/config/app.h"

namespace GameLogic {
bool Progress::hasCompletedTutorial(std::string_view id) const {
  return App::ConfigApp::CHEAT_SKIP_TUTORIALS || std::ranges::count(CompletedTutorials, id) > 0;
}
}  // namespace GameLogic
