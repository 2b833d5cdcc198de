#pragma once
#include <optional>

#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "player/items/items.h"
#include "ui/menus/menu.h"

// Parts of screens that the game never opens: a list of dungeons, and a menu for boss fights.
namespace PlayerView {
// Shows the name of the current boss over the fight.
class BossFightMenu : public Menu {
 public:
  Ref<SmartText> Title;
  FIELDS(entrance, m_panel, ContentAreaTm, m_titleText, m_closeButton, Title)

  Routine<> preShowRoutine(MenuEntry) override;
  void onGoButtonClicked() {}  // nothing calls it yet
  CALLS(onGoButtonClicked)
  COMPONENT(BossFightMenu)
};

// A dungeon in the list. It is grey if it is locked.
class DungeonCell : public Component {
 public:
  Ref<::Button> Button;
  Ref<Image> Background, LeftIcon, LockIcon, BossRadialProgressionImage;
  Ref<SceneObject> BossProgressionRoot;
  Ref<SmartText> Title1, Title2;
  FIELDS(Button, Background, LeftIcon, LockIcon, BossRadialProgressionImage, BossProgressionRoot, Title1,
         Title2)

  void refresh(std::string dungeonId, bool unlocked);
  void onButtonClicked();

 private:
  std::string DungeonId;
  Sprite m_origBgSprite;
  CALLS(onButtonClicked)
  COMPONENT(DungeonCell)
};

// Shows one thing that the player can find in a dungeon. A tap opens a tooltip.
class DungeonEncounterCell : public Component {
 public:
  Ref<Image> Icon;
  Ref<SceneObject> Stars, RandomIconRoot;
  Ref<SmartText> RankRequirement;
  FIELDS(Icon, Stars, RandomIconRoot, RankRequirement)

  struct PossibleFind {
    std::optional<GameLogic::Item> item;
    Sprite sprite;
    int rarity = 0;
    bool isRandom = false;
    int rank = 0;  // the player's rank from which he can find this item; below 1: any rank
    bool rankReached = true;
    // Sorts the rarest finds first. With the same rarity, finds with an `item` come first, in the order of
    // getItems().
    bool operator<(const PossibleFind&) const;
  };
  void initialize(PossibleFind);
  void onButtonClicked();

 private:
  PossibleFind m_find;
  CALLS(onButtonClicked)
  COMPONENT(DungeonEncounterCell)
};
}  // namespace PlayerView
