#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "logic/characters/fighter.h"
#include "ui/menus/menu.h"
#include "ui/widgets/auto_scroll.h"
#include "ui/widgets/fades.h"
#include "ui/widgets/progress_bar.h"

namespace GameLogic {
struct Dungeon;
}

// Another older way into the fight, to which no door leads.
namespace PlayerView {
// How an area looks: its city, and the clouds that part when it is explored.
class MapCellDynamicContent : public Component {
 public:
  Ref<SceneObject> BackgroundCanvas, OpenContentRoot, LockedContentRoot;
  FIELDS(BackgroundCanvas, OpenContentRoot, LockedContentRoot)

  void reset();
  void setColorTint(bool dim, float duration = 0);
  void openLockedContent(float duration);
  bool IsAnimating() const;

 private:
  void created() override;
  Routine<> tint(bool dim, float duration);
  std::vector<std::pair<Ref<Image>, Colour>> m_dimmableImages;  // with their own colours
  std::vector<Tween> m_clouds;
  RoutineHandle m_colorTintRoutine;
  COMPONENT(MapCellDynamicContent)
};

class BattleMenu;

// An area: how it is played, or what it takes to explore it. Farther ones lie under clouds.
class MapCell : public Component {
 public:
  Ref<SceneObject> DynamicContentRoot, BottomClouds, TopClouds, OpenContentRoot, ProgressBarRoot;
  Ref<Text> OpenName, EventInfoText, LockedName, ExploreCost, LevelRequirementText, AreaRequirementText;
  Ref<AnimatedProgressBar> ProgressBar;
  Ref<Image> ButtonIcon, ExploreCostIcon, LevelRequirementIcon, AreaRequirementIcon;
  Ref<CanvasGroupAlphaFading> LockedContentRoot;
  Ref<Button> ExploreButton;
  FIELDS(DynamicContentRoot, BottomClouds, TopClouds, OpenContentRoot, ProgressBarRoot, OpenName,
         EventInfoText, LockedName, ExploreCost, LevelRequirementText, AreaRequirementText, ProgressBar,
         ButtonIcon, ExploreCostIcon, LevelRequirementIcon, AreaRequirementIcon, LockedContentRoot,
         ExploreButton)

  int DungeonNumber = 0;  // its dungeon's id
  void initialize(PlayerView::BattleMenu&, const GameLogic::Dungeon&);
  void refresh(bool previousAreaCompleted, float progress);  // below 0: without a bar
  void open(float duration);                                 // it has just been explored
  void appear(float duration);                               // the one below has
  bool isExplored() const;
  bool IsAnimating() const;

  void onPlayButtonClicked();
  void onExploreButtonClicked();

 private:
  void showLocked(bool previousAreaCompleted);
  void showOpen(float progress);
  Ref<PlayerView::BattleMenu> BattleMenu;
  const GameLogic::Dungeon* m_dungeon = nullptr;
  Ref<MapCellDynamicContent> DynamicContent;
  CALLS(onPlayButtonClicked, onExploreButtonClicked)
  COMPONENT(MapCell)
};

// All areas, one above the other. The first lies at the bottom.
class BattleMenu : public Menu {
 public:
  Ref<CustomScrollRect> ContentRoot;
  Ref<SceneObject> MapCellRoot;
  FIELDS(entrance, hidesFight, m_panel, m_contentArea, m_titleText, m_closeButton, ContentRoot, MapCellRoot)

  void refreshMapCells();
  static bool isAreaBelowCompleted(const MapCell&);
  void centerOnLastPlayedMapCell();
  Ref<MapCell> cellOf(int dungeonNumber) const;
  bool isHighest(const MapCell& cell) const { return m_mapCells.front() == Ref<const MapCell>(cell); }
  int getDistanceToLastExploredDungeon(const MapCell&) const;  // 0 if he has explored none

  Routine<> preShowRoutine(MenuEntry) override;
  Routine<> showRoutine() override;

 private:
  void created() override;
  void enabled() override;
  void onDungeonExplored(GameLogic::Fighter, const std::string& dungeonId);
  void dungeonRankUp();

  std::vector<Ref<MapCell>> m_mapCells;  // from above
  COMPONENT(BattleMenu)
};
}  // namespace PlayerView
