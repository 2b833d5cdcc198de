#pragma once
#include "tutorial/actions.h"

namespace Tutorial {
// A lesson of content/Data/NUF.txt: when it begins, when it is left out, and its steps.
struct TutorialData {
  FreeText m_cachedName;         // the lesson's name in code and saved games
  bool m_saveOnComplete = true;  // no: the lesson comes again after the next start of the game
  bool m_isEnabled = true;       // false: the lesson never begins, so no enabled lesson may wait for its end
  // Whether the lesson can begin while another one runs.
  bool m_isContextual = false;
  // Whether a lesson for district 5, for example, can already begin at the end of district 4.
  bool m_canTriggerAtEndOfDistrict = false;
  bool m_oneSkipCondition = false;  // whether one of m_skipConditions is enough to skip the lesson
  TutorialConditions m_conditions, m_skipConditions;
  std::vector<ATutorialAction> m_actions;
  // Returns the district in the lesson's start conditions, counted from 0; none if they name no district.
  std::optional<int> district() const;
  void checkContent() const;
  WORDS(m_cachedName)
  LINES(m_actions)
  FIELDS(m_cachedName, m_saveOnComplete, m_isEnabled, m_isContextual, m_canTriggerAtEndOfDistrict,
         m_oneSkipCondition, m_conditions, m_skipConditions, m_actions)
};

struct TutorialDataFile {
  static constexpr std::string_view resource = "Data/NUF";
  int m_version = 0;
  std::vector<TutorialData> m_allTutorials;  // all lessons; if several can begin, the first of them does
  void checkContent() const;
  LINES(m_allTutorials)
  FIELDS(m_version, m_allTutorials)
};
}  // namespace Tutorial
