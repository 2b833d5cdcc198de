#include "logic/events/collection_events.h"
#include "logic/events/combat_events.h"
#include "logic/events/flow_events.h"
#include "logic/events/gameplay_events.h"
#include "logic/events/player_events.h"
#include "logic/events/shop_events.h"
#include "logic/events/skill_events.h"

namespace GameLogic {
namespace {
// Returns the only object of the type Events. It needs no reset when the game restarts: listeners unsubscribe
// by themselves.
template <class Events>
Events& singleInstance() {
  static Events events;
  return events;
}
}  // namespace

CollectionEvents& collectionEvents() { return singleInstance<CollectionEvents>(); }
CombatEvents& combatEvents() { return singleInstance<CombatEvents>(); }
FlowEvents& flowEvents() { return singleInstance<FlowEvents>(); }
GameplayEvents& gameplayEvents() { return singleInstance<GameplayEvents>(); }
PlayerEvents& playerEvents() { return singleInstance<PlayerEvents>(); }
ShopEvents& shopEvents() { return singleInstance<ShopEvents>(); }
SkillEvents& skillEvents() { return singleInstance<SkillEvents>(); }
}  // namespace GameLogic
