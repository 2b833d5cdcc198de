#pragma once
#include "engine/picture/light/lighting.h"
#include "view/city/crowd_cluster.h"
#include "view/city/district.h"

namespace DevTools {
// A district without a fight, which scripts look at:
//   city 7              the seventh of the campaign, from where a monster stands in its street
//   city 7 75           from farther north;  "city 7 above": all of it, from the sky
//   light evening       another mood;  "light evening night 0.5": half-way between two
//   strike              a house in the picture takes a blow
class CityStage : public Component {
 public:
  Ref<SceneObject> Focus;
  Ref<Camera> Eye, Sky;
  Ref<Lighting> Light;
  Ref<SceneObject> Block;               // is filled with houses, if there is one
  Ref<PlayerView::CrowdCluster> Crowd;  // flees from whoever looks

  void show(int number, float place, bool above);
  void strike();

  FIELDS(Focus, Eye, Sky, Light, Block, Crowd)
  COMPONENT(CityStage)

 private:
  void created() override;
  void firstFrame() override;
  void update() override;
  void fillBlock();

  Ref<PlayerView::District> m_district;
};
}  // namespace DevTools
