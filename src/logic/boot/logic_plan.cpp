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
using App::make;

LogicPlan gameLogic() {
  LogicPlan plan;
  if (Binder::OnlineServiceManager) addServerSteps(plan);
  plan.tables = {fill<&Binder::DungeonResources>,       fill<&Binder::CharacterResources>,
                 fill<&Binder::CharacterSkinResources>, fill<&Binder::LevelUpRules>,
                 fill<&Binder::FeatureLocker>,          [](App::Context&) { checkItems(); }};
  plan.systems = {make<&Binder::GameplayStateMachine>, make<&Binder::TimeSystem>,
                  make<&Binder::System<ServerTime>>,   make<&Binder::SaveService>,
                  make<&Binder::ServerAnswers>,        make<&Binder::HeroStatRecordingSystem>,
                  make<&Binder::LootSystem>,           make<&Binder::MissionSystem>,
                  make<&Binder::VendorSystem>,         make<&Binder::PassiveTreasureGainSystem>,
                  make<&Binder::EnergySystem>,         make<&Binder::System<RankSystem>>};
  addFightSystems(plan);
  return plan;
}
}  // namespace GameLogic
