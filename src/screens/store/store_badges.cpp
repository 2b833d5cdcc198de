#include "screens/store/store_badges.h"

#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/resource_type.h"
#include "player/binder.h"
#include "player/events/collection_events.h"
#include "player/events/player_events.h"
#include "player/events/shop_events.h"
#include "player/game_state.h"
#include "player/monsters/zqt_gacha_utils.h"
#include "player/profile/player.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/openings/store.h"
#include "ui/widgets/feature_lock.h"

namespace PlayerView {
using namespace BadgeIDs;
using enum BadgeTypes;
using data::FeatureType;
using GameLogic::player;
using menus::Store;
namespace ZQTGachaUtils = GameLogic::ZQTGachaUtils;

namespace {
[[maybe_unused]] const bool registeredAtStart = registerBadgeRules<StoreBadges>();
constexpr std::array all{HUD_STORE_BADGE_ID,        PORTAL_TAB_STORE_BADGE_ID, PORTAL_CACHE_BADGE_ID,
                         PORTAL_FREE_GIFT_BADGE_ID, PORTAL_FOMO_BADGE_ID,      PORTAL_BOSSHUNT_BADGE_ID};
}  // namespace

void StoreBadges::created() {
  m_previousStoreFOMOTimestamp = loadNumber("PreviousStoreFOMOTimestamp", -1);
  m_previousStoreIVITimestamp = loadNumber("PreviousStoreIVITimestamp", -1);
  for (const auto id : all) restoreBadge(id, false);
}

void StoreBadges::enabled() {
  BadgeRules::enabled();
  refreshAfter(GameLogic::shopEvents().IVIStateUpdated, GameLogic::collectionEvents().MonsterGachaRewarded,
               GameLogic::playerEvents().FeatureUnlocked);
  on(GameLogic::playerEvents().ResourcesGained, &StoreBadges::onResourcesGained);
}
void StoreBadges::onResourcesGained(const GameLogic::ResourceGain& gain) {
  if (gain.type == data::ResourceType::Diamond) RefreshHUDStoreBadge();
}

void StoreBadges::update() {
  if (!GameLogic::Binder::GameState.Player) return;
  const Circumstances now{isVideoAvailable(), ZQTGachaUtils::CanClaimGacha(player()),
                          player().shop.FOMOState.NextRefreshTimeStamp};
  if (std::exchange(m_circumstances, now) != now) RefreshHUDStoreBadge();
}

void StoreBadges::markHuntPacksAsNew() {
  markBadgeUnseen(PORTAL_TAB_STORE_BADGE_ID);
  markBadgeUnseen(HUD_STORE_BADGE_ID);
  m_bosshuntVendorBadge = true;
}

// ---- Badges for goods, gifts and summons

void StoreBadges::RefreshHUDStoreBadge() {
  if (!GameLogic::Binder::GameState.Player) return;
  if (!ZQTGachaUtils::CanClaimGacha(player())) {
    markBadgeUnseen(PORTAL_TAB_GACHA_BADGE_ID);
    clear(PORTAL_TAB_GACHA_BADGE_ID);
  } else if (!badge(PORTAL_TAB_GACHA_BADGE_ID).Seen) {
    set(PORTAL_TAB_GACHA_BADGE_ID, {Custom, "UI_BADGE_FREE_SUMMON"});
  }
  const bool canWatchVideo = isVideoAvailable();
  showBadgeForNewGoods();
  showBadgeForNewGift(canWatchVideo);
  if (!badge(HUD_STORE_BADGE_ID).Seen) refreshStoreButtonBadge(canWatchVideo);
  refreshStoreTabBadges(canWatchVideo);
  for (const auto id : all) badge(id).SaveState();
  updateSummonHint();
}

bool isSummonAdvised() {
  if (!isUnlocked(FeatureType::Gacha)) return false;
  return ZQTGachaUtils::CanClaimGacha(player()) || ZQTGachaUtils::CanGacha(player(), false, false) ||
         ZQTGachaUtils::CanGacha(player(), true, false);
}

void StoreBadges::updateSummonHint() {
  if (const auto& hud = Binder::DungeonHud) hud->m_storeButton->child("Call")->setActive(isSummonAdvised());
}

void StoreBadges::showBadgeForNewGoods() {
  const auto& goods = player().shop.FOMOState;
  if (goods.StoreItems.empty() || goods.NextRefreshTimeStamp == m_previousStoreFOMOTimestamp) return;
  set(PORTAL_TAB_STORE_BADGE_ID, {New});
  set(PORTAL_CACHE_BADGE_ID, {New});
  m_fomoBadge = true;
  saveNumber("PreviousStoreFOMOTimestamp", m_previousStoreFOMOTimestamp = goods.NextRefreshTimeStamp);
}

void StoreBadges::showBadgeForNewGift(bool canWatchVideo) {
  const auto& gift = player().shop.IVIState;
  if (!canWatchVideo || gift.StoreNextRefreshTimeStamp <= 0 || gift.StoreRewardID.empty() ||
      gift.StoreNextRefreshTimeStamp == m_previousStoreIVITimestamp)
    return;
  set(PORTAL_TAB_STORE_BADGE_ID, {Custom, "UI_BADGE_FREE_GIFT", 1});
  m_giftBadge = true;
  saveNumber("PreviousStoreIVITimestamp", m_previousStoreIVITimestamp = gift.StoreNextRefreshTimeStamp);
}

// Shows the store's most important badge on its button in the HUD.
void StoreBadges::refreshStoreButtonBadge(bool canWatchVideo) {
  const BadgeState &summon = badge(PORTAL_TAB_GACHA_BADGE_ID), &goods = badge(PORTAL_TAB_STORE_BADGE_ID),
                   &cache = badge(PORTAL_CACHE_BADGE_ID), &hunt = badge(PORTAL_BOSSHUNT_BADGE_ID);
  const auto show = [](BadgeTypes type, const std::string& text, int priority) {
    set(HUD_STORE_BADGE_ID, {type, text, priority});
  };
  if (!summon.IsNone() && isUnlocked(FeatureType::Gacha))
    show(Custom, summon.Text, 2);
  else if (!goods.IsNone() && canWatchVideo && isUnlocked(FeatureType::StoreIVI))
    show(goods.BadgeType, goods.Text, 1);
  else if (!cache.IsNone() && isUnlocked(FeatureType::Fomo))
    show(cache.BadgeType, cache.Text, 0);
  else if (!hunt.IsNone() && player().IsInBossHunt() && isUnlocked(FeatureType::Fomo))
    show(New, "UI_BADGE_NEW", 0);
  else
    clear(HUD_STORE_BADGE_ID, true);
}

// Updates the badges for new goods in the shop, such as a free gift.
void StoreBadges::refreshStoreTabBadges(bool canWatchVideo) {
  const auto renew = [](bool& waits, std::string_view id, const BadgeChange& change) {
    if (waits && badge(id).Seen) {
      waits = false;
      set(id, change);
      return true;
    }
    clear(id);
    return false;
  };
  if (canWatchVideo && isUnlocked(FeatureType::StoreIVI)) {
    const BadgeState& goods = badge(PORTAL_TAB_STORE_BADGE_ID);
    if (renew(m_giftBadge, PORTAL_FREE_GIFT_BADGE_ID, {Exclaimation})) {
      set(HUD_STORE_BADGE_ID, {goods.BadgeType, goods.Text, 1});
      clear(PORTAL_CACHE_BADGE_ID);
    }
  }
  if (!isUnlocked(FeatureType::Fomo)) return;
  renew(m_bosshuntVendorBadge, PORTAL_BOSSHUNT_BADGE_ID, {NewUproar});
  renew(m_fomoBadge, PORTAL_FOMO_BADGE_ID, {New});
}

// ---- Updating badges when the store or its tabs open or close

void StoreBadges::onLeft(const MenuPlace& left) {
  if (left.content != Store::content) return;
  OnMenuContentTabChanged(left.content, -1, left.tab);
  for (const auto id : {HUD_STORE_BADGE_ID, PORTAL_TAB_GACHA_BADGE_ID, PORTAL_CACHE_BADGE_ID})
    markBadgeUnseen(id);
  RefreshHUDStoreBadge();
}

void StoreBadges::onEntered(const MenuPlace& entered) {
  const bool showsNews = entered.tab != Store::CONTENT_TAB_VENDOR_INDEX ||
                         isUnlocked(FeatureType::StoreIVI) || isUnlocked(FeatureType::Fomo);
  if (entered.content == Store::content && showsNews && !badge(HUD_STORE_BADGE_ID).IsNone())
    clear(HUD_STORE_BADGE_ID);
}

void StoreBadges::OnMenuContentTabChanged(data::MenuContentType content, int current, int previous) {
  if (content != Store::content) return;
  if (current == Store::CONTENT_TAB_VENDOR_INDEX && isUnlocked(FeatureType::StoreIVI)) {
    if (m_giftBadge) badge(PORTAL_FREE_GIFT_BADGE_ID).Seen = true;
    if (m_bosshuntVendorBadge) badge(PORTAL_BOSSHUNT_BADGE_ID).Seen = true;
    if (m_fomoBadge) badge(PORTAL_FOMO_BADGE_ID).Seen = true;
  }
  if (previous == Store::CONTENT_TAB_GACHA_INDEX) badge(PORTAL_TAB_GACHA_BADGE_ID).Seen = true;
  if (previous == Store::CONTENT_TAB_VENDOR_INDEX && isUnlocked(FeatureType::StoreIVI))
    clear(PORTAL_TAB_STORE_BADGE_ID);
  if (previous == Store::CONTENT_TAB_VENDOR_INDEX && isUnlocked(FeatureType::Fomo))
    clear(PORTAL_CACHE_BADGE_ID);
  if (current != previous || current == Store::CONTENT_TAB_VENDOR_INDEX) RefreshHUDStoreBadge();
}
}  // namespace PlayerView
