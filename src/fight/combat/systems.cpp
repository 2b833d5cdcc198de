#include "fight/combat/systems.h"

#include "fight/buffs/boost_system.h"
#include "fight/buffs/buff_system.h"
#include "fight/characters/character_pool.h"
#include "fight/combat/berserk_system.h"
#include "fight/combat/blink_system.h"
#include "fight/combat/character_spawning_system.h"
#include "fight/combat/death_system.h"
#include "fight/combat/fight_trace.h"
#include "fight/combat/frenzy_system.h"
#include "fight/combat/health_system.h"
#include "fight/combat/projectile.h"
#include "fight/combat/skill_break_system.h"
#include "fight/combat/skill_resets.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/perks/perk_system.h"
#include "fight/skills/skill_system.h"
#include "fight/squad/squad_perk_system.h"
#include "player/binder.h"

namespace GameLogic {
using App::createSystem;

namespace {
template <class System>
void addSystem(App::Context& context) {
  context.createPersistentGameObject<System>();
}
}  // namespace

void addFightSystems(LogicPlan& plan) {
  plan.pools.insert(plan.pools.end(), {makeCharacterPool, makeProjectilePool});
  plan.systems.insert(
      plan.systems.end(),
      {addSystem<FightTrace>, createSystem<&Binder::NewSkillSystem>, createSystem<&Binder::SquadPerkSystem>,
       createSystem<&Binder::BerserkSystem>, createSystem<&Binder::BuffSystem>,
       createSystem<&Binder::BlinkSystem>, createSystem<&Binder::BoostSystem>,
       createSystem<&Binder::FrenzySystem>, createSystem<&Binder::SuperFrenzySystem>, addSystem<SkillResets>,
       createSystem<&Binder::SkillBreakSystem>, createSystem<&Binder::DeathSystem>,
       createSystem<&Binder::HealthSystem>,
       createSystem<&Binder::CharacterSpawningSystem>, createSystem<&Binder::PerkSystem>});
}
}  // namespace GameLogic
