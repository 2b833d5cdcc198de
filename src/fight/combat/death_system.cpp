#include "fight/combat/death_system.h"

#include <algorithm>
#include <chrono>

#include "data/characters/bodies.h"
#include "data/characters/prefabs.h"
#include "data/config/app.h"
#include "data/enums/skill_type.h"
#include "engine/system/random.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/death.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/profile/player.h"

namespace GameLogic {
void DeathSystem::enabled() {
  on(combatEvents().CharacterDealtDamage, &DeathSystem::onDealtDamage);
  on(skillEvents().CharacterSkillExecuted, &DeathSystem::killDefenderAfterItsBlast);
  on(gameplayEvents().GameplayStateChanged, &DeathSystem::killDefendersAtPhaseChange);
}

void DeathSystem::onDealtDamage(const DealtDamage& blow) {
  if (blow.target->CurrentHp > 0) return;
  killCharacter(*blow.target, {.killer = blow.source,
                               .critted = blow.critted,
                               .fromSkill = blow.fromSkill,
                               .damageType = blow.damageType,
                               .skill = blow.skill});
}

// Not in use yet: the game never raises CharacterSkillExecuted.
void DeathSystem::killDefenderAfterItsBlast(const SkillExecutionStats& use) {
  if (use.character->IsPlayerCharacter || use.skillType != data::SkillType::Blast) return;
  killCharacter(*use.character, {.killer = use.character});
}

void DeathSystem::killDefendersAtPhaseChange(GameplayState, GameplayState to) {
  if (to == GameplayState::RETIREMENT) killAllNonPersistentCharacters(true, false);
  if (to != GameplayState::BOSS_START) return;
  killAllNonPersistentCharacters(false, false);
  for (auto& character : allCharacters()) {
    if (character && character->Prefab() == data::CharacterPrefab::ChampionClone) killCharacter(*character);
  }
}

void DeathSystem::killAllNonPersistentCharacters(bool includeSupportCharacters, bool instantDestruction) {
  for (auto& character : allCharacters()) {
    if (!character || character->IsPersistent || (character->IsSupport && !includeSupportCharacters))
      continue;
    killCharacter(*character, {.instant = instantDestruction});
  }
}

void DeathSystem::killCharacter(CharacterInstance& character, const Death& death) {
  const auto lying = std::ranges::find(m_bodies, Ref(character), &Body::character);
  if (lying != m_bodies.end()) {
    if (death.instant) lying->secondsBeforeShrinking = lying->secondsOfShrinking = 0;
    return;
  }
  if (character.IsDead) return;
  CmdKillCharacter(character, death);
  if (character.IsPersistent) return;
  const auto& body = data::bodyOf(character.Prefab());
  const float remains = gameRandom().between(body.m_deathRemainMin, body.m_deathRemainMax);
  m_bodies.push_back({.character = character,
                      .secondsBeforeShrinking = death.instant ? 0 : remains,
                      .secondsOfShrinking = death.instant ? 0 : body.m_deathDespawnDelay});
}

void DeathSystem::fixedStep() {
  killExpiredHelpers();
  const float time = float(clock().delta);
  for (auto& body : m_bodies) {
    const bool waited = body.secondsBeforeShrinking > 0;
    body.secondsBeforeShrinking -= time;
    if (body.secondsBeforeShrinking > 0) continue;
    if (waited) combatEvents().DeadBodyShrinks(body.character);
    body.secondsOfShrinking -= time;
  }
  for (size_t i = m_bodies.size(); i-- > 0;) {
    if (m_bodies[i].character && m_bodies[i].secondsOfShrinking > 0) continue;
    const auto character = m_bodies[i].character;
    m_bodies.erase(m_bodies.begin() + ptrdiff_t(i));
    if (character) CmdDestroyCharacter(*character);
  }
}

void DeathSystem::update() {
  if (m_queuedKills.empty()) return;
  using namespace std::chrono;
  const auto quality = App::ConfigDevice::DeviceQuality();
  const milliseconds most{quality == App::DeviceQualityType::High  ? 2
                          : quality == App::DeviceQualityType::Med ? 3
                                                                   : 4};
  const auto began = steady_clock::now();
  while (!m_queuedKills.empty() && floor<milliseconds>(steady_clock::now() - began) <= most) {
    const Kill kill = m_queuedKills.front();
    combatEvents().CharacterKilled(kill);
    // Remove the kill only after its event: when the queue is empty, other code can remove the dead
    // characters.
    m_queuedKills.pop_front();
  }
}

// Kills helpers whose time is over, and all helpers when the monster dies. Never kills pets.
void DeathSystem::killExpiredHelpers() {
  const auto monster = activeMonster();
  const double now = clock().fixedTime;
  for (auto& character : allCharacters()) {
    if (!character || character->IsDead || !character->IsSupport || character->IsPet) continue;
    const bool isOver = character->FutureTimeOfDeath > 0 && now >= character->FutureTimeOfDeath;
    if (isOver || (monster && monster->IsDead)) killCharacter(*character, {.killer = character});
  }
}
}  // namespace GameLogic
