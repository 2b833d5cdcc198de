#pragma once
#include "engine/picture/light/mood_lighting_handler.h"
#include "view/city/crowd_cluster.h"
#include "view/city/district.h"

namespace DebugView {
// A district without a fight. Scripts look at it with these commands:
//   city 7                   shows the seventh district, from a place where monsters fight
//   city 7 75                from a place farther north
//   city 7 above             all of it from above
//   light evening            another mood
//   light evening night 0.5  half-way between two moods
//   strike                   destroys a house in sight
class CityStage : public Component {
 public:
  Ref<SceneObject> Focus;
  Ref<Camera> Eye, Sky;
  Ref<MoodLightingHandler> Light;
  Ref<SceneObject> Block;  // if set, houses are built here, and no district is shown at the start
  Ref<PlayerView::CrowdCluster> Crowd;  // crowd that flees from the object in `Focus`; null: no crowd

  void show(int district, float place, bool fromAbove);
  void destroyNearestHouse();

  FIELDS(Focus, Eye, Sky, Light, Block, Crowd)
  COMPONENT(CityStage)

 private:
  void created() override;
  void firstFrame() override;
  void update() override;
  void buildHouses();

  Ref<PlayerView::District> m_district;
};
}  // namespace DebugView
