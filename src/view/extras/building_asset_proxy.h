#pragma once
#include "data/world/city_scene.h"
#include "engine/scene/component.h"

namespace PlayerView {
// Shows the house `m_buildingId`. Only content/Gallery uses this class so far.
class BuildingAssetProxy : public Component {
 public:
  Ref<SceneObject> m_container;
  RowOf<data::BuildingData> m_buildingId;
  bool m_loadOnAwake = false;

  void Refresh();
  void SubstituteProxy(std::string buildingId);
  FIELDS(m_container, m_buildingId, m_loadOnAwake)
  CALLS(SubstituteProxy)
  COMPONENT(BuildingAssetProxy)

 private:
  void created() override;
  Ref<SceneObject> m_building;
};
}  // namespace PlayerView
