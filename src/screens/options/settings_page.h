#pragma once
#include "core/root/event_bus.h"
#include "online/platform/user_service.h"
#include "ui/widgets/super_button.h"

namespace PlayerView {
// A switch and a volume slider, for music or for sounds.
class AudioSettings : public Component {
 public:
  Ref<Toggle> ToggleButton;
  // Shown while the switch is off: covers the switch and the icon with images of their off state.
  Ref<SceneObject> MuteToggle;
  Ref<::Slider> Slider;
  FIELDS(ToggleButton, MuteToggle, Slider)

  void SetState(bool on);
  COMPONENT(AudioSettings)
};

// The page with the settings, such as volume and language.
class SettingsPage : public Component {
 public:
  Ref<TextField> m_playerNameLabel;
  Ref<SmartText> m_playerNameErrorText, LanguageName;
  Ref<Image> EditIcon, LanguageSnack;
  Ref<AudioSettings> m_musicSettings, m_soundSettings;
  Ref<SuperButton> m_languageButton, m_graphicsButton, CloudRestore;
  FIELDS(m_playerNameLabel, m_playerNameErrorText, LanguageName, EditIcon, LanguageSnack, m_musicSettings,
         m_soundSettings, m_languageButton, m_graphicsButton, CloudRestore)

  void refresh();  // updates the labels; called when the page appears, and when a menu above it has closed

  void _BeginEditPlayerName();  // starts editing the name, or ends it if the player is editing
  void _OpenLanguagePopupContent();
  void _OpenGraphicsPopupContent();
  void _CloudRestoreButton();

 private:
  void created() override;
  void enabled() override;
  void update() override;
  void PopulatePlayerName();
  void _OnSetName(const std::string&);
  Routine<> Rename(std::string name);
  void _ToggleMusic(bool on);
  void _ToggleSFX(bool on);
  void SetMusicVolume(float);
  void SetSFXVolume(float);
  void OnPlatformConnectStateChanged(App::PlatformConnectState);
  Routine<> saveToCloud();

  RoutineHandle m_renaming, m_saving;
  Subscription m_connecting;
  CALLS(_BeginEditPlayerName, _OpenLanguagePopupContent, _OpenGraphicsPopupContent, _CloudRestoreButton)
  COMPONENT(SettingsPage)
};
}  // namespace PlayerView
