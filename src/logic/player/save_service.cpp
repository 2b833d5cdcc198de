#include "logic/player/save_service.h"

#include "logic/commands/execute.h"
#include "logic/commands/online.h"

namespace GameLogic {
void SaveService::update() {
  if (m_nextSave <= 0) return;
  m_nextSave -= clock().delta;
  if (m_nextSave <= 0) execute(CmdSavePlayerDataToOnlineStorage());
}
}  // namespace GameLogic
