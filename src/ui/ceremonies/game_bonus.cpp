#include "ui/ceremonies/game_bonus.h"

#include "data/economy/prices.h"
#include "data/economy/rewards.h"
#include "data/enums/chest_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation_utility.h"
#include "fight/characters/perks.h"
#include "player/commands/claims.h"
#include "player/commands/execute.h"
#include "player/events/shop_events.h"
#include "player/tables/database.h"
#include "services/adverts/ads_system.h"
#include "services/analytics/tracking.h"
#include "services/binder.h"
#include "ui/ceremonies/reward_ceremony_menu.h"
#include "ui/ceremonies/video.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/menus/menu_system.h"
#include "ui/news/announcement_system.h"
#include "ui/openings/popups.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(AGameBonusPopupContent)

using App::ConfigUi::CeremonyEntries;
using data::AdCategory, data::L, data::ResourceType;
using online::requests::IVIType;

namespace {
struct Offer {
  AdCategory category;
  IVIType type;
  const char *tracking, *title, *text, *no;
};
constexpr Offer offers[] = {
    {AdCategory::CoinBonus,
     {},
     GameLogic::GameBonusUtils::TRACKING_COIN_BONUS,
     "STORE_IVI_TITLE",
     "POPUP_COLLECT_GIFT_DESC",
     ""},
    {AdCategory::SingleRewardBonus, IVIType::Single, GameLogic::GameBonusUtils::TRACKING_SINGLE_BONUS,
     "STORE_IVI_TITLE", "STORE_IVI_DESC", "UI_PROMPT_MISS_OUT"},
    {AdCategory::BundleRewardBonus, IVIType::Bundle, GameLogic::GameBonusUtils::TRACKING_BUNDLE_BONUS,
     "STORE_IVI_BUNDLE_TITLE", "STORE_IVI_BUNDLE_DESC", "UI_PROMPT_MISS_OUT"},
    {AdCategory::Store, IVIType::Store, GameLogic::GameBonusUtils::TRACKING_STORE_BONUS, "STORE_IVI_TITLE",
     "STORE_IVI_DESC", "UI_PROMPT_VIDEO_LATER"}};
const Offer& offerOf(AdCategory category) {
  const auto found = std::ranges::find(offers, category, &Offer::category);
  return found == std::end(offers) ? offers[0] : *found;
}
// Returns the texts for the popup of a gift. Bundles have texts of their own.
const Offer& textsOfGift(const menus::GameBonus& bonus) {
  const bool isParcel = bonus.content == data::MenuContentType::BundleBonusPopupContent;
  return offerOf(isParcel ? AdCategory::BundleRewardBonus : bonus.category);
}

void flyCoinsToHud(const GameLogic::Reward& coins) {
  if (Binder::DungeonHud)
    Binder::DungeonHud->flyToHud(ResourceType::Coin, coins.total(ResourceType::Coin), {0.5f, 0.5f}, true);
}

// Removes the offer of this kind of gift. The next offer comes only after a while.
void removeOffer(AdCategory category) {
  if (const auto gifts = Service::Binder::System<Service::AdsSystem>) gifts->ResetOffer(category);
}

Routine<> giveConsolationCoins(AdCategory category) {
  if (category == AdCategory::Store) co_return;
  const GameLogic::Reward coins = GameLogic::GameBonusUtils::GetConsolationReward();
  if (co_await GameLogic::CmdClaimIVIReward(offerOf(category).type, true, coins,
                                            GameLogic::GameBonusUtils::TRACKING_CONSOLATION_COINS))
    flyCoinsToHud(coins);
}

void trackGift(AdCategory category, const GameLogic::Reward& reward, online::CountType type) {
  const auto tracking = Service::Binder::System<Service::Tracking>;
  if (tracking && category != AdCategory::CoinBonus) tracking->IVICTA(category, reward.RewardID, type);
}

// Plays the video. If the player has watched enough of it, gives him the reward; otherwise calls
// giveConsolationCoins().
Routine<> watchAndClaim(AdCategory category, GameLogic::Reward reward) {
  const auto news = Binder::System<AnnouncementSystem>;
  const Token prize = news ? news->rewardShowing.hold() : Token();
  trackGift(category, reward, online::CountType::Conversion);
  if (!co_await watchVideo(category)) co_return co_await giveConsolationCoins(category);
  auto shown = GameLogic::ceremonyList({reward}, {.words = CeremonyEntries::AD_REWARD});
  if (!co_await GameLogic::CmdClaimIVIReward(offerOf(category).type, false, reward,
                                             offerOf(category).tracking))
    co_return removeOffer(category);
  GameLogic::shopEvents().FreeGiftReceived(category);
  co_await showGrantedRewards(std::move(shown));
}
}  // namespace

