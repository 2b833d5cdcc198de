#include "tutorial/tutorial_data.h"

#include <algorithm>
#include <map>
#include <set>
#include <span>
#include <stdexcept>

#include "data/tables/archive.h"
#include "engine/content/check.h"
#include "engine/content/notation.h"
#include "engine/content/resources.h"
#include "player/profile/player.h"
#include "tutorial/tutorial_logic.h"

namespace Tutorial {
namespace {
[[maybe_unused]] const bool registeredAtStart =
    registerRecordToCheck<TutorialDataFile>(TutorialDataFile::resource) &&
    data::registerReplaceable(TutorialDataFile::resource);

// checkContent() fails if one of these lessons is missing, because the game's code refers to lessons by name.
constexpr std::string_view askedFor[] = {"District 1 Introduction",
                                         "Gacha 1",
                                         "Gacha 2",
                                         "Gacha 3",
                                         "Gacha 4",
                                         "Crafting",
                                         "Enhance Monster 1",
                                         "Enhance Monster 2",
                                         "LVL Up Monster 1",
                                         "LVL Up Monster 2",
                                         "District 31 Start",
                                         "Road",
                                         "Claim Chest",
                                         "First Boss",
                                         "Unlock Everything"};

// Adds the ids of all objects in `lines` at which a lesson can point.
void collectTargets(const Node& lines, std::vector<std::string>& ids) {
  const Node* target = lines.find(Node::Part, "TutorialInputTarget");
  if (target && !target->words().empty())
    ids.push_back(removeQuotesAndEscapes(target->words().front().value));
  for (auto& below : lines.items) collectTargets(below, ids);
}

[[maybe_unused]] const bool knowsTargets = registerNames("input target", [] {
  std::vector<std::string> ids;
  for (auto& resource : resources().textPaths()) collectTargets(*resources().lines(resource), ids);
  // Add the ids that objects get only while the game runs: no text file contains them.
  ids.push_back("BossChest");
  for (size_t i = 1; i <= data::squadSize; ++i) ids.push_back("MonsterSwapTarget" + std::to_string(i));
  return ids;
});

[[noreturn]] void fail(const std::string& what) { throw std::runtime_error(what); }

// Returns the kinds of steps whose effect, such as blocked input, is not undone by a later step.
std::string stepKindsNeverUndone(const std::vector<ATutorialAction>& steps) {
  std::map<std::string, bool> isTaken;
  for (auto& step : steps) {
    std::visit(
        [&](auto& values) {
          if constexpr (requires { values.mustBeUndoneLater(); })
            isTaken[step.kind.print()] = values.mustBeUndoneLater();
        },
        step.values);
    if (const auto* line = step.as<ShowDialogAction>()) isTaken["ShowDialog"] = line->leaveOpen;
    if (step.as<CloseDialogAction>()) isTaken["ShowDialog"] = false;
  }
  std::string kinds;
  for (auto& [kind, taken] : isTaken) {
    if (taken) kinds += (kinds.empty() ? "" : ", ") + kind;
  }
  return kinds;
}

// Whether a step or condition lacks the value that must follow its name.
bool lacksValue(const auto& line) {
  return std::visit(
      [](auto& values) {
        if constexpr (requires { values.what.empty(); })
          return values.what.empty();
        else
          return false;
      },
      line.values);
}

// Returns the id of the object that the step points at, shows or hides; null if there is none.
const FreeText* targetOf(const ATutorialAction& step) {
  if (const auto* forced = step.as<ForceInputTargetAction>()) return &forced->what;
  if (const auto* upgraded = step.as<ForceUpgradeStatAction>()) return &upgraded->what;
  const auto* shown = step.as<ShowTutorialTargetAction>();
  return shown ? &shown->what : nullptr;
}

// Throws if an enabled lesson waits for a disabled one: the enabled lesson would never begin.
void checkPrerequisitesEnabled(const std::vector<TutorialData>& lessons) {
  std::set<std::string_view> off;
  for (auto& lesson : lessons) {
    if (!lesson.m_isEnabled) off.insert(lesson.m_cachedName);
  }
  for (auto& lesson : lessons) {
    for (auto& condition : lesson.m_conditions) {
      const auto* follows = condition.as<TutorialCompletedCondition>();
      if (lesson.m_isEnabled && follows && off.contains(follows->what))
        fail('"' + lesson.m_cachedName + "\" waits for \"" + follows->what + "\", which has m_isEnabled=no");
    }
  }
}

// Checks that the lesson "Unlock Everything" makes up for earlier enabled lessons that the player may have
// missed: it must unlock their features, and complete those without skip conditions.
void checkLessonUnlockEverything(const std::vector<TutorialData>& lessons) {
  const auto last = std::ranges::find(lessons, "Unlock Everything", &TutorialData::m_cachedName);
  const auto does = [last]<class Action>(const Action& wanted) {
    return std::ranges::any_of(last->m_actions, [&](auto& step) {
      const auto* action = step.template as<Action>();
      return action && action->what == wanted.what;
    });
  };
  for (const TutorialData& lesson : std::span(lessons.begin(), last)) {
    const auto need = [&lesson](const std::string& line) {
      fail("\"Unlock Everything\" needs a line '" + line + "': \"" + lesson.m_cachedName +
           "\" can be missed");
    };
    if (!lesson.m_isEnabled) continue;
    for (auto& step : lesson.m_actions) {
      const auto* unlock = step.as<UnlockFeatureAction>();
      if (unlock && !does(*unlock)) need("UnlockFeature " + std::string(nameOf(unlock->what)));
    }
    // A lesson without skip conditions may stay incomplete for ever if the player misses it. The lesson
    // "Unlock Everything" must complete it.
    if (lesson.m_skipConditions.empty() && !does(CompleteTutorialAction{{lesson.m_cachedName}}))
      need("CompleteTutorial \"" + lesson.m_cachedName + '"');
  }
}

void checkStep(const TutorialData& lesson, const ATutorialAction& step) {
  if (lacksValue(step)) fail(step.kind.print() + " needs a value behind it");
  const auto* wait = step.as<WaitForConditionAction>();
  if (wait && wait->condition.size() != 1)
    fail("WaitForCondition needs one condition, not " + std::to_string(wait->condition.size()));
  // Lessons that are disabled may name targets that do not exist yet.
  if (const auto* target = targetOf(step); lesson.m_isEnabled && target)
    checkNamesExist({{"input target", *target}});
  const auto isPlace = [](auto& condition) {
    return bool(condition.template as<DistrictStartedCondition>());
  };
  if (step.as<WaitForEnemyPercentageKilledAction>() && std::ranges::none_of(lesson.m_skipConditions, isPlace))
    fail("m_skipConditions must name the next district: DistrictStarted NUMBER");
  const auto* forced = step.as<ForceInputTargetAction>();
  if (forced && lesson.m_isContextual)
    fail(
        "a lesson with m_isContextual=yes cannot use ForceInputTarget: another lesson may use it at the same "
        "time");
  const auto* line = step.as<ShowDialogAction>();
  if (line && line->progress == PlayerView::ProgressType::ForcedAction && !line->leaveOpen)
    fail("ShowDialog " + line->what + " needs leaveOpen=yes: the bubble would close while it opens");
}
}  // namespace

std::optional<int> TutorialData::district() const {
  for (auto& condition : m_conditions) {
    if (const auto* place = condition.as<DistrictStartedCondition>()) return place->District();
  }
  return {};
}

void TutorialData::checkContent() const {
  if (const std::string kinds = stepKindsNeverUndone(m_actions); !kinds.empty())
    fail("no later step undoes these: " + kinds);
  for (auto& condition : m_conditions) {
    if (lacksValue(condition)) fail(condition.kind.print() + " needs a value behind it");
  }
  for (auto& step : m_actions) checkStep(*this, step);
}

void TutorialDataFile::checkContent() const {
  std::set<std::string_view> before;
  for (auto& lesson : m_allTutorials) {
    if (!before.insert(lesson.m_cachedName).second)
      fail("two lessons have the name \"" + lesson.m_cachedName + '"');
  }
  for (const std::string_view id : askedFor) {
    if (!before.contains(id)) fail("the game's code needs a lesson \"" + std::string(id) + '"');
  }
  checkPrerequisitesEnabled(m_allTutorials);
  checkLessonUnlockEverything(m_allTutorials);
}
}  // namespace Tutorial
