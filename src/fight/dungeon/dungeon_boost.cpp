#include "fight/dungeon/dungeon_boost.h"

#include "engine/scene/layers.h"
#include "engine/scene/scene_object.h"
#include "fight/buffs/boosts.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/events/combat_events.h"

namespace GameLogic {
void DungeonBoost::initialize(Vector3 spawnWorldPt, DungeonBoostProperties properties) {
  Properties = std::move(properties);
  object().tag = Tags::DUNGEON_BOOST;
  object().setPosition(spawnWorldPt);
  if (activeRoom()) activeRoom()->ActiveDungeonBoosts.push_back(this);
}

void DungeonBoost::enabled() { on(combatEvents().GroundStruck, &DungeonBoost::activateIfStruck); }

void DungeonBoost::update() {
  if (m_destroyWhenOffscreen && !IsOnscreen) destroy();
}

void DungeonBoost::activateIfStruck(const GroundStruck& blow) {
  if (!Properties.ActivatesWhenHit || !blow.source || !blow.source->IsPlayerCharacter) return;
  const Vector3 place = object().position();
  const bool isMet = blow.area.radius > 0
                         ? blow.area.reaches(place, Properties.Radius)
                         : groundDistance(place, blow.centre) <= blow.radius + Properties.Radius;
  if (isMet) activate(blow.skill);
}

void DungeonBoost::activate(Ref<Skill> skill) {
  if (m_numActivations >= Properties.NumActivationsMax) return;
  ++m_numActivations;
  CmdActivateDungeonBoost(*this, skill);
}

void DungeonBoost::destroy() {
  combatEvents().DungeonBoostPreDestroy(this);
  if (activeRoom()) std::erase(activeRoom()->ActiveDungeonBoosts, this);
  object().destroy();
}
}  // namespace GameLogic
