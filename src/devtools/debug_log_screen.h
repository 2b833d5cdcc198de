#pragma once
#include "devtools/log_manager.h"
#include "engine/screens/controls.h"
#include "engine/screens/scroll.h"
#include "engine/screens/smart_text.h"

namespace DebugView {
// Lists the last log lines of each severity, with filters. A tap on a line shows its whole text and any stack
// trace.
class DebugLogScreen : public Component {
 public:
  Ref<ScrollList> List;
  Ref<SmartText> Whole;
  Ref<TextField> Filter;
  Ref<Toggle> Follows, Infos, Warnings, Errors;
  FIELDS(List, Whole, Filter, Follows, Infos, Warnings, Errors)

  void refresh();                // reads the log again, and lists the lines that pass the filters
  void OnMessageClick(int row);  // shows the whole text of this row, and its stack trace if there is one
  void CopyAllLogs();
  void CopyCurrentLog();
  void OnClearLogsClick();  // deletes all stored log lines, also those that the filters hide
  CALLS(refresh, OnMessageClick, CopyAllLogs, CopyCurrentLog, OnClearLogsClick)
  COMPONENT(DebugLogScreen)

 private:
  void created() override;
  void enabled() override;
  void update() override;
  void show();
  void onFilterToggled(bool) { show(); }
  void search(const std::string&) { show(); }
  bool SatisfiesFilter(const LogMessage&) const;

  std::vector<LogMessage> m_messages, m_shown;
  int m_heard = 0;
};
}  // namespace DebugView
