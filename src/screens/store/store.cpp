#include "screens/store/store.h"

#include <algorithm>

#include "data/enums/audio_source_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "fight/events/combat_events.h"
#include "platform/device/network_state.h"
#include "player/binder.h"
#include "player/commands/ask.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/events/shop_events.h"
#include "player/monsters/zqt_gacha_utils.h"
#include "player/profile/feature_locker.h"
#include "player/profile/player.h"
#include "player/time/server_time.h"
#include "screens/store/store_badges.h"
#include "services/binder.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/menu_texts.h"
#include "ui/news/badge_system.h"
#include "ui/stage/screen_transition_effect.h"
#include "ui/widgets/words.h"
#include "view/audio/soundtrack.h"
#include "view/binder.h"
#include "view/events.h"

namespace PlayerView {
DEFINE_COMPONENT(VendorPopupContent)

using data::FeatureType;
using GameLogic::player;
using menus::Store;

namespace {
constexpr double untilNextTry = 10;  // seconds until the store repeats a request that brought no new goods

// Saves the time at which the player opens the store, and removes times older than two weeks.
void recordStoreOpening() {
  constexpr int64_t remembered = 14 * 24 * 60 * 60;
  auto& openings = player().tracking.OpenVendorTimestamps;
  const int64_t now = GameLogic::serverTime();
  std::erase_if(openings, [now](int64_t then) { return then < now - remembered; });
  openings.push_back(now);
}
}  // namespace

bool StoreSection::takeDueRefresh(int64_t secondsLeft) {
  const auto store = object().findHereOrAbove<VendorPopupContent>();
  if (secondsLeft >= 0 || clock().unscaledTime < m_nextAsk || !store || !store->isOnTop()) return false;
  m_nextAsk = clock().unscaledTime + untilNextTry;
  return true;
}

void VendorPopupContent::enabled() {
  refreshAfter(GameLogic::gameplayEvents().GameplayStarted, GameLogic::shopEvents().FOMOStoreRefreshed,
               // Refresh when another monster fights: the amounts of coins depend on the monster that fights.
               GameLogic::combatEvents().PlayerActiveCharacterSwitched,
               platform::networkState().NetworkStateChanged);
  on(GameLogic::playerEvents().ResourcesGained, &VendorPopupContent::onResourcesGained);
  on(Service::Binder::EventBus.OnAdPlaybackStart, &VendorPopupContent::closeForAd);
  on(ContentTabButtons->chosen, &VendorPopupContent::setActiveContentTabIndex);
}

void VendorPopupContent::update() {
  if (SmartText::showsSamples) return;
  const auto menus = Binder::System<MenuSystem>;
  for (const auto& veil : m_nufBlockerObjects) veil->setActive(menus && menus->StoreIsVeiled);
  alignGemCounterWithHud();
  requestGoodsIfShelfEmpty();
}

// Requests the first goods. FomoStoreContent cannot do this: while it has no goods, it gets no updates.
void VendorPopupContent::requestGoodsIfShelfEmpty() {
  const bool isEmpty = isUnlocked(FeatureType::StoreIVI) && player().shop.FOMOState.StoreItems.empty();
  if (!isEmpty || !platform::isOnline() || clock().unscaledTime < m_nextAsk) return;
  m_nextAsk = clock().unscaledTime + untilNextTry;
  requestGoodsOfTab(Store::CONTENT_TAB_VENDOR_INDEX);
}

void VendorPopupContent::alignGemCounterWithHud() {
  const auto& hud = Binder::DungeonHud;
  if (!hud || !hud->DiamondRoot->object().active()) return;
  constexpr float seen = 0.001f;
  const Vector2 there = rectInViewport(hud->DiamondRoot->object()).centre();
  if (distance(rectInViewport(*Purse).centre(), there) < seen) return;
  const Vector3 way = object().findHereOrAbove<Canvas>()->fromViewport(there) - centreOf(*Purse);
  Purse->setPosition(Purse->position() + way);
}

std::string VendorPopupContent::title() const {
  return data::L(m_activeContentTabIndex == Store::CONTENT_TAB_GACHA_INDEX ? "STORE_GACHA_TITLE"
                                                                           : "STORE_TAB_TITLE_1");
}

// ---- Opening the store, and showing and loading goods

void VendorPopupContent::onPreShow() {
  ++player().tracking.PerSessionShopOpenings;
  m_scrollTarget = openStoreTab(getLandingActiveContentTabIndex());
}

Routine<> VendorPopupContent::onShow() {
  const auto curtain = Binder::System<ScreenTransitionEffect>;
  if (curtain && curtain->IsBlack()) curtain->fadeFromBlack(0.15, 0.1);
  scrollToStart(m_scrollTarget);
  recordStoreOpening();
  if (m_shown.ForceRefreshFOMO) requestGoodsOfTab(Store::CONTENT_TAB_VENDOR_INDEX);
  if (m_shown.ForceRefreshGacha) requestGoodsOfTab(Store::CONTENT_TAB_GACHA_INDEX);
  co_await untilSectionsLoaded();
}

// Returns the tab with which the store opens. A lesson's choice comes before the caller's.
int VendorPopupContent::getLandingActiveContentTabIndex() const {
  int& ofLesson = Binder::System<MenuSystem>->TutorialTabOverride;
  if (ofLesson != -1) return std::exchange(ofLesson, -1);
  if (m_shown.tab != -1) return m_shown.tab;
  const bool isSummonFree =
      isUnlocked(FeatureType::Gacha) && GameLogic::ZQTGachaUtils::CanClaimGacha(player());
  return isSummonFree ? Store::CONTENT_TAB_GACHA_INDEX : Store::CONTENT_TAB_VENDOR_INDEX;
}

void VendorPopupContent::_ShowGoods() {
  if (m_activeContentTabIndex == Store::CONTENT_TAB_VENDOR_INDEX || !isUnlocked(FeatureType::StoreIVI))
    openTooltip(*Purse, menus::ResourceHint{.resource = data::ResourceType::Diamond});
  else
    setActiveContentTabIndex(Store::CONTENT_TAB_VENDOR_INDEX);
}

void VendorPopupContent::requestGoodsOfTab(int tab) {
  const SceneObject& page = *ContentTabButtons->pages[size_t(tab)];
  for (const auto& section : page.findAllWithin<StoreSection>(true)) section->requestNewGoods();
}

// Waits while the store requests goods. If that takes long, the busy overlay appears.
Routine<> VendorPopupContent::untilSectionsLoaded() {
  const auto isServed = [sections = object().findAllWithin<StoreSection>(true)] {
    return std::ranges::none_of(sections, [](auto& s) { return s && s->ServerRequestActive(); });
  };
  if (!isServed()) co_await GameLogic::WaitForRequestIfLong(isServed);
}

// ---- Tabs of the store, and scrolling

void VendorPopupContent::setActiveContentTabIndex(int index) { scrollToStart(openStoreTab(index)); }

ScrollTarget VendorPopupContent::openStoreTab(int index) {
  const int before = std::exchange(m_activeContentTabIndex, index);
  ContentTabButtons->open(index);
  m_music = playScreenMusic(index == Store::CONTENT_TAB_GACHA_INDEX
                                ? data::AudioSourceType::Music_Gacha_Summoning_Loop
                                : data::AudioSourceType::Music_Supplies_Loop);
  // Call this before MenuContentTabOpened, which marks new goods as seen: openingScrollPosition() needs their
  // badges.
  const ScrollTarget place = openingScrollPosition();
  if (index == Store::CONTENT_TAB_VENDOR_INDEX) m_shown.LandingScrollOverride = place.scroll;
  viewEvents().MenuContentTabOpened(Store::content, index, before);
  if (m_contentMenu) m_contentMenu->refreshTitle(title());
  onRefresh();
  return index == Store::CONTENT_TAB_VENDOR_INDEX ? place : ScrollTarget();
}

void VendorPopupContent::scrollToStart(const ScrollTarget& place) {
  scrollToShare(place.scroll, place.glides ? 0.35 : 0);
}

// Returns where the list of goods opens: where the caller wants, or else at goods with a badge, or else at
// the top.
ScrollTarget VendorPopupContent::openingScrollPosition() const {
  if (m_shown.LandingScrollOverride) return {*m_shown.LandingScrollOverride};
  const auto badges = Binder::System<BadgeSystem>;
  if (!badges || !isUnlocked(FeatureType::StoreIVI)) return {};
  const BadgeState& goods = badges->GetBadgeState(BadgeIDs::PORTAL_TAB_STORE_BADGE_ID);
  if (goods.BadgeType == BadgeTypes::New) return {1, true};
  if (!goods.IsNone()) return {m_storeTickOverrideValue, true};
  if (!badges->GetBadgeState(BadgeIDs::PORTAL_CACHE_BADGE_ID).IsNone())
    return {m_cacheTickOverrideValue, true};
  return {};
}

void VendorPopupContent::ScrollToTop(bool animated) { scrollToShare(1, animated ? 0.15 : 0); }

void VendorPopupContent::scrollToShare(float fromBottom, double duration) {
  m_scrolls.kill();
  const auto set = [goods = ScrollRect](float to) {
    if (goods) goods->scrollToShare({0, to});
  };
  if (duration == 0) return set(fromBottom);
  m_scrolls = Sequence()
                  .then(tweenTo(
                      fromBottom, duration, [goods = ScrollRect] { return goods->position().y; }, set,
                      Easing::Function::OUT_QUAD))
                  .start(object());
}

// ---- Contents of the store

void VendorPopupContent::onRefresh() {
  if (m_activeContentTabIndex == Store::CONTENT_TAB_VENDOR_INDEX) refreshGoodsTab();
  for (const auto& section : object().findAllWithin<StoreSection>()) section->Initialise();
  refreshSummonTabHint();
}

void VendorPopupContent::refreshGoodsTab() {
  const bool isOpen = isUnlocked(FeatureType::StoreIVI);
  m_NUFLockerToggle->setActive(!isOpen);
  m_NUFIVIToggle->setActive(isOpen);
  m_NUFFOMOStoreToggle->setActive(isOpen);
  say(*m_NUFLockerText, "STORE_FEATURE_UNLOCK",
      GameLogic::Binder::FeatureLocker->GetDistrictToUnlockFeature(FeatureType::StoreIVI) + 1);
  if (m_suppliesAnimator) m_suppliesAnimator->set("Uproar", player().IsInBossHunt());
}

void VendorPopupContent::playVendorGesture(std::string_view mood) {
  if (m_suppliesAnimator) m_suppliesAnimator->setTrigger(mood);
}

// Highlights the summon machine's tab if a summon is free, or if the player can pay for one.
void VendorPopupContent::refreshSummonTabHint() {
  ContentTabButtons->tab(Store::CONTENT_TAB_GACHA_INDEX)->SetCTA(isSummonAdvised());
}

void VendorPopupContent::onResourcesGained(const GameLogic::ResourceGain& gain) {
  if (gain.type == data::ResourceType::PrestigeCurrency) return onRefresh();
  refreshSummonTabHint();
}

// ---- Closing the store: by the player, or because an advert starts

void VendorPopupContent::closeForAd() {
  Binder::System<MenuSystem>->closeMenu(m_contentMenu->MenuType, true);
}

bool VendorPopupContent::onCloseButtonClicked() {
  if (!m_shown.CloseCallback) return false;
  m_shown.CloseCallback();
  return true;
}

void VendorPopupContent::onCleanup() {
  m_scrolls.kill();
  m_music.release();
  for (const auto& section : object().findAllWithin<StoreSection>(true)) section->CleanUp();
}
}  // namespace PlayerView
