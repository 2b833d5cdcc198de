#include "screens/profile/profile_popups.h"

#include "data/enums/menu_content_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "data/localisation/time_formatter.h"
#include "engine/content/call.h"
#include "fight/commands/gameplay.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"
#include "player/binder.h"
#include "player/commands/ask.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "services/accounts/cloud_save_system.h"
#include "services/binder.h"
#include "ui/menus/menu_texts.h"
#include "ui/news/announcement_system.h"

namespace PlayerView {
DEFINE_COMPONENT(EnterNamePopupContent)
DEFINE_COMPONENT(EnterNameEventExpiredPopupContent)
DEFINE_COMPONENT(CloudConflictPopupContent)
DEFINE_COMPONENT(FacebookConnectPopupContent)
SPENDING_CALLS(CloudConflictPopupContent, OnConfirmPressed)

using data::L;

namespace {
online::OnlineServiceManager* serversOfPlayer() { return GameLogic::Binder::OnlineServiceManager.get(); }
[[maybe_unused]] const bool registeredAtStart =
    registerNews(News::CloudConflict, hasAccountConflict, openAccountConflict);
}  // namespace

// ---- Name of the player, and end of a hunt

std::string EnterNamePopupContent::title() const { return L("EVENTS_PLAYER_NAME_TITLE"); }

void EnterNamePopupContent::onPreShow() {
  holdWhileShown(GameLogic::holdFight());
  m_exitOnDone = false;
  m_errorText->text = "";
  const auto* user = serversOfPlayer() ? serversOfPlayer()->platform.users.CurrentUser() : nullptr;
  m_inputField->set(user && !user->HasDefaultPlayerName() ? user->Alias : "");
  m_inputField->focus();  // the player can type at once
}

void EnterNamePopupContent::update() { m_doneButton->setActive(!m_inputField->text.empty()); }

void EnterNamePopupContent::_ChangeName() {
  m_errorText->text = "";
  const std::string name = data::cleanName(m_inputField->text);
  if (m_exitOnDone) {
    _Close();
    showHuntIsOver();
  } else if (name.empty()) {
    m_errorText->text = L("ERROR_PLAYER_NAME_EMPTY");
  } else if (serversOfPlayer() && !m_asking.running()) {
    start(m_asking, RequestNameChange(name));
  }
}

bool isNameRefusal(const backend::RequestStatus& status) { return status.HttpStatusCode == 200; }

std::string nameErrorText(const backend::RequestStatus& status) {
  return L(isNameRefusal(status) ? "ERROR_PLAYER_NAME_REFUSED" : "POPUP_ERROR_GENERAL_CONNECTION_DESC");
}

// Requests the new name. If the server accepts it, closes the popup and calls `whenNamed`.
Routine<> EnterNamePopupContent::RequestNameChange(std::string name) {
  // Keep the busy overlay until `whenNamed` has returned: if that sends a request too, the overlay would
  // otherwise flicker.
  const Token waits = GameLogic::holdFightWithOverlay();
  const auto asked = serversOfPlayer()->platform.users.ChangeCurrentUserAlias(name);
  co_await until([asked] { return asked.IsComplete(); });
  if (asked.IsSuccessful()) {
    const auto goOn = m_shown.whenNamed;
    _Close();
    if (goOn) goOn();
    co_return;
  }
  m_errorText->text = nameErrorText(asked.Data().Status);
  m_exitOnDone = !GameLogic::BossHuntEventUtils::GetActiveBossHuntEvent();
}

void showHuntIsOver() {
  openMenuWhenFree(menus::Info{.content = data::MenuContentType::EnterNameEventExpiredPopupContent,
                               .title = L("EVENTS_ENDED_TITLE"),
                               .text = L("EVENTS_NEXT_EVENT_MISSING"),
                               .button = {},
                               .picture = "boss-hunt"});
}

void EnterNameEventExpiredPopupContent::update() {
  const auto next = GameLogic::BossHuntEventUtils::GetNextBossHuntEvent();
  if (!next || !next->StartTime) return;
  m_itemDescription->text =
      L("EVENTS_NEXT_EVENT_MESSAGE") + " " + MenuHelpers::clockIconAndTimeUntil(next->StartTime);
}

// ---- The choice between two accounts

namespace {
online::RemoteUserCloudData summaryOf(const Service::CloudProfile& profile) {
  return {profile.TrivaneID, profile.PlayerRank, profile.PlayerDistrict, profile.TimeStamp};
}
}  // namespace

bool hasAccountConflict() {
  const auto saves = Service::Binder::System<Service::CloudSaveSystem>;
  return saves && saves->isAccountChoicePending();
}

void openAccountConflict() {
  const auto saves = Service::Binder::System<Service::CloudSaveSystem>;
  // The popup compares this account with the one in the phone's cloud. Do not open it while one of them is
  // still loading.
  if (!saves->ShouldShowConflictPopup()) return;
  const auto choose = [saves, asked = saves->ServerProfile()](bool keepsCloudProfile) {
    // Do nothing if another person has signed in to the phone since the popup was opened.
    if (!saves || saves->ServerProfile() != asked) return;
    saves->ChooseProfile(keepsCloudProfile ? *saves->ServerProfile() : *saves->LocalProfile());
  };
  // Without this, the popup would open again at once if the player closes it without a choice.
  saves->postponeAccountChoice();
  openMenuWhenFree(menus::CloudConflict{.server = summaryOf(*saves->ServerProfile()),
                                        .local = summaryOf(*saves->LocalProfile()),
                                        .whenChosen = choose});
}

namespace {
// Writes into these labels what tells the player which of his saved games this is.
void PopulateCloudProfile(SceneObject& labels, const online::RemoteUserCloudData& game) {
  const auto write = [&](const char* label, const std::string& text) {
    labels.findDescendant(label)->findHere<SmartText>()->text = text;
  };
  write("Renown", BigNumberFormatter::NumberToString(game.PlayerLevel, 0));
  // The player reads district numbers that start at 1; PlayerFloor starts at 0.
  write("District", BigNumberFormatter::NumberToString(game.PlayerFloor + 1, 0));
  write("Date", TimeFormatter::localDateTimeToString(double(game.LastSaveTimestamp)));
}
}  // namespace

std::string CloudConflictPopupContent::title() const { return L("PROFILE_CONFLICT_TITLE"); }

void CloudConflictPopupContent::onPreShow() {
  holdWhileShown(GameLogic::holdFight());
  PopulateCloudProfile(*m_cloudProfile, m_shown.server);
  PopulateCloudProfile(*m_localProfile, m_shown.local);
  OnBackPressed();
}

bool CloudConflictPopupContent::onBackgroundOverlayClicked() {
  OnBackPressed();
  return true;
}

void CloudConflictPopupContent::ProfileChosen(bool useServer) {
  m_keepsCloudProfile = useServer;
  m_selectedSaveIcon->sprite = useServer ? m_cloudIcon : m_localIcon;
  m_existingSaveIcon->sprite = useServer ? m_localIcon : m_cloudIcon;
  m_selectedSaveName->text = L(useServer ? "PROFILE_CONFLICT_TYPE_CLOUD_2" : "PROFILE_CONFLICT_TYPE_LOCAL_2");
  m_overwriteDescription->text =
      L("PROFILE_CONFLICT_OVERWRITE",
        L(useServer ? "PROFILE_CONFLICT_TYPE_LOCAL" : "PROFILE_CONFLICT_TYPE_CLOUD"));
  m_confirmButtonText->text = L(useServer ? "UI_PROMPT_KEEP_CLOUD" : "UI_PROMPT_KEEP_LOCAL");
  PopulateCloudProfile(*m_selectedProfile, useServer ? m_shown.server : m_shown.local);
  m_confirmationPopup->setActive(true);
}

void CloudConflictPopupContent::OnConfirmPressed() {
  const auto tell = m_shown.whenChosen;
  _Close();
  if (tell) tell(m_keepsCloudProfile);
}

// ---- The popup about the connection with Facebook

void FacebookConnectPopupContent::onPreShow() {
  m_connected = false;
  m_contentMenu->setCloseButtonVisibility(false);
  m_button->setActive(m_shown.hasNoConnection);
  m_buttonText->text = L(m_shown.hasNoConnection ? "UI_PROMPT_OK" : "UI_PROMPT_CONTINUE");
  m_text->text = L(m_shown.hasNoConnection ? "FACEBOOK_NO_CONNECTION_DESCIPTION" : "UI_STATUS_CONNECTING");
}

void FacebookConnectPopupContent::onConnect() {
  m_connected = true;
  _Close();
}

void FacebookConnectPopupContent::onConnectFailed() {
  m_text->text = L("FACEBOOK_CONNECT_FAILED");
  m_button->setActive(true);
}

// Passes the result to CompletionCallback, also if the player has closed the popup with the back key.
void FacebookConnectPopupContent::onCleanup() {
  if (const auto tell = std::exchange(m_shown.CompletionCallback, {})) tell(m_connected);
}
}  // namespace PlayerView
