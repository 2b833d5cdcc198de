#include "logic/boot/logic_plan.h"

#include "logic/binder.h"
#include "logic/boot/server_steps.h"
#include "logic/characters/character_resources.h"
#include "logic/characters/character_skins.h"
#include "logic/combat/systems.h"
#include "logic/commands/rank_up.h"
#include "logic/dungeon/dungeon_resources.h"
#include "logic/gameplay/gameplay_state_machine.h"
#include "logic/items/items.h"
#include "logic/missions/mission_system.h"
#include "logic/player/energy.h"
#include "logic/player/feature_locker.h"
#include "logic/player/hero_stat_recording_system.h"
#include "logic/player/passive_treasure_gain_system.h"
#include "logic/player/ranks.h"
#include "logic/player/save_service.h"
#include "logic/player/server_news.h"
#include "logic/player/vendor_system.h"
#include "logic/rewards/loot_system.h"
#include "logic/time/server_time.h"
#include "logic/time/time_system.h"

namespace GameLogic {
using App::createSystem;

LogicPlan gameLogicPlan() {
  LogicPlan plan;
  if (Binder::OnlineServiceManager) addServerSteps(plan);
  plan.tables = {
      createInBinder<&Binder::DungeonResources>,       createInBinder<&Binder::CharacterResources>,
      createInBinder<&Binder::CharacterSkinResources>, createInBinder<&Binder::LevelUpRules>,
      createInBinder<&Binder::FeatureLocker>,          [](App::Context&) { checkItemIdsAreUnique(); }};
  plan.systems = {
      createSystem<&Binder::GameplayStateMachine>, createSystem<&Binder::TimeSystem>,
      createSystem<&Binder::System<ServerTime>>,   createSystem<&Binder::SaveService>,
      createSystem<&Binder::ServerAnswers>,        createSystem<&Binder::HeroStatRecordingSystem>,
      createSystem<&Binder::LootSystem>,           createSystem<&Binder::MissionSystem>,
      createSystem<&Binder::VendorSystem>,         createSystem<&Binder::PassiveTreasureGainSystem>,
      createSystem<&Binder::EnergySystem>,         createSystem<&Binder::System<RankSystem>>};
  addFightSystems(plan);
  return plan;
}
}  // namespace GameLogic
