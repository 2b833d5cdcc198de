#include "ai/ai_context.h"

#include "ai/behaviour_system.h"

namespace AiView {
Routine<> AiViewContext::MapBindings(bool) {
  App::createSystem<&Binder::AiBehaviourSystem>(*this);
  co_return;
}
}  // namespace AiView
