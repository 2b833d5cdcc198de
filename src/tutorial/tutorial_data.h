#pragma once
#include "tutorial/actions.h"

namespace Tutorial {
// A lesson: when it begins, when it is passed over, and its steps. See content/Data/NUF.txt.
struct TutorialData {
  FreeText m_cachedName;                     // by which code and saved games know it
  bool m_saveOnComplete = true;              // no: it comes again with the next start of the game
  bool m_isEnabled = true;                   // no: it never begins, and nobody waits for it
  bool m_isContextual = false;               // beside the others, when its moment comes
  bool m_canTriggerAtEndOfDistrict = false;  // on the way to its district
  bool m_oneSkipCondition = false;           // one is enough to pass it over
  TutorialConditions m_conditions, m_skipConditions;
  std::vector<TutorialAction> m_actions;
  std::optional<int> district() const;  // of its conditions, from 0
  void checkContent() const;
  WORDS(m_cachedName)
  LINES(m_actions)
  FIELDS(m_cachedName, m_saveOnComplete, m_isEnabled, m_isContextual, m_canTriggerAtEndOfDistrict,
         m_oneSkipCondition, m_conditions, m_skipConditions, m_actions)
};

struct TutorialDataFile {
  static constexpr std::string_view resource = "Data/NUF";
  int m_version = 0;
  std::vector<TutorialData> m_allTutorials;  // in the order in which they run
  void checkContent() const;
  LINES(m_allTutorials)
  FIELDS(m_version, m_allTutorials)
};
}  // namespace Tutorial
