#include "ui/menus/tech_popup.h"

#include "data/localisation/texts.h"
#include "logic/binder.h"
#include "logic/time/time_system.h"
#include "ui/menus/input_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(TechPopupMenu)
DEFINE_COMPONENT(TechPopupContent)

using data::L;

Routine<> TechPopupMenu::preShowRoutine(data::MenuContentType type, std::any parameter) {
  if (const auto time = GameLogic::Binder::TimeSystem) m_pause = time->pause(GameLogic::PauseType::TechPopup);
  m_insists = Binder::System<InputSystem>->enable(InputSystem::Layer::TechPopup);
  co_await Menu::preShowRoutine(type, std::move(parameter));
}

Routine<> TechPopupMenu::hideRoutine(bool instant) {
  co_await Menu::hideRoutine(instant);
  m_insists.release();
  m_pause.release();
}

void TechPopupContent::onPreShow(const std::any& parameters) {
  const auto& told = std::any_cast<const InputParameters&>(parameters);
  m_title = told.Title.empty() ? L("UI_BUTTON_INFO") : told.Title;
  Message->text = told.Message;
  ButtonTextComp->text = told.ButtonText.empty() ? L("UI_PROMPT_OK") : told.ButtonText;
}
}  // namespace PlayerView
