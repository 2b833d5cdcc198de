#include "devtools/cheat_menu.h"

#include "devtools/cheat_console.h"
#include "devtools/commands.h"
#include "devtools/sheets.h"
#include "engine/content/call.h"
#include "engine/formats/text.h"
#include "engine/formats/utf8.h"
#include "fight/phases/time_system.h"
#include "online/platform/trivane_manager.h"
#include "platform/device/performance.h"
#include "player/binder.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "services/adverts/ads_system.h"
#include "services/binder.h"
#include "view/binder.h"

namespace DebugView {
DEFINE_COMPONENT(Cheats_ValueChanger)
DEFINE_COMPONENT(CheatPopupContent)

namespace {
// The kinds of rows in the cheat menu. Each number is the index of the template for such rows.
constexpr int headline = 0, deed = 1, number = 2;
}  // namespace

// ---- A row of the cheat menu that shows a number

void Cheats_ValueChanger::show(const Value& value) {
  m_name = value.name;
  m_of = value.of;
  m_shown = value.shownText();
  Name->text = value.name + (value.of.empty() ? "" : ", " + value.of);
  Icon->object().setActive(!value.picture.empty());
  Icon->sprite = value.picture;
  Field->set(m_shown);
}

void Cheats_ValueChanger::change(const std::string& amount) {
  object().findHereOrAbove<CheatPopupContent>()->runLine("set " + m_name + " " + amount + " " + m_of);
}

// ---- The cheat menu

std::string CheatPopupContent::getTitleForTab(int index) const {
  return std::string(enumName(namesOf(CheatTab{}), index));
}

void CheatPopupContent::created() {
  if (SmartText::showsSamples) return;
  m_hand = object().add<Script>();
  m_performanceLevelLabel->text =
      "Perf. Level:\n" + upperCase(nameOf(platform::performance().DevicePerformanceLevel()));
  List->model = [this](int row) {
    return m_rows[size_t(row)].value ? number : m_rows[size_t(row)].line.empty() ? headline : deed;
  };
  List->fill = [this](SceneObject& cell, int row) {
    fillCell(cell, m_rows[size_t(row)]);
    if (const auto button = cell.findHere<Button>()) button->click = {"press", std::to_string(row), &cell};
  };
}

void CheatPopupContent::enabled() {
  if (GameLogic::Binder::TimeSystem)
    m_pause = GameLogic::Binder::TimeSystem->pause(GameLogic::PauseType::CheatMenu);
  if (GameLogic::Binder::TrivaneManager && GameLogic::Binder::GameState.Player)
    Id->text = StringUtils::Format("QuillfenPlus: {0} | ZQT Id: {1}",
                                   GameLogic::Binder::TrivaneManager->identity.TrivaneID(),
                                   GameLogic::player().UserID);
}

void CheatPopupContent::update() {
  if (GameLogic::Binder::GameState.Player && Service::Binder::System<Service::AdsSystem>)
    Ivi->text = servicesSheetText();
}

void CheatPopupContent::onTabButtonClicked(int index) {
  m_tab = CheatTab(index);
  Answer->text = "";
  Cheats->setActive(m_tab != CheatTab::LOGS);
  Log->setActive(m_tab == CheatTab::LOGS);
  refreshRows();
}

// Fills `m_rows` with the values and the cheats of the open tab.
void CheatPopupContent::refreshRows() {
  m_values = changeableValues();
  m_rows.clear();
  if (m_tab == CheatTab::CURRENCIES || m_tab == CheatTab::MONSTER)
    m_rows.push_back({"Chosen, for parts and more: " + chosenMonster(), "choose +1"});
  for (auto& value : m_values) {
    if (value.tab == m_tab) m_rows.push_back({value.name, "set", &value});
  }
  for (auto& cheat : allCheats()) {
    if (cheat.tab == m_tab) m_rows.push_back({cheat.label, cheat.line, nullptr, cheat.closes});
  }
  List->show(int(m_rows.size()));
}

void CheatPopupContent::fillCell(SceneObject& cell, const Row& row) {
  if (row.value) return cell.findHere<Cheats_ValueChanger>()->show(*row.value);
  cell.findWithin<SmartText>()->text = row.label;
  if (row.line.empty()) return;
  cell.findDescendant("Line")->findHere<SmartText>()->text = row.line;
}

// Runs a cheat. CheatConsole runs those that close the menu, because the menu's own routines end with it.
void CheatPopupContent::press(int row) {
  const Row& pressed = m_rows[size_t(row)];
  const auto& tools = PlayerView::Binder::System<CheatConsole>;
  pressed.closes&& tools ? tools->closeMenusAndRun(pressed.line) : runLine(pressed.line);
}

void CheatPopupContent::runLine(std::string line) { start(runLineAndShowResult(std::move(line))); }

Routine<> CheatPopupContent::runLineAndShowResult(std::string line) {
  const Outcome outcome = co_await runConsoleLine(m_hand, std::move(line));
  logInfo(outcome.text);
  Answer->text = outcome.text;
  refreshRows();
}
}  // namespace DebugView
