#pragma once
#include "devtools/log_keeper.h"
#include "engine/screens/controls.h"
#include "engine/screens/scroll.h"
#include "engine/screens/text.h"

namespace DevTools {
// Lists the last log lines of each severity, with filters. A tap on a line shows its whole text and any stack
// trace.
class LogScreen : public Component {
 public:
  Ref<ScrollList> List;
  Ref<Text> Whole;
  Ref<TextField> Filter;
  Ref<Toggle> Follows, Infos, Warnings, Errors;
  FIELDS(List, Whole, Filter, Follows, Infos, Warnings, Errors)

  void refresh();      // reads the log again, and lists the lines that pass the filters
  void look(int row);  // shows the whole text of this row, and its stack trace if there is one
  void copyAll();
  void copyOne();
  void clear();  // deletes all stored log lines, also those that the filters hide
  CALLS(refresh, look, copyAll, copyOne, clear)
  COMPONENT(LogScreen)

 private:
  void created() override;
  void enabled() override;
  void update() override;
  void show();
  void onFilterToggled(bool) { show(); }
  void search(const std::string&) { show(); }
  bool passesFilter(const LogMessage&) const;

  std::vector<LogMessage> m_messages, m_shown;
  int m_heard = 0;
};
}  // namespace DevTools
