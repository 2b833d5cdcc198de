#pragma once
#include "engine/screens/image.h"
#include "player/items/item_instance.h"
#include "player/rewards/reward.h"
#include "ui/ceremonies/ceremony_reveal.h"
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
class PlayerLevelUpCeremonyMenu : public Shows<menus::NewRank, CeremonyReveal> {
 public:
  static constexpr int diamonds = 5;
  Ref<SmartText> DescriptionText, DiamondRewardText, EnergyRewardText;
  Ref<LevelUpAnimator> Level;
  Ref<SceneObject> DiamondRewardRoot, Button;
  Ref<SceneObject> EnergyRewardRoot;  // appears if the rank raises the maximum of energy
  FIELDS(BackgroundOverlay, Banderoll, TitleText, Ray1, Ray2, DescriptionText, DiamondRewardText,
         EnergyRewardText, Level, DiamondRewardRoot, Button, EnergyRewardRoot)

  void onPreShow() override;
  Routine<> onShow() override;
  void onButtonClicked();

 private:
  std::vector<Ref<SceneObject>> parts() const override;
  int m_deltaMaxEnergy = 0;  // by how much the new rank raises the maximum of energy
  CALLS(onButtonClicked)
  COMPONENT(PlayerLevelUpCeremonyMenu)
};

class ItemUnlockCeremonyMenu : public Shows<menus::NewItem, CeremonyReveal> {
 public:
  Ref<SceneObject> ItemRoot, Button;
  Ref<Image> ItemIcon;
  Ref<SmartText> ItemName, ItemLevel;
  Ref<SceneObject> Stars;
  FIELDS(BackgroundOverlay, Banderoll, TitleText, Ray1, Ray2, ItemRoot, Button, ItemIcon, ItemName, ItemLevel,
         Stars)
  void onPreShow() override;
  Routine<> onShow() override;

 private:
  std::vector<Ref<SceneObject>> parts() const override;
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

 private:
  void showNextTip();
  COMPONENT(LocationEndCeremonyMenu)
};

// Shows the picture of one reward.
class IAPPopupRewardCell : public Component {
 public:
  Ref<Image> Icon;
  Ref<SmartText> Description;
  FIELDS(Icon, Description)
  void InitForReward(const GameLogic::Reward&);
  COMPONENT(IAPPopupRewardCell)
};

// Shows the pictures of several rewards at once. Nothing in the game uses it yet.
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
