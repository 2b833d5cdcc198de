#pragma once
#include <functional>

#include "ui/ceremonies/video.h"
#include "ui/news/badge_rules.h"

namespace GameLogic {
struct ResourceGain;
}
namespace PlayerView {
// Whether to recommend a summon to the player: a summon is free, or he can pay for one.
bool isSummonAdvised();

// Chooses the badge on the store's button in the HUD. Also sets badges for goods in the store. These are not
// shown yet, but the store scrolls to goods with a badge when it opens.
class StoreBadges : public BadgeRules {
 public:
  std::function<bool()> isVideoAvailable = PlayerView::isVideoAvailable;

  void RefreshHUDStoreBadge();
  void markHuntPacksAsNew();  // prepares badges for a hunt's packs; call it when the player joins a new hunt

 private:
  void created() override;
  void enabled() override;
  void update() override;
  void refresh() override { RefreshHUDStoreBadge(); }
  void onResourcesGained(const GameLogic::ResourceGain&);
  void onLeft(const MenuPlace&) override;
  void onEntered(const MenuPlace&) override;
  void OnMenuContentTabChanged(data::MenuContentType, int current, int previous) override;

  void showBadgeForNewGoods();
  void showBadgeForNewGift(bool canWatchVideo);
  void refreshStoreButtonBadge(bool canWatchVideo);
  void refreshStoreTabBadges(bool canWatchVideo);
  static void updateSummonHint();

  // Values on which the store's badge depends. update() checks in each frame whether they have changed.
  struct Circumstances {
    bool canWatchVideo = false, summonIsFree = false;
    int64_t goodsUntil = 0;
    friend bool operator==(const Circumstances&, const Circumstances&) = default;
  };
  Circumstances m_circumstances;
  int64_t m_previousStoreFOMOTimestamp = -1, m_previousStoreIVITimestamp = -1;
  bool m_giftBadge = false, m_fomoBadge = false, m_bosshuntVendorBadge = false;
};
}  // namespace PlayerView
