#include "core/root/context.h"

#include "engine/scene/scene_object.h"

namespace App {
Routine<> Context::initialize() {
  if (!m_hasPools)
    m_persistentObjectPools.clear();  // removes the pools of an earlier start of the game that did not finish
  co_await MapBindings(!m_hasPools);
  m_hasPools = true;
  onInitialize();
}

void Context::cleanup() {
  while (!object().children().empty()) object().children().back()->destroyNow();
  OnCleanup();
}

void Context::forceResetObjectPools() {
  for (auto& pool : m_persistentObjectPools) pool->forceReturnAll();
}
}  // namespace App
