#include "tutorial/tutorial_data.h"

#include <set>
#include <stdexcept>

#include "engine/content/check.h"
#include "tutorial/tutorial_logic.h"

namespace Tutorial {
namespace {
[[maybe_unused]] const bool known = describeRecord<TutorialDataFile>(TutorialDataFile::resource);

// Which rules of the game ask for by their names.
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
                                         "Claim Chest",
                                         "Unlock Everything"};
}  // namespace

void TutorialData::checkContent() const {
  const auto fail = [this](const std::string& what) {
    throw std::runtime_error('"' + m_cachedName + "\" " + what);
  };
  const auto isPlace = [](auto& condition) {
    return condition.template as<DistrictStartedCondition>() != nullptr;
  };
  for (auto& action : m_actions) {
    if (action.as<WaitForEnemyPercentageKilledAction>() && std::ranges::none_of(m_skipConditions, isPlace))
      fail(
          "waits for the defenders of its district, but no m_skipConditions say DistrictStarted and the next "
          "one");
    if (action.as<ForceInputTargetAction>() && m_isContextual)
      fail("points at something beside another lesson that may do so, too");
    const auto* line = action.as<ShowDialogAction>();
    if (line && line->progress == PlayerView::ProgressType::ForcedAction && !line->leaveOpen)
      fail("says " + line->what + " without leaveOpen=yes: the bubble would close while it opens");
  }
}

void TutorialDataFile::checkContent() const {
  std::set<std::string_view> before;
  for (auto& lesson : m_allTutorials) {
    if (!before.insert(lesson.m_cachedName).second)
      throw std::runtime_error("there are two lessons \"" + lesson.m_cachedName + '"');
  }
  for (const std::string_view id : askedFor) {
    if (!before.contains(id))
      throw std::runtime_error("the game's rules ask for a lesson \"" + std::string(id) + '"');
  }
}
}  // namespace Tutorial
