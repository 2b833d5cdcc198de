#include "ui/system/server_error_screen.h"

#include "data/localisation/localisation_utility.h"
#include "engine/scene/scene_object.h"
#include "engine/system/files.h"
#include "online/platform/trivane_manager.h"
#include "online/server_error_popup.h"
#include "platform/device/alert_view.h"
#include "platform/device/browser.h"
#include "platform/device/project_config.h"
#include "player/binder.h"
#include "ui/menus/input_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(ServerErrorScreen)

using data::L;

namespace {
struct Words {
  const char *title, *body, *more, *button;
  bool showsWifiIcon = false;  // whether to show the icon for a failed connection
};
bool isAccountBanned(const online::ServerErrorPopup& popup) {
  return popup.status().ErrorCode == online::accountBanned;
}
bool isPlayedElsewhere(const online::ServerErrorPopup& popup) {
  return popup.status().ErrorCode == online::ErrorCode::SaveDataForIncorrectMode;
}
// Whether the error is that the game cannot write to the disk. A restart would lose what the local server
// could not save.
bool cannotSave(const online::ServerErrorPopup& popup) {
  return !isAccountBanned(popup) && !isPlayedElsewhere(popup) && !isHomeWritable();
}
bool hasSupportSite() { return platform::isNotPlaceholderUrl(platform::projectConfig().SupportSite); }

Words wordsFor(const online::ServerErrorPopup& popup) {
  if (isAccountBanned(popup) && hasSupportSite())
    return {"CS_HEADER_IMPORTANT", "CS_BODY_BANNED", "CS_BODY_CONTACTS", "OPTIONS_SUPPORT_BUTTON_TEXT"};
  if (isAccountBanned(popup)) return {"CS_HEADER_IMPORTANT", "CS_BODY_BANNED", "", "UI_PROMPT_RETRY"};
  if (isPlayedElsewhere(popup)) return {"OTHER_PHONE", "OTHER_PHONE_DETAILS", "", "OTHER_PHONE_PLAY_HERE"};
  if (cannotSave(popup))
    return {"POPUP_ERROR_GENERAL_TITLE", "UI_PROMPT_SAVES_NOTHING", "UI_PROMPT_SAVES_NOTHING_NOW",
            "UI_PROMPT_RETRY"};
  if (popup.isRetryable())
    return {"POPUP_ERROR_GENERAL_TITLE", "POPUP_ERROR_GENERAL_CONNECTION_DESC",
            "POPUP_ERROR_GENERAL_RESTART_DESC", "UI_PROMPT_RETRY", true};
  return {"POPUP_ERROR_GENERAL_TITLE", "POPUP_ERROR_FAILED_ACTION_DESC", "POPUP_ERROR_REQUIRED_RESTART_DESC",
          "UI_PROMPT_RESTART"};
}
}  // namespace

void ServerErrorScreen::enabled() {
  on(online::serverErrorPopup().Changed, &ServerErrorScreen::show);
  on(platform::visibleAlertChanged(), &ServerErrorScreen::show);
  if (!SmartText::showsSamples) show();
}

void ServerErrorScreen::show() {
  const auto& popup = online::serverErrorPopup();
  // Hide the popup while a dialog of the device is open: both would be seen on top of each other.
  m_content->setActive(popup.IsOpen() && !platform::visibleAlert());
  m_input.release();
  if (!popup.IsOpen()) return;
  // Enable input even if other code has disabled it: that code may be waiting for the player's answer here.
  if (const auto input = Binder::System<InputSystem>) m_input = input->enable(InputSystem::Layer::TechPopup);

  const Words words = wordsFor(popup);
  m_wifiIcon->setActive(words.showsWifiIcon);
  for (const auto& [label, key] : {std::pair{m_titleText, words.title},
                                   {m_bodyText, words.body},
                                   {m_subText, words.more},
                                   {m_buttonText, words.button}})
    label->setTranslatedText([key] { return *key ? L(key) : ""; });
  const auto& status = popup.status();
  m_errorCode->text = std::to_string(status.ErrorCode > online::ErrorCode::Unknown ? int(status.ErrorCode)
                                                                                   : status.HttpStatusCode);
  const auto platform = GameLogic::Binder::TrivaneManager;
  const int64_t account = platform ? platform->identity.TrivaneID() : 0;
  m_trivaneID->text = account ? L("SETTINGS_QX_ID", account) : "";
}

void ServerErrorScreen::_ButtonPress() {
  auto& popup = online::serverErrorPopup();
  if (isAccountBanned(popup) && hasSupportSite())
    return platform::openUrl(platform::projectConfig().SupportSite);
  if (popup.isRetryable() || cannotSave(popup)) return popup.Retry();
  popup.Restart();
}
}  // namespace PlayerView
