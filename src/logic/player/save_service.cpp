#include "logic/player/save_service.h"

#include "logic/binder.h"
#include "logic/commands/execute.h"
#include "logic/commands/online.h"
#include "logic/player/feature_locker.h"

namespace GameLogic {
void SaveService::update() {
  if (m_nextSave <= 0 || !Binder::FeatureLocker->IsFeatureUnlocked(data::FeatureType::AutoSaving)) return;
  m_nextSave -= clock().delta;
  if (m_nextSave <= 0) execute(CmdSavePlayerDataToOnlineStorage());
}
}  // namespace GameLogic
