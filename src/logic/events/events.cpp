#include "logic/events/collection_events.h"
#include "logic/events/combat_events.h"
#include "logic/events/flow_events.h"
#include "logic/events/gameplay_events.h"
#include "logic/events/player_events.h"
#include "logic/events/shop_events.h"
#include "logic/events/skill_events.h"

namespace GameLogic {
namespace {
// Returns the only object with these events. It lives as long as the program, also during a hard reset:
// listeners end their subscriptions by themselves.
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
