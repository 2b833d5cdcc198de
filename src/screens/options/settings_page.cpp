#include "screens/options/settings_page.h"

#include "core/files/io_util.h"
#include "core/root/binder.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "engine/screens/rect.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"
#include "platform/device/performance.h"
#include "player/binder.h"
#include "player/commands/ask.h"
#include "player/profile/player.h"
#include "screens/options/language.h"
#include "screens/profile/profile_popups.h"
#include "services/accounts/cloud_save_system.h"
#include "services/accounts/social_system.h"
#include "services/binder.h"
#include "ui/openings/options.h"
#include "ui/openings/popups.h"
#include "ui/widgets/words.h"
#include "view/audio/sound_settings.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(AudioSettings)
DEFINE_COMPONENT(SettingsPage)

using data::L;

namespace {
// The device stores the name that the player has chosen under this key.
constexpr auto aliasKey = "user:alias";

online::OnlineServiceManager* servers() { return GameLogic::Binder::OnlineServiceManager.get(); }
SoundSettings& sounds() { return *Binder::System<SoundSettings>; }

// Returns the name that the player has chosen; "" if none is known.
std::string chosenPlayerName() {
  const auto* user = servers() ? servers()->platform.users.CurrentUser() : nullptr;
  // The player can choose a name that looks like one from the server, such as "Quillfen123". So also check
  // the chosen name that this device has stored.
  const bool isChosen = user && (!user->HasDefaultPlayerName() ||
                                 perServerPreferences().get<std::string>(aliasKey) == user->Alias);
  return isChosen ? user->Alias : "";
}

std::string graphicsLevel() {
  switch (platform::performance().DevicePerformanceLevel()) {
    case platform::PerformanceLevel::High: return L("SETTINGS_GRAPHICS_HIGH");
    case platform::PerformanceLevel::Medium: return L("SETTINGS_GRAPHICS_MEDIUM");
    default: return L("SETTINGS_GRAPHICS_LOW");
  }
}
}  // namespace

void AudioSettings::SetState(bool on) {
  ToggleButton->set(on);
  MuteToggle->setActive(!on);
  Slider->interactable = on;
  Slider->object().rect->alpha = on ? 1 : 0.25f;
}

void SettingsPage::created() {
  if (SmartText::showsSamples) setEnabled(false);
}

void SettingsPage::enabled() {
  m_musicSettings->SetState(GameLogic::player().settings.MusicEnabled);
  m_soundSettings->SetState(GameLogic::player().settings.SoundEnabled);
  m_musicSettings->Slider->set(SoundSettings::musicSlider());
  m_soundSettings->Slider->set(SoundSettings::soundEffectsSlider());
  PopulatePlayerName();
  refresh();

  on(m_playerNameLabel->onDone, &SettingsPage::_OnSetName);
  on(m_musicSettings->ToggleButton->onChanged, &SettingsPage::_ToggleMusic);
  on(m_soundSettings->ToggleButton->onChanged, &SettingsPage::_ToggleSFX);
  on(m_musicSettings->Slider->onChanged, &SettingsPage::SetMusicVolume);
  on(m_soundSettings->Slider->onChanged, &SettingsPage::SetSFXVolume);
}

void SettingsPage::refresh() {
  m_playerNameLabel->hint = L("EVENTS_PLAYER_NAME_TITLE");
  const data::LanguageInfo& spoken = data::localisation().SelectedLanguage();
  LanguageSnack->sprite = spoken.snackIcon();
  say(*LanguageName, std::string(spoken.LocalisationKey));
  m_languageButton->setTranslatedText(
      [] { return IconLocaliser::FormatIcon("lang_icon") + " " + L("UI_PROMPT_LANGUAGE"); });
  m_graphicsButton->setTranslatedText([] { return L("UI_PROMPT_GRAPHICS", graphicsLevel()); });
}

// ---- Music and sounds

void SettingsPage::_ToggleMusic(bool on) {
  m_musicSettings->SetState(on);
  sounds().switchMusic(on);
}
void SettingsPage::_ToggleSFX(bool on) {
  m_soundSettings->SetState(on);
  sounds().switchSoundEffects(on);
}
void SettingsPage::SetMusicVolume(float value) { sounds().setMusicVolume(value); }
void SettingsPage::SetSFXVolume(float value) { sounds().setSoundEffectsVolume(value); }

// ---- Name of the player

