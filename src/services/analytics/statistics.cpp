#include "engine/scene/scene_object.h"
#include "services/analytics/attribution_manager.h"
#include "services/analytics/district_reports.h"
#include "services/analytics/tracking.h"
#include "services/binder.h"

namespace Service {
void startAnalytics(SceneObject& root) {
  SceneObject& object = root.addChild("Statistics");
  Binder::System<Analytics> = object.add<Analytics>();
  Binder::System<AttributionManager> = object.add<AttributionManager>();
  Binder::System<Tracking> = object.add<Tracking>();
  object.add<DistrictReports>();
}
}  // namespace Service