void openGameBonusPopup(AdCategory category, const std::string& rewardId, const std::string& monsterId) {
  const auto* row = rewardId.empty() ? nullptr : GameLogic::tableRow<data::RewardsDatabase>(rewardId);
  const bool isGift = !row || !isVideoAvailable();
  if (isGift) removeOffer(category);
  if (isGift) row = GameLogic::tableRow<data::RewardsDatabase>(data::coinGift);
  if (!row) return;
  menus::GameBonus bonus{.category = isGift ? AdCategory::CoinBonus : category,
                         .reward = GameLogic::Reward(*row, isGift ? "" : monsterId)};
  bonus.reward.RewardType = data::RewardType::GameBonus;
  bonus.reward.ChestType = data::ChestType::IVI;
  if (!isGift) GameLogic::addPerkCoinsForVideo(bonus.reward);
  const bool isParcel = bonus.category == AdCategory::Store && bonus.reward.getNumberOfItems() > 1;
  if (bonus.category == AdCategory::BundleRewardBonus || isParcel)
    bonus.content = data::MenuContentType::BundleBonusPopupContent;
  if (bonus.category == AdCategory::Store)
    // Leave the store open below the popup.
    openAbove(bonus);
  else
    openMenuWhenFree(bonus);
}

std::string AGameBonusPopupContent::title() const { return L(textsOfGift(m_shown).title); }

void AGameBonusPopupContent::onPreShow() {
  const bool isFree = m_shown.category == AdCategory::CoinBonus;
  DescriptionText->text = L(textsOfGift(m_shown).text);
  MainText->text = L(isFree ? "UI_PROMPT_COLLECT" : "UI_PROMPT_WATCH");
  CloseText->object().parent()->setActive(!isFree);
  if (!isFree) CloseText->text = L(offerOf(m_shown.category).no);
  showPrizes(*RewardDisplays, CreateVisualInformationList(m_shown.reward));
  m_contentMenu->setCloseButtonVisibility(!isFree);
  trackGift(m_shown.category, m_shown.reward, online::CountType::Impression);
}

bool AGameBonusPopupContent::closeIfAllowed() {
  if (Binder::System<MenuSystem>->refusesMenuChanges()) return false;
  _Close();
  return true;
}

void AGameBonusPopupContent::accept() {
  if (m_shown.category == AdCategory::CoinBonus) return decline();
  const menus::GameBonus bonus = m_shown;
  if (!closeIfAllowed()) return;
  removeOffer(bonus.category);
  GameLogic::execute(watchAndClaim(bonus.category, bonus.reward));
}

// Closes the popup without playing a video. The player still gets some coins, unless the gift belongs to the
// shop.
void AGameBonusPopupContent::decline() {
  const menus::GameBonus bonus = m_shown;
  if (!closeIfAllowed()) return;
  removeOffer(bonus.category);
  if (bonus.category == AdCategory::CoinBonus) {
    GameLogic::CmdConsumeReward(bonus.reward, GameLogic::GameBonusUtils::TRACKING_COIN_BONUS);
    flyCoinsToHud(bonus.reward);
    GameLogic::shopEvents().FreeGiftReceived(bonus.category);
  } else {
    GameLogic::execute(giveConsolationCoins(bonus.category));
  }
}
}  // namespace PlayerView
