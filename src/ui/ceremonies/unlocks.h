#pragma once
#include "engine/screens/image.h"
#include "logic/items/item_instance.h"
#include "logic/rewards/reward.h"
#include "ui/menus/menu.h"

// Ceremonies for one thing at a time.
namespace PlayerView {
namespace menus {
using data::MenuType, data::MenuContentType;
struct NewRank {
  static constexpr auto menu = MenuType::PlayerLevelUpCeremonyMenu;
  static constexpr auto content = MenuContentType::NONE;
};
struct NewItem {
  static constexpr auto menu = MenuType::ItemUnlockCeremonyMenu;
  static constexpr auto content = MenuContentType::NONE;
  GameLogic::ItemInstance item;
};
struct Travel {
  static constexpr auto menu = MenuType::LocationEndCeremonyMenu;
  static constexpr auto content = MenuContentType::NONE;
  bool IsRetirement = false;
  std::string CustomText = {};
};
}  // namespace menus

// The player's rank, and a few gems for it.
class PlayerLevelUpCeremonyMenu : public MenuContent {
 public:
  static constexpr int diamonds = 5;
  Ref<Text> DescriptionText, DiamondRewardText, EnergyRewardText, Level;
  Ref<SceneObject> EnergyRewardRoot;  // if it allows for more
  FIELDS(DescriptionText, DiamondRewardText, EnergyRewardText, Level, EnergyRewardRoot)

  void onPreShow(const std::any&) override;
  void onCleanup() override;  // pays, whatever has closed it

 private:
  CALLS(_Close)
  COMPONENT(PlayerLevelUpCeremonyMenu)
};

class ItemUnlockCeremonyMenu : public MenuContent {
 public:
  Ref<Image> ItemIcon;
  Ref<Text> ItemName, ItemLevel;
  Ref<SceneObject> Stars;
  FIELDS(ItemIcon, ItemName, ItemLevel, Stars)
  void onPreShow(const std::any&) override;

 private:
  CALLS(_Close)
  COMPONENT(ItemUnlockCeremonyMenu)
};

// On the way to another place: how far it is, and something worth knowing, each time something else.
class LocationEndCeremonyMenu : public MenuContent {
 public:
  Ref<Text> LoadingText, DidYouKnowText;
  Ref<SceneObject> HighlightsRoot;  // only on an ordinary way
  Ref<Image> Fill;
  FIELDS(LoadingText, DidYouKnowText, HighlightsRoot, Fill)

  void onPreShow(const std::any&) override;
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
