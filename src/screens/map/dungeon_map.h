#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "ui/menus/menu.h"
#include "ui/widgets/auto_scroll.h"

// An older way into the fight, to which no door leads.
namespace PlayerView {
// A point of the map: a dungeon, or a present for whoever has come so far.
class MapNode : public Component {
 public:
  Ref<Button> Point;
  Ref<Image> Icon;
  Ref<SceneObject> BossIcon, ParticleEffect, OpenEffect;
  Ref<::Text> Text;
  FIELDS(Point, Icon, BossIcon, ParticleEffect, OpenEffect, Text)

  std::string DungeonId, RewardId;  // one of them
  bool Unlocked = false;

  void initialize(std::string id);
  bool IsDungeonNode() const { return !DungeonId.empty(); }
  bool isClaimed() const;
  void refresh(bool unlocked);
  Routine<> burstOpen();
  void choose();  // what a tap does

 private:
  void enabled() override;
  COMPONENT(MapNode)
};

// The street from above. Behind a present that was claimed the way goes on; what has opened since he last
// looked is shown to him.
class MapMenu : public Menu {
 public:
  Ref<CustomScrollRect> ScrollRect;
  Ref<SceneObject> MapNodes;  // a child for each point, called like its dungeon or its reward
  FIELDS(entrance, hidesFight, m_panel, m_contentArea, m_titleText, m_closeButton, ScrollRect, MapNodes)

  void refreshMapNodes();
  int getLastCompletedMapNodexIndex() const;  // the first present that waits; 0: none
  const std::vector<Ref<MapNode>>& nodes() const { return m_mapNodes; }

  Routine<> preShowRoutine(MenuEntry) override;
  Routine<> showRoutine() override;
  void onRefresh() override;

 private:
  void created() override;
  bool isPending(size_t index) const;
  float placeOf(const MapNode&) const;  // of the scrolled map, from below
  void instantCenterOnLastCompletedNode();
  Routine<> reveal(size_t index);

  std::vector<Ref<MapNode>> m_mapNodes;
  RoutineHandle m_revealing;
  COMPONENT(MapMenu)
};
}  // namespace PlayerView
