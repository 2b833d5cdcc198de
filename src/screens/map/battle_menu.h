#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "player/characters/fighter.h"
#include "ui/menus/menu.h"
#include "ui/widgets/auto_scroll.h"
#include "ui/widgets/fades.h"
#include "ui/widgets/progress_bar.h"

namespace GameLogic {
struct Dungeon;
}

// An older map of all areas, which no button opens any more. Only tests and samples for developers show it.
namespace PlayerView {
// The picture of an area: its city, and the clouds that cover it until it is explored.
class MapCellDynamicContent : public Component {
 public:
  Ref<SceneObject> BackgroundCanvas, OpenContentRoot, LockedContentRoot;
  FIELDS(BackgroundCanvas, OpenContentRoot, LockedContentRoot)

  void reset();  // puts the clouds back over the area
  void setColorTint(bool dim, float duration = 0);
  void openLockedContent(float duration);
  bool IsAnimating() const;

 private:
  void created() override;
  Routine<> dimImages(bool dim, float duration);
  // The images that can be dimmed, each with its normal colour.
  std::vector<std::pair<Ref<Image>, Colour>> m_dimmableImages;
  std::vector<Tween> m_clouds;
  RoutineHandle m_colorTintRoutine;
  COMPONENT(MapCellDynamicContent)
};

class BattleMenu;

// An area of the map. Clouds cover the area until the player has explored it.
class MapCell : public Component {
 public:
  Ref<SceneObject> DynamicContentRoot, BottomClouds, TopClouds, OpenContentRoot, ProgressBarRoot;
  Ref<SmartText> OpenName, EventInfoText, LockedName, ExploreCost, LevelRequirementText, AreaRequirementText;
  Ref<AnimatedProgressBar> ProgressBar;
  Ref<Image> ButtonIcon, ExploreCostIcon, LevelRequirementIcon, AreaRequirementIcon;
  Ref<CanvasGroupAlphaFading> LockedContentRoot;
  Ref<Button> ExploreButton;
  FIELDS(DynamicContentRoot, BottomClouds, TopClouds, OpenContentRoot, ProgressBarRoot, OpenName,
         EventInfoText, LockedName, ExploreCost, LevelRequirementText, AreaRequirementText, ProgressBar,
         ButtonIcon, ExploreCostIcon, LevelRequirementIcon, AreaRequirementIcon, LockedContentRoot,
         ExploreButton)

  int DungeonNumber = 0;  // number of the dungeon that this cell of the map shows, from 1
  void initialize(PlayerView::BattleMenu&, const GameLogic::Dungeon&);
  // `progress` fills the area's progress bar, from 0 to 1. Below 0 hides the bar.
  void refresh(bool previousAreaCompleted, float progress);
  // Moves the clouds off this area, which the player has just explored.
  void open(float secondsForClouds);
  // Fades in what the player needs to explore this area, in `duration` seconds.
  void fadeInRequirements(float duration);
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

// All areas of the map, in a column that scrolls. The first area is at the bottom.
class BattleMenu : public Menu {
 public:
  Ref<CustomScrollRect> ContentRoot;
  Ref<SceneObject> MapCellRoot;
  FIELDS(entrance, hidesFight, m_panel, ContentAreaTm, m_titleText, m_closeButton, ContentRoot, MapCellRoot)

  void refreshMapCells();
  static bool isAreaBelowCompleted(const MapCell&);
  void centerOnLastPlayedMapCell();
  Ref<MapCell> findCell(int dungeonNumber) const;
  bool isTopCell(const MapCell& cell) const { return m_mapCells.front() == Ref<const MapCell>(cell); }
  // Returns how many areas the cell lies above the last explored area; 0 if none is explored.
  int getDistanceToLastExploredDungeon(const MapCell&) const;

  Routine<> preShowRoutine(MenuEntry) override;
  Routine<> showRoutine() override;

 private:
  void created() override;
  void enabled() override;
  void onDungeonExplored(GameLogic::Fighter, const std::string& dungeonId);
  void refreshNewlyCompletedDungeons();

  std::vector<Ref<MapCell>> m_mapCells;  // the topmost area first
  COMPONENT(BattleMenu)
};
}  // namespace PlayerView
