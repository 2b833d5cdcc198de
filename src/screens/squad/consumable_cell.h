#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/image.h"

namespace PlayerView {
ENUM(ConsumableType, BerserkCandy)

// The button that uses a consumable. While the effect lasts, the button shows the remaining time.
class ConsumableItemCellButton : public Component {
 public:
  ENUM_MEMBER(ButtonState, Locked, Normal, CTA, Cooldown, Disabled)
  Ref<Image> m_plate;
  Ref<SmartText> m_useText, m_lockedText, m_timeRemainingText;
  Ref<SceneObject> m_lockIcon, m_timerGroup;
  FIELDS(m_plate, m_useText, m_lockedText, m_timeRemainingText, m_lockIcon, m_timerGroup)

  void Refresh(ButtonState);
  void SetConsumableCooldownRemaining(double seconds);

 private:
  COMPONENT(ConsumableItemCellButton)
};

// Shows the frenzy potion, its effect, and how many potions the player has.
class ConsumableItemCell : public Component {
 public:
  Ref<Image> m_consumableIcon;
  Ref<SmartText> m_nameText, m_amountText, m_descriptionText;
  Ref<ConsumableItemCellButton> m_cellButton;
  FIELDS(m_consumableIcon, m_nameText, m_amountText, m_descriptionText, m_cellButton)

  Event<ConsumableType> OnUseConsumable;

  void Initialise(ConsumableType);
  void _OnUseConsumable();

 private:
  void enabled() override;
  void onClickRefused();
  ConsumableType m_type{};
  CALLS(_OnUseConsumable)
  COMPONENT(ConsumableItemCell)
};
}  // namespace PlayerView
