#pragma once
#include <functional>

#include "engine/screens/controls.h"
#include "online/game/event_list.h"
#include "online/platform/request.h"
#include "online/records/account.h"
#include "ui/menus/popup_content.h"
#include "ui/openings/profile.h"

// Questions about the player himself: who he is called, and which of two saved games is his.
namespace PlayerView {
// Why a name has not been taken: the platform has said no, or the line was cut.
bool isRefusal(const backend::RequestStatus&);
std::string nameErrorText(const backend::RequestStatus&);  // in the player's language

// Before others see the player he needs a name of his own. Whoever would rather not say one stays where he
// was.
class EnterNamePopupContent : public Shows<menus::EnterName> {
 public:
  Ref<TextField> m_inputField;
  Ref<Text> m_errorText;
  Ref<SceneObject> m_doneButton;  // as soon as there is something to send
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

// The hunt is over; how long it is until the next one. Told with a menus::Info.
class EnterNameEventExpiredPopupContent : public PopupContent {
 private:
  void update() override;
  COMPONENT(EnterNameEventExpiredPopupContent)
};
void tellThatHuntIsOver();

// The phone's saved game names another account than the one that plays here. The player keeps one of them,
// after he was asked twice; or decides later.
bool hasAccountConflict();
void openAccountConflict();
class CloudConflictPopupContent : public Shows<menus::CloudConflict> {
 public:
  Ref<SceneObject> m_cloudProfile, m_localProfile;
  FIELDS(m_cloudProfile, m_localProfile)

  void onPreShow() override;
  std::string title() const override;
  void OnCloudSavePressed() { choose(true); }
  void OnLocalSavePressed() { choose(false); }

 private:
  void choose(bool server);
  Routine<> confirm(bool server);
  RoutineHandle m_confirming;
  CALLS(OnCloudSavePressed, OnLocalSavePressed)
  COMPONENT(CloudConflictPopupContent)
};

// The way to the player's friends on Facebook.
class FacebookConnectPopupContent : public Shows<menus::Connecting> {
 public:
  Ref<Text> m_text, m_buttonText;
  Ref<SceneObject> m_button;  // there is none while it connects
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
