#pragma once
#include "engine/picture/light/lighting.h"
#include "view/city/crowd_cluster.h"
#include "view/city/district.h"

namespace DevTools {
// Shows a district without a fight, for the commands "city" and "strike".
class CityStage : public Component {
 public:
  Ref<SceneObject> Focus;
  Ref<Camera> Eye, Sky;
  Ref<Lighting> Light;
  Ref<SceneObject> Block;               // if set, the stage starts with houses here and without a district
  Ref<PlayerView::CrowdCluster> Crowd;  // if set, these people run away from the scene object `Focus`

  void show(int number, float place, bool above);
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
}  // namespace DevTools
