#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

namespace data {
enum class FeatureType : int;
}

namespace PlayerView {
class SuperButton;

bool isUnlocked(data::FeatureType);  // whether the player can use the feature; true for NONE
// Whether the feature is unlocked, or will be in the current district.
bool isUnlockedByEndOfDistrict(data::FeatureType);
// Whether the player unlocks the feature by reaching a district. Always false for Pet_Collection.
bool hasUnlockingDistrict(data::FeatureType);
// Returns "Floor 12", or "Under construction" if no district unlocks the feature.
std::string requiredDistrictText(data::FeatureType);
// Returns "Opens in district 12", or "Under construction" if no district unlocks the feature.
std::string requiredDistrictHint(data::FeatureType);

// Opens a tooltip at a locked button. It shows the text `textKey`, and which district unlocks the feature.
void openRequiredDistrictTooltip(SceneObject& lockedButton, std::string_view textKey, data::FeatureType);

namespace NUFUtils {
// Enables the button if the player has unlocked this feature. Otherwise, disables it and shows the required
// district. Nothing uses this function yet.
void UpdateInteractabilityState(SuperButton&, data::FeatureType);
}  // namespace NUFUtils

// Changes the look of a button while its feature is locked. Nothing in the game uses it yet.
class NUFVisualUnlockable : public Component {
 public:
  Ref<Button> m_button;
  Ref<SceneObject> DisabledToggle, UnlockedToggle;
  Ref<SmartText> LockText;
  FIELDS(m_button, DisabledToggle, UnlockedToggle, LockText)

  void SetState(data::FeatureType);
  // Shows or hides UnlockedToggle and DisabledToggle together. Nothing calls this yet.
  void SetActive(bool showToggles);
  void SetButtonState(bool visible);
  COMPONENT(NUFVisualUnlockable)
};

// A tab of a panel or popup. The open tab is a little higher than the others.
class GenericTabButton : public Component {
 public:
  static constexpr float ACTIVE_OFFSET = 13;
  // The icon for all states of the tab. Empty: each state has its own icon.
  Sprite m_sprite;
  Ref<SceneObject> m_enabledToggle, m_disabledToggle, m_activeToggle, m_ctaToggle;
  Ref<SmartText> m_disabledToggleText;
  Ref<Image> m_normalIconImage, m_disabledIconImage, m_activeIconImage;
  WORDS(m_sprite)
  FIELDS(m_sprite, m_enabledToggle, m_disabledToggle, m_activeToggle, m_ctaToggle, m_disabledToggleText,
         m_normalIconImage, m_disabledIconImage, m_activeIconImage)

  void SetState(bool active);
  void SetCTA(bool);
  void SetEnabled(bool);
  void UpdateIfFeatureIsUnlocked(data::FeatureType);

 private:
  void created() override;
  COMPONENT(GenericTabButton)
};

// A toggle that changes the colour of all its images and texts. Nothing in the game uses it yet.
class MultiImageToggle : public Toggle {
 public:
  Colour normalColour, pressedColour{0.78f, 0.78f, 0.78f, 1};
  float fadeDuration = 0.1f;
  WORDS(changed)
  FIELDS(normalColour, pressedColour, fadeDuration, isOn, Mark, group, changed, interactable, give)

 private:
  void enabled() override;
  void lateUpdate() override;
  void tint(float share);  // `share`: 0 is normalColour, 1 is pressedColour
  float m_share = 0;
  COMPONENT(MultiImageToggle)
};
}  // namespace PlayerView
