#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/events/shop_events.h"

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
GameplayEvents& gameplayEvents() { return singleInstance<GameplayEvents>(); }
PlayerEvents& playerEvents() { return singleInstance<PlayerEvents>(); }
ShopEvents& shopEvents() { return singleInstance<ShopEvents>(); }
}  // namespace GameLogic
