#pragma once
#include "engine/screens/image.h"
#include "player/items/item_instance.h"
#include "player/rewards/reward.h"
#include "ui/menus/menu.h"
#include "ui/openings/ceremonies.h"
#include "ui/widgets/progress_bar.h"

// Screens for a new rank, a new item or several rewards, and a loading screen.
namespace PlayerView {
// Animates the ranks that the player has gained: a bar fills once for each, and ends at his present
// experience.
class LevelUpAnimator : public Component {
 public:
  Ref<SmartText> m_LevelText;
  Ref<SceneObject> m_maxLevelToggle;  // shown when the player has reached the highest rank
  Ref<AnimatedProgressBar> m_progressBar;
  FIELDS(m_LevelText, m_maxLevelToggle, m_progressBar)

  void Initialise(double secondsPerRank, int gainedRanks);
  void Animate() { start(m_counting, count()); }

 private:
  Routine<> count();
  double m_duration = 0;
  int m_currentRank = 0, m_levelUpCount = 0;
  RoutineHandle m_counting;
  COMPONENT(LevelUpAnimator)
};

// Shows the player's new rank, and gives him a few gems. Nothing in the game opens it yet.
class PlayerLevelUpCeremonyMenu : public Shows<menus::NewRank> {
 public:
  static constexpr int diamonds = 5;
  Ref<SmartText> DescriptionText, DiamondRewardText, EnergyRewardText;
  Ref<LevelUpAnimator> Level;
  Ref<SceneObject> EnergyRewardRoot;  // shown if the rank raises the maximum of energy
  FIELDS(DescriptionText, DiamondRewardText, EnergyRewardText, Level, EnergyRewardRoot)

  void onPreShow() override;
  Routine<> onShow() override;
  void onCleanup() override;  // gives the player the gems for his new rank, however the menu was closed
  void _CloseAndReloadDistrict();

 private:
  CALLS(_CloseAndReloadDistrict)
  COMPONENT(PlayerLevelUpCeremonyMenu)
};

class ItemUnlockCeremonyMenu : public Shows<menus::NewItem> {
 public:
  Ref<Image> ItemIcon;
  Ref<SmartText> ItemName, ItemLevel;
  Ref<SceneObject> Stars;
  FIELDS(ItemIcon, ItemName, ItemLevel, Stars)
  void onPreShow() override;

 private:
  CALLS(_Close)
  COMPONENT(ItemUnlockCeremonyMenu)
};

// Covers the screen while another city loads. Nothing in the game opens this menu yet.
class LocationEndCeremonyMenu : public Shows<menus::Travel> {
 public:
  Ref<SmartText> LoadingText, DidYouKnowText;
  // Decoration: a large picture behind the texts. Hidden during a prestige, and if `menus::Travel` has a
  // `CustomText`.
  Ref<SceneObject> HighlightsRoot;
  Ref<Image> Fill;
  FIELDS(LoadingText, DidYouKnowText, HighlightsRoot, Fill)

  void onPreShow() override;
  bool AllowsClosingViaBackButton() const override { return false; }
  void onLoadProgress(float share);
  COMPONENT(LocationEndCeremonyMenu)
};

// Shows the prizes of several rewards at once. Nothing in the game uses it yet.
class RewardedPopupContent : public MenuContent {
 public:
  Ref<SceneObject> RewardsGrid;
  FIELDS(RewardsGrid)
  void InitRewardGrid(const std::vector<GameLogic::Reward>&);
  std::string title() const override;

 private:
  CALLS(_Close)
  COMPONENT(RewardedPopupContent)
};
}  // namespace PlayerView
