#include "view/extras/building_asset_proxy.h"

#include "engine/motion/model.h"
#include "player/tables/database.h"

namespace PlayerView {
DEFINE_COMPONENT(BuildingAssetProxy)

void BuildingAssetProxy::created() {
  if (m_loadOnAwake) Refresh();
}

void BuildingAssetProxy::Refresh() {
  if (m_buildingId.empty() || !m_container) return;
  if (m_building) m_building->destroyNow();
  const auto* row = GameLogic::tableRow<data::BuildingDatabase>(m_buildingId);
  if (!row) return;
  m_building = m_container->addChild(m_buildingId);
  m_building->add<Model>().file = row->m_prefab;
}

void BuildingAssetProxy::SubstituteProxy(std::string buildingId) {
  m_buildingId = std::move(buildingId);
  Refresh();
}
}  // namespace PlayerView
