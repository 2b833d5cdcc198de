#pragma once
#include <functional>
#include <string_view>

#include "logic/player/monster_instance_data.h"
#include "ui/news/badge_system.h"
#include "view/events.h"

namespace data {
enum class FeatureType : int;
enum class MenuContentType : int;
enum class PotionType : int;
struct SkillTreeNodeData;
}  // namespace data
namespace GameLogic {
class ActiveDungeon;
class Reward;
struct ResourceGain;
}  // namespace GameLogic

namespace PlayerView {
// Decides which buttons say that something is new, free or within reach behind them.
class BadgeRules : public Component {
 public:
  std::function<bool()> isVideoAvailable = [] { return false; };  // whoever shows videos says so

  void RefreshHUDStoreBadge();
  void RefreshMissionBadge();
  void RefreshHUDMonsterBadge();
  void RefreshInboxBadge();
  void RefreshUpgradeBadges();
  void RefreshPrestigeBadge();
  void RefreshBossHuntBadges();
  void RefreshSkillBadges(const GameLogic::MonsterInstanceData&, bool evolved, bool levelUp);
  // The badge of a monster's skill goes when none of its tree is left.
  void RefreshSkillHudBadgeVisibility(std::string_view monsterId);
  bool CheckForNewBossHuntEvent();

 private:
  using MonsterData = Ref<GameLogic::MonsterInstanceData>;
  using Rewards = std::vector<GameLogic::Reward>;
  void created() override;
  void enabled() override;
  void loadAll();
  void onGameStateInitialized();
  void onResourcesGained(const GameLogic::ResourceGain&);
  void onPotionsGained(data::PotionType, int amount);
  void onFeatureUnlocked(data::FeatureType);
  void onMissionSetStarted();
  void onMonsterLevelUp(MonsterData);
  void onMonsterEvoUp(MonsterData, const Rewards&);
  void onMonsterEvoTierUp(MonsterData, const Rewards&);
  void onSkillUpgraded(MonsterData, const data::SkillTreeNodeData&);
  void onPrestigeBuffPurchased(const std::string&, int) { refreshPrestige(); }
  void onGachaRewarded(const Rewards&, bool) { RefreshHUDStoreBadge(); }
  void onMaterialsGained(const std::string&, int, int) { RefreshHUDMonsterBadge(); }
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>) { CheckForNewBossHuntEvent(); }
  void onMenuChanged(const MenuPlace& left, const MenuPlace& entered);
  void onTabChanged(data::MenuContentType, int current, int previous);

  BadgeState& badge(std::string_view id) const;
  void set(std::string_view id, const BadgeChange&) const;
  void clear(std::string_view id, bool keepsSeen = false) const;
  void unsee(std::string_view id) const { badge(id).Seen = false; }
  void checkNewStoreSet();
  void checkNewGift(bool video);
  void showStoreButton(bool video);
  void showStoreTabs(bool video);
  void refreshPrestige();
  void refreshSkill(const GameLogic::MonsterInstanceData&, size_t skill, bool evolved, bool levelUp);
  void onMenuLeft(const MenuPlace&);
  void onMenuEntered(const MenuPlace&);

  // For each of the squad's stats: the next level, and a perk, can be paid.
  struct Affordable {
    bool buff = false, perk = false;
  };
  std::array<Affordable, 3> m_squad;
  bool m_prestigeBoost = false;
  int64_t m_previousStoreFOMOTimestamp = -1, m_previousStoreIVITimestamp = -1, m_eventID = 0;
  bool m_giftBadge = false, m_fomoBadge = false, m_bosshuntVendorBadge = false, m_missionsInspected = false;
};
}  // namespace PlayerView
