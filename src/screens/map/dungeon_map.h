#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "ui/menus/menu.h"
#include "ui/widgets/auto_scroll.h"

// An older map of the campaign, which no button opens any more.
namespace PlayerView {
// A point of the map: a district, or a present.
class MapNode : public Component {
 public:
  Ref<Button> Point;
  Ref<Image> Icon;
  Ref<SceneObject> BossIcon, ParticleEffect, OpenEffect;
  Ref<SmartText> Text;
  FIELDS(Point, Icon, BossIcon, ParticleEffect, OpenEffect, Text)

  std::string DungeonId, RewardId;  // one of the two is set, the other is empty
  bool Unlocked = false;

  void initialize(std::string dungeonOrRewardId);
  bool IsDungeonNode() const { return !DungeonId.empty(); }
  bool isClaimed() const;
  void refresh(bool unlocked);
  Routine<> playUnlockingEffect();
  void openPreview();  // shows details of the dungeon or present at this point of the map

 private:
  void enabled() override;
  COMPONENT(MapNode)
};

// A map with districts and presents.
class MapMenu : public Menu {
 public:
  Ref<CustomScrollRect> ScrollRect;
  Ref<SceneObject> MapNodes;  // has a child for each point, named like its dungeon or reward
  FIELDS(entrance, hidesFight, m_panel, ContentAreaTm, m_titleText, m_closeButton, ScrollRect, MapNodes)

  void refreshMapNodes();
  // Despite its name, returns the index in nodes() of the first unclaimed present; 0 if there is none.
  int getLastCompletedMapNodexIndex() const;
  const std::vector<Ref<MapNode>>& nodes() const { return m_mapNodes; }

  Routine<> preShowRoutine(MenuEntry) override;
  Routine<> showRoutine() override;
  void onRefresh() override;

 private:
  void created() override;
  bool mapNodeIsPendingForUnlockVisualization(size_t index) const;
  // Returns the scroll position that centres this point: 0 is the bottom of the map, 1 the top.
  float getNormalizedVerticalScrollPositionForMapNode(const MapNode&) const;
  // Despite its name, scrolls to the first district or present that is not claimed.
  void instantCenterOnLastCompletedNode();
  Routine<> nodeUnlockVisualizationRoutine(size_t index);

  std::vector<Ref<MapNode>> m_mapNodes;
  RoutineHandle m_unlocking;
  COMPONENT(MapMenu)
};
}  // namespace PlayerView
