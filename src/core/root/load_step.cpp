#include "core/root/load_step.h"

#include "core/root/binder.h"
#include "core/root/splash.h"
#include "engine/loop/trace.h"

namespace App {
namespace {
LoadStep s_loadStep{};
}

void SetLoadStep(LoadStep step) {
  s_loadStep = step;
  trace("LoadStep", {{"name", nameOf(step)}});
  if (Binder::Splash) Binder::Splash->UpdateProgressBar(step);
  Binder::EventBus.LoadStepReached(step);
}

LoadStep GetLoadStep() { return s_loadStep; }
}  // namespace App
