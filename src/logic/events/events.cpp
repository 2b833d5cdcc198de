#include "logic/events/collection_events.h"
#include "logic/events/combat_events.h"
#include "logic/events/flow_events.h"
#include "logic/events/gameplay_events.h"
#include "logic/events/player_events.h"
#include "logic/events/shop_events.h"
#include "logic/events/skill_events.h"

namespace GameLogic {
namespace {
// They live as long as the program: listeners leave by themselves, also at a hard reset.
template <class Events>
Events& only() {
  static Events events;
  return events;
}
}  // namespace

CollectionEvents& collectionEvents() { return only<CollectionEvents>(); }
CombatEvents& combatEvents() { return only<CombatEvents>(); }
FlowEvents& flowEvents() { return only<FlowEvents>(); }
GameplayEvents& gameplayEvents() { return only<GameplayEvents>(); }
PlayerEvents& playerEvents() { return only<PlayerEvents>(); }
ShopEvents& shopEvents() { return only<ShopEvents>(); }
SkillEvents& skillEvents() { return only<SkillEvents>(); }
}  // namespace GameLogic
