#include "devtools/debug_log_screen.h"

#include "engine/device/clipboard.h"
#include "engine/formats/utf8.h"
#include "engine/screens/image.h"

namespace DebugView {
DEFINE_COMPONENT(DebugLogScreen)

void DebugLogScreen::created() {
  if (SmartText::showsSamples) return;
  List->fill = [this](SceneObject& cell, int row) {
    constexpr const char* pictures[] = {"info", "alert", "close"};
    const LogLine& line = m_shown[size_t(row)].line;
    cell.findDescendant("Icon")->findHere<Image>()->sprite = pictures[int(line.severity)];
    cell.findDescendant("Text")->findHere<SmartText>()->text = StripColourTags(line.text);
    cell.findHere<Button>()->click = {"OnMessageClick", std::to_string(row), &cell};
  };
}

void DebugLogScreen::enabled() {
  for (auto& toggle : {Infos, Warnings, Errors}) on(toggle->onChanged, &DebugLogScreen::onFilterToggled);
  on(Filter->onDone, &DebugLogScreen::search);
  refresh();
}

void DebugLogScreen::update() {
  if (Follows->isOn && logManager().changeCount() != m_heard) refresh();
}

void DebugLogScreen::refresh() {
  m_heard = logManager().changeCount();
  m_messages = logManager().GetMessages();
  show();
}

bool DebugLogScreen::SatisfiesFilter(const LogMessage& message) const {
  const Ref<Toggle> toggles[] = {Infos, Warnings, Errors};
  return toggles[int(message.line.severity)]->isOn &&
         lowerCase(message.line.text).find(lowerCase(Filter->text)) != std::string::npos;
}

void DebugLogScreen::show() {
  m_shown.clear();
  for (auto& message : m_messages) {
    if (SatisfiesFilter(message)) m_shown.push_back(message);
  }
  List->show(int(m_shown.size()));
  List->object().findHere<ScrollRect>()->scrollToShare({0, 0});  // shows the newest line
}

void DebugLogScreen::OnMessageClick(int row) {
  Whole->text = StripColourTags(m_shown[size_t(row)].GetStackTrace());
}

void DebugLogScreen::CopyCurrentLog() { copyToClipboard(Whole->text); }
void DebugLogScreen::CopyAllLogs() {
  std::string all;
  for (auto& message : m_messages) all += message.GetStackTrace() + "\n" + std::string(46, '-') + "\n";
  copyToClipboard(all);
}
void DebugLogScreen::OnClearLogsClick() {
  logManager().ClearLog();
  Whole->text = "";
  refresh();
}
}  // namespace DebugView
