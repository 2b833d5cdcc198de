#include "logic/player/save_service.h"

#include "data/enums/feature_type.h"
#include "logic/binder.h"
#include "logic/commands/execute.h"
#include "logic/commands/online.h"
#include "logic/player/feature_locker.h"

namespace GameLogic {
namespace {
Routine<> save() { co_await CmdSavePlayerDataToOnlineStorage(); }
}  // namespace

void SaveService::update() {
  if (m_saving.running() || !Binder::FeatureLocker->IsFeatureUnlocked(data::FeatureType::AutoSaving)) return;
  const bool isQueued = m_nextSave > 0;
  if (isQueued) m_nextSave -= clock().delta;
  m_unsaved += clock().unscaledDelta;  // time also passes for who shops while the fight stands still
  if ((isQueued && m_nextSave <= 0) || m_unsaved >= LongestDelay) m_saving = execute(save());
}

void saveSoon() {
  if (Binder::SaveService) Binder::SaveService->QueueSave();
}
void saveAtOnce() {
  if (Binder::SaveService) Binder::SaveService->SaveAtOnce();
}
}  // namespace GameLogic
