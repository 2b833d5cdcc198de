#include "ui/menus/mini_popup.h"

#include "data/config/ui.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/call.h"
#include "fight/commands/run.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/phases/time_system.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/game_state.h"
#include "player/items/items.h"
#include "player/profile/gates.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/store.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(MiniPopupMenu)
DEFINE_COMPONENT(OutOfEnergyMiniPopupContent)
DEFINE_COMPONENT(OutOfMaterialsMiniPopupContent)
DEFINE_COMPONENT(PauseMiniPopupContent)
DEFINE_COMPONENT(VersionUpgradeInfoMiniPopup)
SPENDING_CALLS(MiniPopupMenu, onMainButtonClicked)
SPENDING_CALLS(PauseMiniPopupContent, onQuitButtonClicked)

using data::L, data::MenuContentType, data::MenuType;

// ---- Title, text and buttons of a small popup

Routine<> MiniPopupMenu::preShowRoutine(MenuEntry entry) {
  m_closeCallback = entry.CloseCallback;
  populateLayout({.ButtonText = "UI_PROMPT_OK"});
  InfoButton->setActive(false);
  co_await Menu::preShowRoutine(std::move(entry));
}

Routine<> MiniPopupMenu::showRoutine() {
  playSound(data::AudioSourceType::SfxUi_Popup);
  return Menu::showRoutine();
}

void MiniPopupMenu::populateLayout(const MiniPopupEntry& entry, bool mainButtonInteractable,
                                   const std::vector<RewardVisualInformation>& rewards,
                                   const MainButtonContents& button) {
  std::string words = entry.DescriptionText;
  if (!entry.AdditionalDescriptionText.empty()) words += '\n' + entry.AdditionalDescriptionText;
  Description->object().setActive(!words.empty());
  Description->text = words;
  refreshTitle(entry.TitleText);
  TitleIcon->object().setActive(!entry.TitleIcon.empty());
  TitleIcon->sprite = entry.TitleIcon;
  setCloseButtonVisibility(!entry.HideCloseButton);
  ShopButton->setActive(entry.ShowAdditionalShopButton && GameLogic::shopUnlocked(GameLogic::player()));

  std::vector<IconAndText> prizes;
  for (const RewardVisualInformation& prize : rewards)
    prizes.push_back({prize.art->SmallSprite, prize.amount()});
  RewardTm->setActive(!prizes.empty());
  fillSlots(RewardCells, prizes);

  const std::string text = !button.OverrideButtonText.empty() ? button.OverrideButtonText
                           : entry.ButtonText.empty()         ? ""
                                                              : L(entry.ButtonText);
  MainButton->interactable = mainButtonInteractable;
  MainButtonVisuals->Background->sprite =
      entry.ButtonBackground.empty() ? Sprite("button-gold") : entry.ButtonBackground;
  MainButtonVisuals->Background->grey = mainButtonInteractable ? 0.f : 1.f;
  MainButtonVisuals->show(button.OverrideButtonSprite, text);
  OldPrice->setActive(!button.OldPriceText.empty());
  OldPriceText->text = button.OldPriceText;
  PriceSticker->setActive(!button.PriceStickerText.empty());
  PriceStickerText->text = button.PriceStickerText;
}

void MiniPopupMenu::onCloseButtonClicked() {
  const auto content = activeContentObject();
  if (content && content->onCloseButtonClicked()) return;
  if (m_closeCallback) return m_closeCallback();
  Binder::System<MenuSystem>->returnToPreviousMenu(true);
}

void MiniPopupMenu::onMainButtonClicked() {
  const auto content = activeContentObject();
  if (!content || !content->onMainButtonClicked()) Binder::System<MenuSystem>->returnToPreviousMenu(true);
}

void MiniPopupMenu::onInfoButtonClicked() {
  if (const auto content = activeContentObject()) content->onInfoButtonClicked();
}

void MiniPopupMenu::onVisitShopButtonClicked() {
  replaceTopMenu(menus::Store{.tab = menus::Store::CONTENT_TAB_VENDOR_INDEX});
}

// ---- Contents of small popups

std::string OutOfEnergyMiniPopupContent::title() const { return L("MINIPOPUP_OUT_OF_ENERGY_TITLE"); }
std::string OutOfMaterialsMiniPopupContent::title() const { return L("MINIPOPUP_OUT_OF_MATERIALS_TITLE"); }
std::string PauseMiniPopupContent::title() const { return L("MINIPOPUP_PAUSED_TITLE"); }
std::string VersionUpgradeInfoMiniPopup::title() const { return L("MINIPOPUP_UPDATE_TITLE"); }

void OutOfMaterialsMiniPopupContent::onPreShow() {
  const auto& pictures = App::ConfigUi::pictures().RESOURCE_TYPE_SPRITES;
  std::vector<IconAndText> slots;
  for (const auto& [type, amount] : m_shown.MissingResources) {
    const auto picture = pictures.find(type);
    if (amount > 0)
      slots.push_back({picture == pictures.end() ? Sprite() : picture->second,
                       BigNumberFormatter::NumberToString(amount, 0)});
  }
  // The price of the missing items: one gem each. Missing resources, such as coins, do not raise the price.
  int gems = 0;
  for (const auto& [id, count] : m_shown.MissingItems) {
    if (count < 1) continue;
    gems += count;
    const auto item = GameLogic::findItem(id).Data;
    slots.push_back({item ? item->m_spriteId : Sprite(), count > 1 ? std::to_string(count) : ""});
  }
  fillSlots(Materials, slots);
  Cost->object().setActive(gems > 0);
  Cost->text = amountsAsText(GameLogic::priceInGems(gems, {}));
}

void VersionUpgradeInfoMiniPopup::onPreShow() {
  m_contentMenu->setCloseButtonVisibility(false);
  Text->text = m_shown.text;
}

void PauseMiniPopupContent::onPreShow() {
  const auto run = GameLogic::activeRun();
  QuitButton->interactable = run && !run->isTutorialDungeon();
  if (const auto time = GameLogic::Binder::TimeSystem)
    holdWhileShown(time->pause(GameLogic::PauseType::MiniPopup));
}

void PauseMiniPopupContent::onResumeButtonClicked() {
  Binder::System<MenuSystem>->transitionToMenu({MenuType::NONE});
}

void PauseMiniPopupContent::onQuitButtonClicked() {
  QuitButton->interactable = false;
  GameLogic::execute(GameLogic::CmdEndGameplay(GameLogic::activeRun(), false));
}
}  // namespace PlayerView
