#include "ui/menus/tech_popup.h"

#include "data/localisation/localisation_utility.h"
#include "fight/phases/time_system.h"
#include "player/binder.h"
#include "ui/menus/input_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(TechPopupMenu)
DEFINE_COMPONENT(TechPopupContent)

using data::L;

Routine<> TechPopupMenu::preShowRoutine(MenuEntry entry) {
  if (const auto time = GameLogic::Binder::TimeSystem) m_pause = time->pause(GameLogic::PauseType::TechPopup);
  m_insists = Binder::System<InputSystem>->enable(InputSystem::Layer::TechPopup);
  co_await Menu::preShowRoutine(std::move(entry));
}

Routine<> TechPopupMenu::hideRoutine(bool instant) {
  co_await Menu::hideRoutine(instant);
  m_insists.release();
  m_pause.release();
}

std::string TechPopupContent::title() const {
  return m_shown.Title.empty() ? L("UI_BUTTON_INFO") : m_shown.Title;
}

void TechPopupContent::onPreShow() {
  Message->text = m_shown.Text;
  ButtonTextComp->text = m_shown.ButtonText.empty() ? L("UI_PROMPT_OK") : m_shown.ButtonText;
}
}  // namespace PlayerView
