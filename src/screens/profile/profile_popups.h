#pragma once
#include <functional>

#include "engine/screens/controls.h"
#include "online/game/event_list.h"
#include "online/platform/request.h"
#include "online/records/account.h"
#include "ui/menus/popup_content.h"
#include "ui/openings/profile.h"

// Popups about the player's name, his accounts and Facebook, and one that says that a hunt is over.
namespace PlayerView {
// Whether a request for a new name has failed because the server refuses that name.
bool isNameRefusal(const backend::RequestStatus&);
// Returns why the player's name could not be changed, in his language.
std::string nameErrorText(const backend::RequestStatus&);

// Asks the player for the name that others see in a hunt. If he closes the popup, he does not join the hunt.
class EnterNamePopupContent : public Shows<menus::EnterName> {
 public:
  Ref<TextField> m_inputField;
  Ref<SmartText> m_errorText;
  Ref<SceneObject> m_doneButton;  // hidden while the text field for the name is empty
  FIELDS(m_inputField, m_errorText, m_doneButton)

  void onPreShow() override;
  std::string title() const override;
  bool AllowsClosingViaBackButton() const override { return !m_asking.running(); }
  bool onCloseButtonClicked() override { return m_asking.running(); }
  void _ChangeName();

 private:
  void update() override;
  Routine<> RequestNameChange(std::string name);
  bool m_exitOnDone = false;
  RoutineHandle m_asking;
  CALLS(_ChangeName)
  COMPONENT(EnterNamePopupContent)
};

// Says that the hunt ended before the player could join it, and when the next one starts.
class EnterNameEventExpiredPopupContent : public PopupContent {
 private:
  void update() override;
  COMPONENT(EnterNameEventExpiredPopupContent)
};
void showHuntIsOver();

// Whether the player must choose, or may soon have to choose, between this account and the one in the phone's
// cloud.
bool hasAccountConflict();
void openAccountConflict();
// Lets the player choose one of two saved games, and asks in a second panel whether he is sure.
class CloudConflictPopupContent : public Shows<menus::CloudConflict> {
 public:
  Ref<SceneObject> m_cloudProfile, m_localProfile, m_confirmationPopup, m_selectedProfile;
  Ref<Image> m_selectedSaveIcon, m_existingSaveIcon;  // of the game to keep, and of the one that it replaces
  Ref<SmartText> m_selectedSaveName, m_overwriteDescription, m_confirmButtonText;
  Sprite m_cloudIcon, m_localIcon;
  FIELDS(m_cloudProfile, m_localProfile, m_confirmationPopup, m_selectedProfile, m_selectedSaveIcon,
         m_existingSaveIcon, m_selectedSaveName, m_overwriteDescription, m_confirmButtonText, m_cloudIcon,
         m_localIcon)

  void onPreShow() override;
  std::string title() const override;
  // A tap outside the popup closes only the second panel.
  bool onBackgroundOverlayClicked() override;
  void OnCloudSavePressed() { ProfileChosen(true); }
  void OnLocalSavePressed() { ProfileChosen(false); }
  void OnBackPressed() { m_confirmationPopup->setActive(false); }
  void OnConfirmPressed();

 private:
  void ProfileChosen(bool useServer);
  bool m_keepsCloudProfile = false;
  CALLS(OnCloudSavePressed, OnLocalSavePressed, OnBackPressed, OnConfirmPressed)
  COMPONENT(CloudConflictPopupContent)
};

// Shows that the game is being connected with Facebook, or that this failed. The game does not open this
// popup yet.
class FacebookConnectPopupContent : public Shows<menus::Connecting> {
 public:
  Ref<SmartText> m_text, m_buttonText;
  Ref<SceneObject> m_button;  // closes the popup; hidden while the game is being connected with Facebook
  FIELDS(m_text, m_buttonText, m_button)

  void onPreShow() override;
  void onCleanup() override;
  std::string title() const override { return "FACEBOOK"; }
  void onConnect();
  void onConnectFailed();

 private:
  bool m_connected = false;
  CALLS(_Close)
  COMPONENT(FacebookConnectPopupContent)
};
}  // namespace PlayerView
