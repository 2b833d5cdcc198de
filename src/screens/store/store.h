#pragma once
#include <vector>

#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/screens/scroll.h"
#include "ui/menus/menu.h"
#include "ui/openings/store.h"
#include "ui/widgets/tabs.h"

namespace GameLogic {
struct ResourceGain;
}

namespace PlayerView {
// Base of the store's sections, such as the summon machine. The store finds them below itself in the scene.
class StoreSection : public Component {
 public:
  virtual void Initialise() {}  // shows the current goods; called each time the store refreshes
  virtual void CleanUp() {}     // called when the store has closed
  // Requests new goods from the server. The summon machine has none, and only updates what it shows.
  virtual void requestNewGoods() {}
  // Whether goods have been requested from the server but have not arrived yet.
  virtual bool ServerRequestActive() const { return false; }

 protected:
  // Whether to request new goods: `secondsLeft` is below 0, and no other menu covers the store. Returns true
  // at most once in 10 s.
  bool takeDueRefresh(int64_t secondsLeft);

 private:
  double m_nextAsk = 0;
};

// The position to which the list of goods scrolls when a tab of the store opens.
struct ScrollTarget {
  float scroll = 1;  // 1 is the top, 0 the bottom
  bool glides = false;
};

// The store, with two tabs: the shop, and the summon machine.
class VendorPopupContent : public Shows<menus::Store> {
 public:
  Ref<Tabs> ContentTabButtons;
  Ref<::ScrollRect> ScrollRect;  // scrolls the goods
  // Dark covers over parts of the store, shown while a lesson explains another part of the store.
  std::vector<Ref<SceneObject>> m_nufBlockerObjects;
  Ref<SceneObject> m_NUFLockerToggle;  // covers the goods until the shop is unlocked
  Ref<SmartText> m_NUFLockerText;
  Ref<SceneObject> m_NUFIVIToggle, m_NUFFOMOStoreToggle;
  Ref<Animator> m_suppliesAnimator;
  // The number of gems. It covers the HUD's gem counter, which is dark while the store is open.
  Ref<SceneObject> Purse;
  // Positions to which the list of goods scrolls when its tab opens, from 0 (bottom) to 1 (top).
  float m_storeTickOverrideValue = 0.75f;  // scroll position if there is a new free gift
  float m_cacheTickOverrideValue = 0.1f;   // scroll position for new goods if their tab has no badge
  FIELDS(ContentTabButtons, ScrollRect, m_nufBlockerObjects, m_NUFLockerToggle, m_NUFLockerText,
         m_NUFIVIToggle, m_NUFFOMOStoreToggle, m_suppliesAnimator, Purse, m_storeTickOverrideValue,
         m_cacheTickOverrideValue)

  void setActiveContentTabIndex(int index);
  void ScrollToTop(bool animated);
  void playVendorGesture(std::string_view mood);  // plays a gesture of Till, who sells here: "Happy" or "Sad"
  // Called when the player taps the number of his gems. Opens the tab with goods, or shows a tooltip about
  // gems if this tab is already open or still locked.
  void _ShowGoods();

  std::string title() const override;
  int ActiveTabIndex() const override { return m_activeContentTabIndex; }
  void onPreShow() override;
  Routine<> onShow() override;
  void onRefresh() override;
  void onCleanup() override;
  bool onCloseButtonClicked() override;
  bool onBackgroundOverlayClicked() override { return true; }  // a tap outside the store does not close it

 private:
  void enabled() override;
  void update() override;
  void onResourcesGained(const GameLogic::ResourceGain&);
  void closeForAd();

  int getLandingActiveContentTabIndex() const;
  void requestGoodsOfTab(int tab);
  ScrollTarget openingScrollPosition() const;
  ScrollTarget openStoreTab(int tab);
  void scrollToStart(const ScrollTarget&);
  void scrollToShare(float fromBottom, double duration);
  void refreshGoodsTab();
  void alignGemCounterWithHud();
  void requestGoodsIfShelfEmpty();
  void refreshSummonTabHint();
  Routine<> untilSectionsLoaded();

  int m_activeContentTabIndex = -1;  // -1: no tab has been opened yet
  ScrollTarget m_scrollTarget;       // position to which the list of goods scrolls when the store has opened
  double m_nextAsk = 0;
  Token m_music;
  Tween m_scrolls;
  CALLS(_ShowGoods)
  COMPONENT(VendorPopupContent)
};
}  // namespace PlayerView
