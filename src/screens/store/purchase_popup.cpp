#include "screens/store/purchase_popup.h"

#include <cmath>

#include "data/enums/resource_type.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/call.h"
#include "fight/commands/gameplay.h"
#include "online/records/reward_parts.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "ui/widgets/prizes.h"
#include "ui/widgets/words.h"

namespace PlayerView {
DEFINE_COMPONENT(FOMOStorePopupContent)
DEFINE_COMPONENT(UproarOddsContent)
DEFINE_COMPONENT(ShopOfferMiniPopupContent)
SPENDING_CALLS(FOMOStorePopupContent, _Buy)

using data::L;

std::string FOMOStorePopupContent::title() const {
  return m_shown.title.empty() ? L("STORE_CONFIRM_PURCHASE_TITLE") : m_shown.title;
}

void FOMOStorePopupContent::onPreShow() {
  // Stop the fight: if coins are for sale, their amount depends on the monster that fights, and must stay as
  // shown.
  holdWhileShown(GameLogic::holdFight());
  m_itemIcon->sprite = m_shown.picture;
  m_overlayIconImage->sprite = m_shown.overlay;
  m_overlayIconImage->object().setActive(!m_shown.overlay.empty());
  m_itemNameText->text = m_shown.name;
  m_itemAmountText->text = CostLocaliser::FormatCurrency(m_shown.amount);
  m_itemAmountText->object().setActive(m_shown.amount > 0);
  m_price->text = amountsAsText(m_shown.price);
  m_itemDescription->text = m_shown.text;
}

void FOMOStorePopupContent::update() {
  if (m_contentMenu && isOnTop() && !m_shown.isOnSale()) _Close();
}

void FOMOStorePopupContent::_Buy() {
  *m_shown.answer = true;
  _Close();
}

void FOMOStorePopupContent::_OnOddsButtonPressed() {
  openAbove(menus::HuntPackOdds{.AmountCommon = m_shown.commonBuffs, .AmountEpic = m_shown.epicBuffs});
}

Routine<bool> confirmPurchase(menus::Purchase purchase) {
  const auto answer = purchase.answer;
  co_await showAboveUntilClosed(std::move(purchase));
  co_return *answer;
}

std::string UproarOddsContent::title() const { return L("EVENTS_TAB_BUFFS"); }

void UproarOddsContent::onPreShow() {
  say(*CommonText, "EVENTS_VENDOR_CHANCES_COMMON", m_shown.AmountCommon);
  say(*EpicText, "EVENTS_VENDOR_CHANCES_EPIC", m_shown.AmountEpic);
}

RewardVisualInformation ShopOfferMiniPopupContent::missingPartOfPrice() const {
  const auto missing = CreateVisualInformationList(missingExceptMaterials(m_shown.price));
  // If nothing is missing any more, return one gem: the popup needs a prize to show.
  return missing.empty() ? CreateVisualInformationList(GameLogic::priceInGems(1, {})).front()
                         : missing.front();
}

std::string ShopOfferMiniPopupContent::title() const {
  return L("POPUP_NEED_PC_TITLE", L(missingPartOfPrice().art->Name));
}

void ShopOfferMiniPopupContent::onPreShow() {
  const RewardVisualInformation missing = this->missingPartOfPrice();
  const bool isGems = missing.art == CreateVisualInformationList(GameLogic::priceInGems(1, {})).front().art;
  m_icon->sprite = missing.art->LargeSprite;
  m_missing->text = CostLocaliser::FormatCurrency(std::ceil(missing.quantity));
  m_word->text = L(isGems ? "GEMS_MISSING" : std::string(missing.art->Name));
  say(*From, isGems ? "GEMS_FROM" : online::howToGetTextKey(missing.art->Name));
  // The pictures in `Sources` show where to earn gems, so show them only if gems are missing.
  Sources->setActive(isGems);
}
}  // namespace PlayerView
