#include "screens/adventure/boosts.h"

#include "data/economy/prestige.h"
#include "data/enums/menu_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/screens/smart_text.h"
#include "player/commands/execute.h"
#include "player/prestige/prestige_buffs.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "ui/menus/menu_texts.h"
#include "ui/openings/popups.h"
#include "ui/widgets/rows.h"
#include "ui/widgets/words.h"
#include "view/binder.h"

namespace PlayerView {
namespace PrestigeUtils = GameLogic::PrestigeUtils;

DEFINE_COMPONENT(PrestigeBoostItem)
DEFINE_COMPONENT(PrestigeBoostStoreTab)
DEFINE_COMPONENT(PrestigeBoostItemOverviewCell)
DEFINE_COMPONENT(PrestigeBoostOverviewTab)

using data::L, GameLogic::player;

namespace {
std::string percentage(float boost) { return MenuHelpers::BigModifierToString(boost, true, 0, true, false); }

Sprite pictureOf(const std::string& buffId) {
  const auto* art = Binder::ArtResources->RewardItems.getResourceForBuff(buffId);
  return art ? art->LargeSprite : Sprite();
}

float boostOf(const GameLogic::PrestigeBuffOffer& offer) {
  return GameLogic::database<data::PrestigeBuffValuesDatabase>().GetPrestigeBuffValueFromBuffId(offer.BuffId,
                                                                                                offer.Level);
}

bool canPay(const GameLogic::PrestigeBuffOffer& offer) {
  return player().wallet.getResourceAmount(data::ResourceType::PrestigeCurrency) >=
         PrestigeUtils::GetCostForPrestigeBuffLevel(offer.Level);
}

}  // namespace

// ---- Boosts for sale

void PrestigeBoostItem::enabled() { on(m_button->onClickRefused, &PrestigeBoostItem::onClickRefused); }
void PrestigeBoostItem::onClickRefused() { showMissingItem(*m_button, "ITEM_PRESTIGE_CURRENCY"); }

void PrestigeBoostItem::Initialise(const GameLogic::PrestigeBuffOffer& offer) {
  m_offer = offer;
  const double cost = PrestigeUtils::GetCostForPrestigeBuffLevel(offer.Level);
  m_image->sprite = pictureOf(offer.BuffId);
  m_description->text = L(data::buffName(offer.BuffId));
  m_value->text = percentage(boostOf(offer));
  m_costText->text =
      IconLocaliser::FormatIcon("token") + " " + BigNumberFormatter::NumberToString(cost, 0, true);
  m_button->interactable = canPay(offer);
  m_plate->sprite = m_button->interactable ? "button-green" : "button-grey";
}

void PrestigeBoostItem::ShowPrestigeConfirmationPrompt() {
  const double cost = PrestigeUtils::GetCostForPrestigeBuffLevel(m_offer.Level);
  openAbove(menus::Info{
      .menu = data::MenuType::ThinPopupMenu,
      .content = "BoostPopupContent",
      .title = L("PRESTIGE_TITLE_CONFIRM"),
      .text = percentage(boostOf(m_offer)) + " " + L(data::buffName(m_offer.BuffId)),
      .button = data::LI("UI_PROMPT_BUY", "token", BigNumberFormatter::NumberToString(cost, 0, true)),
      .picture = pictureOf(m_offer.BuffId),
      .OnClick = [offer = m_offer] {
        GameLogic::execute(GameLogic::CmdBuyPrestigeBuff(offer.BuffId, offer.Level));
      }});
}

void PrestigeBoostStoreTab::Refresh() {
  if (player().shop.PrestigeBuffOffers.empty()) GameLogic::GenerateNewPrestigeBuffOffers(player());
  const auto& offers = player().shop.PrestigeBuffOffers;
  m_soldOut->setActive(offers.empty());  // no offers: the player has bought all levels of all boosts
  for (size_t i = 0; i < m_prestigeBoostItemList.size(); ++i) {
    m_prestigeBoostItemList[i]->object().setActive(i < offers.size());
    if (i < offers.size()) m_prestigeBoostItemList[i]->Initialise(offers[i]);
  }
}

// ---- Boosts that the player owns

void PrestigeBoostItemOverviewCell::Initialise(const std::string& buffId, float value, int levels) {
  m_boostIcon->sprite = pictureOf(buffId);
  m_boostDescription->text = L(data::buffName(buffId));
  m_boostValue->text = percentage(value);
  m_boostPurchaseAmount->text = "x" + std::to_string(levels);
}

void PrestigeBoostOverviewTab::Refresh() {
  const bool hasNone = PrestigeUtils::BoostsEmpty(player());
  const bool hasTokens = player().wallet.getResourceAmount(data::ResourceType::PrestigeCurrency) > 0;
  m_storeEmptyToggle->setActive(hasNone);
  say(*m_storeEmptyToggle->child("Text")->findHere<SmartText>(),
      hasTokens ? "PRESTIGE_BOOSTS_TIP" : "PRESTIGE_BOOSTS_EMPTY");
  const auto& all = GameLogic::database<data::PrestigeBuffOrderDatabase>().Definitions();
  showRows(*m_storeEmptyToggle->child("Boosts"), all.size(),
           [&](SceneObject& boost, size_t i) { boost.findHere<Image>()->sprite = pictureOf(all[i].m_id); });
  m_tip->setActive(!hasNone);
  auto boosts = player().collection.PrestigeBuffs;
  std::erase_if(boosts, [](auto& boost) { return PrestigeUtils::GetBuffValue(player(), boost.first) <= 0; });
  makeRows(m_boostItemCellList, boosts.size(), *m_verticalLayoutGroup,
           "Prefabs/UI/Story/PrestigeBoostItemOverviewCell");
  for (auto cell = m_boostItemCellList.begin(); auto& [id, levels] : boosts)
    (*cell++)->Initialise(id, PrestigeUtils::GetBuffValue(player(), id), int(levels.size()));
}
}  // namespace PlayerView
