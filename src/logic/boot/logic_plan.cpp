#include "logic/boot/logic_plan.h"

#include "logic/binder.h"
#include "logic/characters/character_pool.h"
#include "logic/characters/character_resources.h"
#include "logic/dungeon/dungeon_resources.h"
#include "logic/gameplay/gameplay_state_machine.h"
#include "logic/time/time_system.h"

namespace GameLogic {
using App::make;

LogicPlan gameLogic() {
  LogicPlan plan;
  plan.pools = {makeCharacterPool};
  plan.tables = {fill<&Binder::DungeonResources>, fill<&Binder::CharacterResources>};
  plan.systems = {make<&Binder::GameplayStateMachine>, make<&Binder::TimeSystem>};
  return plan;
}
}  // namespace GameLogic
