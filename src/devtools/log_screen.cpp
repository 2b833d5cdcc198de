#include "devtools/log_screen.h"

#include "engine/device/clipboard.h"
#include "engine/formats/utf8.h"
#include "engine/screens/image.h"

namespace DevTools {
DEFINE_COMPONENT(LogScreen)

void LogScreen::created() {
  if (Text::showsSamples) return;
  List->fill = [this](SceneObject& cell, int row) {
    constexpr const char* pictures[] = {"info", "alert", "close"};
    const LogLine& line = m_shown[size_t(row)].line;
    cell.findDescendant("Icon")->findHere<Image>()->sprite = pictures[int(line.severity)];
    cell.findDescendant("Text")->findHere<Text>()->text = withoutColourTags(line.text);
    cell.findHere<Button>()->click = {"look", std::to_string(row), &cell};
  };
}

void LogScreen::enabled() {
  for (auto& toggle : {Infos, Warnings, Errors}) on(toggle->onChanged, &LogScreen::onFilterToggled);
  on(Filter->onDone, &LogScreen::search);
  refresh();
}

void LogScreen::update() {
  if (Follows->isOn && logKeeper().changeCount() != m_heard) refresh();
}

void LogScreen::refresh() {
  m_heard = logKeeper().changeCount();
  m_messages = logKeeper().messages();
  show();
}

bool LogScreen::passesFilter(const LogMessage& message) const {
  const Ref<Toggle> toggles[] = {Infos, Warnings, Errors};
  return toggles[int(message.line.severity)]->isOn &&
         lowerCase(message.line.text).find(lowerCase(Filter->text)) != std::string::npos;
}

void LogScreen::show() {
  m_shown.clear();
  for (auto& message : m_messages) {
    if (passesFilter(message)) m_shown.push_back(message);
  }
  List->show(int(m_shown.size()));
  List->object().findHere<ScrollRect>()->scrollToShare({0, 0});  // shows the newest line
}

void LogScreen::look(int row) { Whole->text = withoutColourTags(m_shown[size_t(row)].textWithStack()); }

void LogScreen::copyOne() { copyToClipboard(Whole->text); }
void LogScreen::copyAll() {
  std::string all;
  for (auto& message : m_messages) all += message.textWithStack() + "\n" + std::string(46, '-') + "\n";
  copyToClipboard(all);
}
void LogScreen::clear() {
  logKeeper().clear();
  Whole->text = "";
  refresh();
}
}  // namespace DevTools
