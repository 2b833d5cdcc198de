#include "fight/boot/logic_plan.h"

#include "fight/boot/server_steps.h"
#include "fight/characters/character_resources.h"
#include "fight/combat/systems.h"
#include "fight/dungeon/dungeon_resources.h"
#include "fight/loot/loot_system.h"
#include "fight/phases/gameplay_state_machine.h"
#include "fight/phases/time_system.h"
#include "fight/statistics/hero_stat_recording_system.h"
#include "player/binder.h"
#include "player/characters/character_skins.h"
#include "player/commands/rank_up.h"
#include "player/items/items.h"
#include "player/missions/mission_system.h"
#include "player/profile/energy.h"
#include "player/profile/feature_locker.h"
#include "player/profile/passive_treasure_gain_system.h"
#include "player/profile/ranks.h"
#include "player/profile/save_service.h"
#include "player/profile/server_news.h"
#include "player/profile/vendor_system.h"
#include "player/time/server_time.h"

namespace GameLogic {
using App::createSystem;

LogicPlan gameLogicPlan() {
  LogicPlan plan;
  if (Binder::OnlineServiceManager) addServerSteps(plan);
  plan.tables = {
      createInBinder<&Binder::DungeonResources>,       createInBinder<&Binder::CharacterResources>,
      createInBinder<&Binder::CharacterSkinResources>, createInBinder<&Binder::LevelUpRules>,
      createInBinder<&Binder::FeatureLocker>,          [](App::Context&) { checkItemIdsAreUnique(); }};
  plan.systems = {createSystem<&Binder::GameplayStateMachine>,
                  createSystem<&Binder::TimeSystem>,
                  createSystem<&Binder::System<ServerTime>>,
                  createSystem<&Binder::SaveService>,
                  createSystem<&Binder::ServerAnswers>,
                  createSystem<&Binder::HeroStatRecordingSystem>,
                  createSystem<&Binder::LootSystem>,
                  createSystem<&Binder::MissionSystem>,
                  createSystem<&Binder::VendorSystem>,
                  createSystem<&Binder::PassiveTreasureGainSystem>,
                  createSystem<&Binder::RenewableResourceSystem>,
                  createSystem<&Binder::System<RankSystem>>};
  addFightSystems(plan);
  return plan;
}
}  // namespace GameLogic
