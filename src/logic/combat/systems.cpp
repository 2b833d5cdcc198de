#include "logic/combat/systems.h"

#include "logic/binder.h"
#include "logic/characters/character_pool.h"
#include "logic/combat/berserk_system.h"
#include "logic/combat/blink_system.h"
#include "logic/combat/boost_system.h"
#include "logic/combat/buff_system.h"
#include "logic/combat/character_spawning_system.h"
#include "logic/combat/death_system.h"
#include "logic/combat/fight_trace.h"
#include "logic/combat/frenzy_system.h"
#include "logic/combat/health_system.h"
#include "logic/combat/projectile.h"
#include "logic/combat/skill_break_system.h"
#include "logic/combat/skill_resets.h"
#include "logic/combat/super_frenzy_system.h"
#include "logic/perks/perk_system.h"
#include "logic/skills/skill_system.h"
#include "logic/squad/squad_perk_system.h"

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
       createSystem<&Binder::HealthSystem>, createSystem<&Binder::CharacterSpawningSystem>,
       createSystem<&Binder::PerkSystem>});
}
}  // namespace GameLogic