void SettingsPage::PopulatePlayerName() {
  m_playerNameErrorText->text = "";
  m_playerNameLabel->set(chosenPlayerName());
}

void SettingsPage::_BeginEditPlayerName() {
  m_playerNameLabel->hasFocus() ? m_playerNameLabel->loseFocus() : m_playerNameLabel->focus();
  m_playerNameErrorText->text = m_playerNameLabel->hasFocus() ? "" : m_playerNameErrorText->text;
}

void SettingsPage::update() { EditIcon->sprite = m_playerNameLabel->hasFocus() ? "check" : "edit"; }

void SettingsPage::_OnSetName(const std::string& typed) {
  const std::string name = data::cleanName(typed);
  m_playerNameLabel->set(name);
  m_playerNameErrorText->text = name.empty() ? L("ERROR_PLAYER_NAME_EMPTY") : "";
  if (name.empty() || name == chosenPlayerName() || !servers() || m_renaming.running()) return;
  m_renaming = servers()->start(Rename(name));  // the renaming continues if the page closes
}

// Sends the player's new name to the server. If that fails, the player sees an error.
Routine<> SettingsPage::Rename(std::string name) {
  const Ref<SettingsPage> self = this;
  // How often the game sends the new name again after a failure. Attempts without a connection do not count.
  constexpr int maxRetries = 3;
  auto& platform = servers()->platform;
  auto asked = platform.users.ChangeCurrentUserAlias(name);
  int retries = 0;
  const auto hasFailed = [&] { return asked.IsComplete() && !asked.IsSuccessful(); };
  const auto isRefused = [&] { return hasFailed() && isNameRefusal(asked.Data().Status); };
  co_await GameLogic::WaitForRequestIfLong([asked] { return asked.IsComplete(); });
  co_await online::waitWithErrorPopup(
      servers(),
      {.isHere =
           [&] { return asked.IsSuccessful() || isRefused() || (hasFailed() && retries == maxRetries); },
       .otherwise = {.ErrorCode = online::ErrorCode::TimeOut},
       .hasFailed = hasFailed,
       .tryAgain =
           [&] {
             if (platform.IsReady()) ++retries;
             asked = platform.users.ChangeCurrentUserAlias(name);
           }});
  if (asked.IsSuccessful()) perServerPreferences().set(aliasKey, asked.Data().User->Alias);
  if (self) self->PopulatePlayerName();  // shows the old name again if the renaming has failed
  if (asked.IsSuccessful()) co_return;
  const backend::RequestStatus& status = asked.Data().Status;
  if (self)
    self->m_playerNameErrorText->text =
        isNameRefusal(status) ? std::string(status.Description) : nameErrorText(status);
  if (isNameRefusal(status))
    online::serverErrorPopup().Show({online::ErrorCode::Unknown, status.Description, status.HttpStatusCode});
}

// ---- Language and graphics

void SettingsPage::_OpenLanguagePopupContent() { openAbove(menus::Language()); }
void SettingsPage::_OpenGraphicsPopupContent() { openAbove(menus::Graphics()); }

// ---- Backup of the player's login in the phone's cloud

// Despite its name, saves the player's login in the phone's cloud: a new phone can then restore the account.
void SettingsPage::_CloudRestoreButton() {
  const auto& social = App::Binder::SocialSystem;
  if (!social || m_saving.running()) return;
  if (social->IsConnected()) return start(m_saving, saveToCloud());
  m_connecting = App::Binder::EventBus.OnPlatformConnectStateChanged.connect(
      [this](App::PlatformConnectState state) { OnPlatformConnectStateChanged(state); });
}

void SettingsPage::OnPlatformConnectStateChanged(App::PlatformConnectState state) {
  m_connecting = {};
  if (state == App::PlatformConnectState::Connected) start(m_saving, saveToCloud());
}

Routine<> SettingsPage::saveToCloud() {
  const auto saves = Service::Binder::System<Service::CloudSaveSystem>;
  if (!saves) co_return;
  saves->ShowUI();
  co_await GameLogic::WaitForRequestIfLong([saves] { return !saves || !saves->IsBusy(); });
  if (!saves) co_return;
  openTooltip(CloudRestore->object(),
              menus::Hint{.text = L(saves->HasConflict()    ? "PROFILE_CONFLICT_TITLE"
                                    : saves->IsLoginSaved() ? "PROFILE_CONFLICT_SAVE_ANDROID"
                                                            : "POPUP_ERROR_FAILED_ACTION_DESC")});
}
}  // namespace PlayerView
