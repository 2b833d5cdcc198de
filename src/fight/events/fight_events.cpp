#include "fight/events/combat_events.h"
#include "fight/events/flow_events.h"
#include "fight/events/skill_events.h"

namespace GameLogic {
CombatEvents& combatEvents() {
  static CombatEvents events;
  return events;
}
FlowEvents& flowEvents() {
  static FlowEvents events;
  return events;
}
SkillEvents& skillEvents() {
  static SkillEvents events;
  return events;
}
}  // namespace GameLogic
