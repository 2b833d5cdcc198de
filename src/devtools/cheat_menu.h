#pragma once
#include "devtools/cheats.h"
#include "engine/loop/script.h"
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/scroll.h"
#include "ui/menus/menu.h"

namespace DebugView {
// A row of the cheat menu with a number that can be changed by typing or with buttons.
class Cheats_ValueChanger : public Component {
 public:
  Ref<SmartText> Name;
  Ref<Image> Icon;
  Ref<TextField> Field;
  FIELDS(Name, Icon, Field)

  void show(const Value&);
  void change(const std::string& amount);
  CALLS(change)
  COMPONENT(Cheats_ValueChanger)

 private:
  void enabled() override { on(Field->onDone, &Cheats_ValueChanger::setIfEdited); }
  void setIfEdited(const std::string& amount) {
    if (amount != m_shown) change(amount);
  }
  std::string m_name, m_of, m_shown;
};

// The cheat menu: cheats by subject, numbers to change, and the log. The game is paused while it is open.
class CheatPopupContent : public PlayerView::MenuContent {
 public:
  Ref<ScrollList> List;
  Ref<SceneObject> Cheats, Log;
  Ref<SmartText> Answer, Id, Ivi, m_performanceLevelLabel;
  FIELDS(List, Cheats, Log, Answer, Id, Ivi, m_performanceLevelLabel)

  std::string title() const override { return "CHEATS"; }
  bool UsesTabs() const override { return true; }
  std::string getTitleForTab(int index) const override;
  int ActiveTabIndex() const override { return int(m_tab); }
  void onTabButtonClicked(int index) override;

  void runLine(std::string line);
  void press(int row);
  CALLS(press)
  COMPONENT(CheatPopupContent)

 private:
  struct Row {
    std::string label, line;  // `line`: the row's command, such as "pause"; empty for a headline
    const Value* value = nullptr;
    bool closes = false;
  };
  void created() override;
  void enabled() override;
  void update() override;
  void disabled() override { m_pause.release(); }
  void refreshRows();
  void fillCell(SceneObject& cell, const Row&);
  Routine<> runLineAndShowResult(std::string line);

  CheatTab m_tab{};
  std::vector<Value> m_values;
  std::vector<Row> m_rows;
  Ref<Script> m_hand;
  Token m_pause;
};
}  // namespace DebugView
