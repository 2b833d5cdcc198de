#pragma once
#include "engine/scene/routine.h"

namespace PlayerView::BossIntroTimeline {
// Brings the boss into the street, and places the squad round it. Shows the boss in a cutscene; during a
// frenzy, two jaws snap shut instead.
Routine<> DoBossIntro();
}  // namespace PlayerView::BossIntroTimeline
