#include "ui/widgets/feature_lock.h"

#include "data/enums/feature_type.h"
#include "data/localisation/localisation_utility.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"
#include "player/game_state.h"
#include "player/profile/feature_locker.h"
#include "player/profile/player.h"
#include "ui/openings/popups.h"
#include "ui/widgets/super_button.h"

namespace PlayerView {
DEFINE_COMPONENT(NUFVisualUnlockable)
DEFINE_COMPONENT(GenericTabButton)
DEFINE_COMPONENT(MultiImageToggle)

using data::FeatureType;

bool isUnlocked(FeatureType feature) {
  const auto& features = GameLogic::Binder::FeatureLocker;
  return feature == FeatureType::NONE || !features || features->IsFeatureUnlocked(feature);
}

bool isUnlockedByEndOfDistrict(FeatureType feature) {
  const auto run = GameLogic::activeRun();
  return isUnlocked(feature) ||
         (run && hasUnlockingDistrict(feature) &&
          GameLogic::Binder::FeatureLocker->GetDistrictToUnlockFeature(feature) <= run->Floor);
}

bool hasUnlockingDistrict(FeatureType feature) {
  return feature != FeatureType::Pet_Collection &&
         GameLogic::Binder::FeatureLocker->GetDistrictToUnlockFeature(feature) >= 0;
}

std::string requiredDistrictText(FeatureType feature) {
  if (!hasUnlockingDistrict(feature)) return data::L("UI_MESSAGE_COMING_SOON");
  return data::L("UI_MESSAGE_LOCKED",
                 GameLogic::Binder::FeatureLocker->GetDistrictToUnlockFeature(feature) + 1);
}

std::string requiredDistrictHint(FeatureType feature) {
  if (!hasUnlockingDistrict(feature)) return requiredDistrictText(feature);
  return data::L("CLOSED_DOOR_OPENS",
                 GameLogic::Binder::FeatureLocker->GetDistrictToUnlockFeature(feature) + 1);
}

void openRequiredDistrictTooltip(SceneObject& lockedButton, std::string_view textKey, FeatureType feature) {
  openTooltip(lockedButton, menus::Hint{.text = data::L(textKey) + "\n" + requiredDistrictHint(feature)});
}

void NUFUtils::UpdateInteractabilityState(SuperButton& button, FeatureType feature) {
  bool unlocked = isUnlocked(feature) && feature != FeatureType::Pet_Collection;
  if (feature == FeatureType::SquadStats_Perks && GameLogic::player().IsInBossHunt()) unlocked = true;
  if (!unlocked) {
    button.interactable = false;
    button.hideCost();
    button.setExtraContent({.Texts = {requiredDistrictText(feature)}, .Sprites = {}});
  } else if (!button.m_costData) {
    button.interactable = true;
  }
}

// ---- Buttons of locked features

void NUFVisualUnlockable::SetState(FeatureType feature) {
  const bool unlocked = isUnlocked(feature);
  m_button->interactable = unlocked;
  if (UnlockedToggle) UnlockedToggle->setActive(unlocked);
  DisabledToggle->setActive(!unlocked);
  if (!unlocked) LockText->text = requiredDistrictText(feature);
}

void NUFVisualUnlockable::SetActive(bool showToggles) {
  if (UnlockedToggle) UnlockedToggle->setActive(showToggles);
  DisabledToggle->setActive(showToggles);
}

void NUFVisualUnlockable::SetButtonState(bool visible) { m_button->object().setActive(visible); }

// ---- Tabs

void GenericTabButton::created() {
  if (m_sprite.empty()) return;
  for (const auto& icon : {m_normalIconImage, m_disabledIconImage, m_activeIconImage}) {
    if (icon) icon->sprite = m_sprite;
  }
}

void GenericTabButton::SetState(bool active) {
  m_activeToggle->setActive(active);
  for (const auto& look : {m_activeToggle, m_ctaToggle}) {
    if (look) look->rect->offsetMax.y = active ? ACTIVE_OFFSET : 0;
  }
}

void GenericTabButton::SetCTA(bool cta) {
  if (m_ctaToggle) m_ctaToggle->setActive(cta);
}

void GenericTabButton::SetEnabled(bool enabled) {
  m_enabledToggle->setActive(enabled);
  m_disabledToggle->setActive(!enabled);
  object().findHere<Button>()->interactable = enabled;
}

void GenericTabButton::UpdateIfFeatureIsUnlocked(FeatureType feature) {
  const bool unlocked = isUnlocked(feature);
  SetEnabled(unlocked);
  if (!unlocked && m_disabledToggleText) m_disabledToggleText->text = requiredDistrictText(feature);
}

// ---- Toggles that change their colour

void MultiImageToggle::enabled() { tint(isOn ? 1.f : 0.f); }

void MultiImageToggle::lateUpdate() {
  const float goal = isOn ? 1 : 0;
  if (m_share == goal) return;
  const float step = float(clock().unscaledDelta) / std::max(fadeDuration, 0.001f);
  tint(goal > m_share ? std::min(goal, m_share + step) : std::max(goal, m_share - step));
}

void MultiImageToggle::tint(float share) {
  m_share = share;
  const Colour colour = lerp(normalColour, pressedColour, share);
  for (const auto& image : object().findAllWithin<Image>(true)) image->colour = colour;
  for (const auto& text : object().findAllWithin<SmartText>(true)) text->colour = colour;
}
}  // namespace PlayerView
