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
using App::make;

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
      {addSystem<FightTrace>, make<&Binder::NewSkillSystem>, make<&Binder::SquadPerkSystem>,
       make<&Binder::BerserkSystem>, make<&Binder::BuffSystem>, make<&Binder::BlinkSystem>,
       make<&Binder::BoostSystem>, make<&Binder::FrenzySystem>, make<&Binder::SuperFrenzySystem>,
       addSystem<SkillResets>, make<&Binder::SkillBreakSystem>, make<&Binder::DeathSystem>,
       make<&Binder::HealthSystem>, make<&Binder::CharacterSpawningSystem>, make<&Binder::PerkSystem>});
}
}  // namespace GameLogic
