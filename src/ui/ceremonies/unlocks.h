#pragma once
#include "engine/screens/image.h"
#include "logic/items/item_instance.h"
#include "logic/rewards/reward.h"
#include "ui/menus/menu.h"
#include "ui/openings/ceremonies.h"
#include "ui/widgets/progress_bar.h"

// Ceremonies for one thing at a time.
namespace PlayerView {
std::string rankUpTip();  // that the monsters may grow with it, as soon as they can

// Counts ranks: its bar fills once for each, and ends where the player stands.
class LevelUpAnimator : public Component {
 public:
  Ref<Text> m_LevelText;
  Ref<SceneObject> m_maxLevelToggle;  // there are no more
  Ref<AnimatedProgressBar> m_progressBar;
  FIELDS(m_LevelText, m_maxLevelToggle, m_progressBar)

  void Initialise(double duration, int levelUpCount);  // of each; the last ones up to now
  void Animate() { start(m_counting, count()); }

 private:
  Routine<> count();
  double m_duration = 0;
  int m_currentRank = 0, m_levelUpCount = 0;
  RoutineHandle m_counting;
  COMPONENT(LevelUpAnimator)
};

// The player's rank, and a few gems for it.
class PlayerLevelUpCeremonyMenu : public Shows<menus::NewRank> {
 public:
  static constexpr int diamonds = 5;
  Ref<Text> DescriptionText, DiamondRewardText, EnergyRewardText;
  Ref<LevelUpAnimator> Level;
  Ref<SceneObject> EnergyRewardRoot;  // if it allows for more
  FIELDS(DescriptionText, DiamondRewardText, EnergyRewardText, Level, EnergyRewardRoot)

  void onPreShow() override;
  Routine<> onShow() override;
  void onCleanup() override;  // pays, whatever has closed it
  void _Collect();            // and the run is over

 private:
  CALLS(_Collect)
  COMPONENT(PlayerLevelUpCeremonyMenu)
};

class ItemUnlockCeremonyMenu : public Shows<menus::NewItem> {
 public:
  Ref<Image> ItemIcon;
  Ref<Text> ItemName, ItemLevel;
  Ref<SceneObject> Stars;
  FIELDS(ItemIcon, ItemName, ItemLevel, Stars)
  void onPreShow() override;

 private:
  CALLS(_Close)
  COMPONENT(ItemUnlockCeremonyMenu)
};

// On the way to another place: how far it is, and something worth knowing, each time something else.
class LocationEndCeremonyMenu : public Shows<menus::Travel> {
 public:
  Ref<Text> LoadingText, DidYouKnowText;
  Ref<SceneObject> HighlightsRoot;  // only on an ordinary way
  Ref<Image> Fill;
  FIELDS(LoadingText, DidYouKnowText, HighlightsRoot, Fill)

  void onPreShow() override;
  bool AllowsClosingViaBackButton() const override { return false; }
  void onLoadProgress(float share);
  COMPONENT(LocationEndCeremonyMenu)
};

// Several rewards at a glance.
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
