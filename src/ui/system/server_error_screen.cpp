#include "ui/system/server_error_screen.h"

#include "core/root/binder.h"
#include "data/localisation/texts.h"
#include "engine/scene/scene_object.h"
#include "logic/binder.h"
#include "online/platform/trivane_manager.h"
#include "online/server_error_popup.h"
#include "ui/menus/input_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(ServerErrorScreen)

using data::L;

void ServerErrorScreen::enabled() {
  on(online::serverErrorPopup().Changed, &ServerErrorScreen::show);
  if (!Text::showsSamples) show();
}

void ServerErrorScreen::show() {
  const auto& popup = online::serverErrorPopup();
  m_content->setActive(popup.IsOpen());
  m_input.release();
  if (!popup.IsOpen()) return;
  // Whoever keeps the player's hands off waits for his answer here.
  if (const auto input = Binder::System<InputSystem>) m_input = input->enable(InputSystem::Layer::TechPopup);

  const bool retry = popup.isRetryable();
  const bool isClosed = popup.status().ErrorCode == online::accountIsClosed;
  m_wifiIcon->setActive(retry && !isClosed);
  m_bodyText->follow([retry, isClosed] {
    if (isClosed) return L("CS_BODY_BANNED");
    return L(retry ? "POPUP_ERROR_GENERAL_CONNECTION_DESC" : "POPUP_ERROR_FAILED_ACTION_DESC");
  });
  m_subText->follow([retry, isClosed] {
    if (isClosed) return L("CS_BODY_CONTACTS");
    return L(retry ? "POPUP_ERROR_GENERAL_RESTART_DESC" : "POPUP_ERROR_REQUIRED_RESTART_DESC");
  });
  m_buttonText->follow([retry] { return L(retry ? "UI_PROMPT_RETRY" : "UI_PROMPT_RESTART"); });
  const auto& status = popup.status();
  m_errorCode->text = std::to_string(status.ErrorCode > online::ErrorCode::Unknown ? int(status.ErrorCode)
                                                                                   : status.HttpStatusCode);
  const auto platform = GameLogic::Binder::TrivaneManager;
  const int64_t account = platform ? platform->identity.TrivaneID() : 0;
  m_trivaneID->text = account ? L("SETTINGS_QX_ID", account) : "";
}

void ServerErrorScreen::_ButtonPress() {
  const bool retry = online::serverErrorPopup().isRetryable();
  online::serverErrorPopup().Retry();
  if (!retry) App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
}
}  // namespace PlayerView
