// Commands for scripts about lessons, and one that kills the program.
#include <stdexcept>

#include "data/config/app.h"
#include "data/enums/feature_type.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "player/binder.h"
#include "player/profile/feature_locker.h"
#include "player/profile/player.h"
#include "tutorial/tutorial_manager.h"

namespace DebugView {
using Tutorial::tutorials, Tutorial::TutorialStates;

namespace {
Routine<> switchLessons(Ref<Script>, ScriptLine line) {
  if (line.word(1, "'on'") != "on") throw std::runtime_error("write: lessons on");
  App::ConfigApp::CHEAT_SKIP_TUTORIALS = false;
  co_return;
}

Routine<> killProgramAfter(std::string event, double seconds) {
  const int before = timesTraced(event);
  co_await until([event, before] { return timesTraced(event) > before; });
  co_await unscaledSeconds(seconds);
  killProgram();
}
// The command "dies after TutorialEnded 2" kills the program 2 s after this event; "dies" does so at once.
Routine<> killNowOrLater(Ref<Script> script, ScriptLine line) {
  if (line.words.size() == 1) killProgram();
  if (line.word(1, "'after'") != "after") throw std::runtime_error("write: dies after EVENT SECONDS");
  script->start(killProgramAfter(line.word(2, "an event"), line.numberAt(3, "seconds")));
  co_return;
}

// The command `during "Squad Stats" 5 0.5 key back` runs "key back" 0.5 s after step 5 of this lesson begins.
Routine<> playLineDuringLesson(Ref<Script> script, std::string lesson, int step, double seconds,
                               ScriptLine line) {
  co_await until([lesson, step, isTaught = false]() mutable {
    const auto logic = tutorials() ? tutorials()->find(lesson) : nullptr;
    if (!logic) return false;
    const int now = logic->CurrentActionIndex() + 1;
    isTaught |= now > 0;
    return now >= step || (isTaught && logic->CurrentState >= TutorialStates::UnsavedComplete);
  });
  co_await unscaledSeconds(seconds);
  trace("Accident", {{"id", lesson}, {"step", step}, {"what", line.words[0]}});
  co_await script->playLineOrQuit(std::move(line));
}
Routine<> scheduleLineDuringLesson(Ref<Script> script, ScriptLine line) {
  const std::string lesson = line.word(1, "a lesson");
  co_await until([] { return bool(tutorials()); });
  if (!tutorials()->find(lesson)) throw std::runtime_error("there is no lesson '" + lesson + "'");
  const int step = int(line.numberAt(2, "a step"));
  const double seconds = line.numberAt(3, "seconds");
  line.word(4, "what happens");
  line.words.erase(line.words.begin(), line.words.begin() + 4);
  script->start(playLineDuringLesson(script, lesson, step, seconds, std::move(line)));
}

Routine<> traceLessonsAndFeatures(Ref<Script>, ScriptLine) {
  co_await until([] { return tutorials() && bool(GameLogic::Binder::GameState.Player); });
  std::string open, learnt;
  for (auto& [name, feature] : namesOf(data::FeatureType{})) {
    if (GameLogic::Binder::FeatureLocker->IsFeatureUnlocked(data::FeatureType(feature)))
      open += std::string(name) + ' ';
  }
  for (auto& lesson : GameLogic::player().progress.CompletedTutorials) learnt += lesson + '|';
  trace("Knows", {{"lessons", learnt}, {"open", open}});
}

[[maybe_unused]] const bool registeredAtStart =
    addHarmlessCommands(
        {{"lessons", "on", "must be the first line of a script: without it, all lessons are completed",
          switchLessons}}) &&
    addCommands({{"dies", "[after EVENT SECONDS]",
                  "kills the program, at once or so long after this event is traced next", killNowOrLater},
                 {"during", "LESSON STEP SECONDS LINE",
                  "runs the line so long after this step of the lesson has begun", scheduleLineDuringLesson},
                 {"knows", "", "writes to the trace the completed lessons and the unlocked features",
                  traceLessonsAndFeatures}});
}  // namespace
}  // namespace DebugView
