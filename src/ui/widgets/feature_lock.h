#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"

namespace data {
enum class FeatureType : int;
}

namespace PlayerView {
class SuperButton;

// New players meet the game's features one after the other. Buttons say where the locked ones wait.
bool isUnlocked(data::FeatureType);                   // NONE always is
bool isUnlockedInThisDistrict(data::FeatureType);     // in this district at the latest
bool hasRequiredDistrict(data::FeatureType);          // in a district that is known
std::string requiredDistrictText(data::FeatureType);  // "District 12"; or that it is still being built
std::string requiredDistrictHint(data::FeatureType);  // "Opens in district 12"; the same

// Beside a closed door: what it leads to, or why it is closed, by the key of these words, and where it opens.
void showRequiredDistrict(SceneObject& door, std::string_view what, data::FeatureType);

namespace NUFUtils {
// Greys a button out while its feature is locked. One that shows a price is left to its price once it is not.
void UpdateInteractabilityState(SuperButton&, data::FeatureType);
}  // namespace NUFUtils

// A plain button with a look for each: locked and unlocked.
class NUFVisualUnlockable : public Component {
 public:
  Ref<Button> m_button;
  Ref<SceneObject> DisabledToggle, UnlockedToggle;
  Ref<Text> LockText;
  FIELDS(m_button, DisabledToggle, UnlockedToggle, LockText)

  void SetState(data::FeatureType);
  void SetActive(bool);       // both looks
  void SetButtonState(bool);  // shown or not
  COMPONENT(NUFVisualUnlockable)
};

// A tab of a panel. The open one stands a little higher than the others.
class GenericTabButton : public Component {
 public:
  static constexpr float ACTIVE_OFFSET = 13;
  Sprite m_sprite;  // of all its looks; none: each has its own
  Ref<SceneObject> m_enabledToggle, m_disabledToggle, m_activeToggle, m_ctaToggle;
  Ref<Text> m_disabledToggleText;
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

// A toggle that tints everything it is made of.
class MultiImageToggle : public Toggle {
 public:
  Colour normalColour, pressedColour{0.78f, 0.78f, 0.78f, 1};
  float fadeDuration = 0.1f;
  WORDS(changed)
  FIELDS(normalColour, pressedColour, fadeDuration, isOn, Mark, group, changed, interactable, give)

 private:
  void enabled() override;
  void lateUpdate() override;
  void tint(float share);  // of the way to the pressed colour
  float m_share = 0;
  COMPONENT(MultiImageToggle)
};
}  // namespace PlayerView
