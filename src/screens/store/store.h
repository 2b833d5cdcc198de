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
// One part of the store: a shelf, a present, the machine. The store finds all that stand in it, and tells
// them what happens. What has a price renews itself after what the player gains or pays.
class StoreSection : public Component {
 public:
  virtual void Initialise() {}                                // shows what there is now
  virtual void CleanUp() {}                                   // the store has closed
  virtual void ForceRefresh() {}                              // somebody wants fresh goods at once
  virtual bool ServerRequestActive() const { return false; }  // the player waits until they are there

 protected:
  // Its time is up, and the player is not just buying something. Once it is true, it is false for a while.
  bool isRefreshDue(int64_t secondsLeft);

 private:
  double m_nextAsk = 0;
};

// Where the goods are to stand when the store opens, and whether they glide there.
struct StoreLanding {
  float scroll = 1;  // 1 is the top, 0 the bottom
  bool glides = false;
};

// The store. Its two tabs are Till's shop and the machine that brings monsters.
class VendorPopupContent : public Shows<menus::Store> {
 public:
  Ref<Tabs> ContentTabButtons;
  Ref<::ScrollRect> ScrollRect;                       // over the goods
  std::vector<Ref<SceneObject>> m_nufBlockerObjects;  // dark while a lesson is about something else here
  Ref<SceneObject> m_NUFLockerToggle;                 // stands before the goods until there are any
  Ref<Text> m_NUFLockerText;
  Ref<SceneObject> m_NUFIVIToggle, m_NUFFOMOStoreToggle;
  Ref<Animator> m_suppliesAnimator;
  Ref<Text> WhyNothing;
  Ref<SceneObject> Purse;  // lies on that of the fight, which is dark
  float m_storeTickOverrideValue = 0.75f, m_cacheTickOverrideValue = 0.1f;  // where new things lie
  FIELDS(ContentTabButtons, ScrollRect, m_nufBlockerObjects, m_NUFLockerToggle, m_NUFLockerText,
         m_NUFIVIToggle, m_NUFFOMOStoreToggle, m_suppliesAnimator, WhyNothing, Purse,
         m_storeTickOverrideValue, m_cacheTickOverrideValue)

  void setActiveContentTabIndex(int index);
  void ScrollToTop(bool animated);
  void tillFeels(std::string_view mood);  // Happy or Sad, for a moment
  void _ShowGoods();                      // from the purse; on that tab it says where gems come from

  // ---- what the frame asks and tells
  std::string title() const override;
  int ActiveTabIndex() const override { return m_activeContentTabIndex; }
  void onPreShow() override;
  Routine<> onShow() override;
  void onRefresh() override;
  void onCleanup() override;
  bool onCloseButtonClicked() override;
  bool onBackgroundOverlayClicked() override { return true; }  // only the cross leads out

 private:
  void enabled() override;
  void update() override;
  void onResourcesGained(const GameLogic::ResourceGain&);
  void onAdPlaybackStart();

  int landingTab() const;
  void forceRefresh(int tab);
  StoreLanding landing() const;
  StoreLanding turnTo(int tab);
  void land(const StoreLanding&);
  void scrollTo(float position, double duration);
  void showGoods();
  void coverPurse();
  void askForFirstGoods();
  void markSummons();
  Routine<> untilSectionsLoaded();

  int m_activeContentTabIndex = -1;  // none was open yet
  StoreLanding m_landing;            // where it opens
  double m_nextAsk = 0;
  Token m_music;
  Tween m_scrolls;
  CALLS(_ShowGoods)
  COMPONENT(VendorPopupContent)
};
}  // namespace PlayerView
