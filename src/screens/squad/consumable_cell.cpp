#include "screens/squad/consumable_cell.h"

#include <cmath>

#include "data/enums/audio_source_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/potion_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/content/call.h"
#include "engine/screens/smart_text.h"
#include "fight/combat/berserk_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "ui/menus/menu_texts.h"
#include "ui/openings/popups.h"
#include "ui/widgets/feature_lock.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(ConsumableItemCellButton)
DEFINE_COMPONENT(ConsumableItemCell)
SPENDING_CALLS(ConsumableItemCell, _OnUseConsumable)

using data::FeatureType, data::L;
using ButtonState = ConsumableItemCellButton::ButtonState;

namespace {
int frenzyPotions() { return GameLogic::player().wallet.getPotionAmount(data::PotionType::Frenzy); }

ButtonState stateOfPotion() {
  const auto run = GameLogic::activeRun();
  if (!isUnlocked(FeatureType::FrenzyPotions)) return ButtonState::Locked;
  if (GameLogic::player().squad.BerserkActive) return ButtonState::Cooldown;
  const auto rage = GameLogic::Binder::BerserkSystem;
  const bool canRage = !rage->BerserkWillBecomeActive();
  return canRage && run && !run->IsDead() && frenzyPotions() > 0 ? ButtonState::Normal
                                                                 : ButtonState::Disabled;
}
}  // namespace

void ConsumableItemCellButton::Refresh(ButtonState state) {
  const bool canUse = state == ButtonState::Normal || state == ButtonState::CTA;
  m_plate->sprite = canUse ? "button-gold" : "button-grey";
  m_useText->object().setActive(canUse || state == ButtonState::Disabled);
  m_lockedText->object().setActive(state == ButtonState::Locked);
  m_lockIcon->setActive(state == ButtonState::Locked);
  m_timerGroup->setActive(state == ButtonState::Cooldown);
  object().findHere<Button>()->interactable = canUse;
}

void ConsumableItemCellButton::SetConsumableCooldownRemaining(double seconds) {
  m_timeRemainingText->text = MenuHelpers::frenzyTimeToString(seconds);
}

void ConsumableItemCell::enabled() {
  on(m_cellButton->object().findHere<Button>()->onClickRefused, &ConsumableItemCell::onClickRefused);
}
void ConsumableItemCell::onClickRefused() {
  if (stateOfPotion() != ButtonState::Disabled) return;
  if (frenzyPotions() < 1) showMissingItem(*m_cellButton->object().findHere<Button>(), "ITEM_FRENZY_POTION");
}

void ConsumableItemCell::Initialise(ConsumableType type) {
  m_type = type;
  const auto rage = GameLogic::Binder::BerserkSystem;
  if (const auto* art = Binder::ArtResources->RewardItems.GetResourceForPotion(data::PotionType::Frenzy))
    m_consumableIcon->sprite = art->SmallSprite;
  m_nameText->text = L("ITEM_FRENZY_POTION");
  m_descriptionText->text =
      L("PERKS_FRENZY_POTION_DESC", rage->BerserkBuffAmount, std::round(rage->durationWithBoosts()));
  m_amountText->text = "x" + BigNumberFormatter::NumberToString(frenzyPotions(), 0, true);
  m_cellButton->m_lockedText->text = requiredDistrictText(FeatureType::FrenzyPotions);
  m_cellButton->SetConsumableCooldownRemaining(rage->BerserkSecondsRemaining());
  m_cellButton->Refresh(stateOfPotion());
}

void ConsumableItemCell::_OnUseConsumable() {
  // If the potion has become unusable since the button was last updated, only update the button.
  if (stateOfPotion() != ButtonState::Normal) return Initialise(m_type);
  OnUseConsumable(m_type);
  playSound(data::AudioSourceType::SfxBerserk_Activation);
  playSound(data::AudioSourceType::SfxBerserk_String_Cres);
}
}  // namespace PlayerView
