#include "ui/system/server_error_screen.h"

#include "core/root/binder.h"
#include "engine/scene/scene_object.h"
#include "online/server_error_popup.h"

namespace PlayerView {
void ServerErrorScreen::enabled() {
  on(online::serverErrorPopup().Changed, &ServerErrorScreen::show);
  if (!Text::showsSamples) show();
}

void ServerErrorScreen::show() {
  const auto& popup = online::serverErrorPopup();
  m_content->setActive(popup.IsOpen());
  if (!popup.IsOpen()) return;

  const bool retry = popup.isRetryable();
  m_wifiIcon->setActive(retry);
  m_bodyText->showKey(retry ? "POPUP_ERROR_GENERAL_CONNECTION_DESC" : "POPUP_ERROR_FAILED_ACTION_DESC");
  m_subText->showKey(retry ? "POPUP_ERROR_GENERAL_RESTART_DESC" : "POPUP_ERROR_REQUIRED_RESTART_DESC");
  m_buttonText->showKey(retry ? "UI_PROMPT_RETRY" : "UI_PROMPT_RESTART");
  const auto& status = popup.status();
  m_errorCode->text = std::to_string(status.ErrorCode > online::ErrorCode::Unknown ? int(status.ErrorCode)
                                                                                   : status.HttpStatusCode);
}

void ServerErrorScreen::_ButtonPress() {
  const bool retry = online::serverErrorPopup().isRetryable();
  online::serverErrorPopup().Retry();
  if (!retry) App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
}
}  // namespace PlayerView
