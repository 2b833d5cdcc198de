#pragma once
#include <functional>

#include "ui/ceremonies/video.h"
#include "ui/news/badge_rules.h"

namespace GameLogic {
struct ResourceGain;
}
namespace PlayerView {
// Whether the machine gives one away, or can be paid. Whoever may draw ten at once saves for them, and is not
// asked to spend it on one.
bool isSummonAdvised();

// The store's button and the tabs behind it: a free summon, new goods, a gift, a hunt's packs.
class StoreBadges : public BadgeRules {
 public:
  std::function<bool()> isVideoAvailable = PlayerView::isVideoAvailable;

  void RefreshHUDStoreBadge();
  void expectHuntPacks();  // a new hunt has begun

 private:
  void created() override;
  void enabled() override;
  void update() override;
  void refresh() override { RefreshHUDStoreBadge(); }
  void onResourcesGained(const GameLogic::ResourceGain&);
  void onLeft(const MenuPlace&) override;
  void onEntered(const MenuPlace&) override;
  void onTab(data::MenuContentType, int current, int previous) override;

  void checkNewStoreSet();
  void checkNewGift(bool video);
  void showStoreButton(bool video);
  void showStoreTabs(bool video);
  static void updateSummonHint();

  // What changes without any deed of the player's
  struct Circumstances {
    bool isOnline = false, summonIsFree = false;
    int64_t goodsUntil = 0;
    friend bool operator==(const Circumstances&, const Circumstances&) = default;
  };
  Circumstances m_circumstances;
  int64_t m_previousStoreFOMOTimestamp = -1, m_previousStoreIVITimestamp = -1;
  bool m_giftBadge = false, m_fomoBadge = false, m_bosshuntVendorBadge = false;
};
}  // namespace PlayerView
