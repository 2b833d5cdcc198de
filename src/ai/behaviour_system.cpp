#include "ai/behaviour_system.h"

#include <algorithm>

#include "core/numbers/list_utils.h"
#include "data/config/gameplay.h"
#include "engine/system/random.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/queries.h"
#include "fight/events/combat_events.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/profile/player.h"

namespace AiView {
using namespace GameLogic;

namespace {
constexpr float supportIntervalShare = 0.25f;

// Whether the AI skips this character now. Inactive monsters of the squad wait until the district's boss
// comes.
bool isBenched(const CharacterInstance& character) {
  if (!character.PhysicsBody->isEnabled()) return true;
  if (isBossFight()) return false;
  return (character.IsMonster && !character.IsPrimaryPlayerCharacter()) ||
         (character.IsPet && player().squad.ActivePet.get() != &character);
}
}  // namespace

void AiBehaviourSystem::enabled() {
  on(gameplayEvents().GameplayStarted, &AiBehaviourSystem::onGameplayStarted);
  on(gameplayEvents().GameplayEnded, &AiBehaviourSystem::onGameplayEnded);
  on(combatEvents().CharacterSpawned, &AiBehaviourSystem::onCharacterSpawned);
  on(combatEvents().CharacterPreDestroyed, &AiBehaviourSystem::removeAiBehaviour);
  on(combatEvents().PlayerActiveCharacterChanged, &AiBehaviourSystem::ResetTargets);
  on(combatEvents().PlayerActiveCharacterSwitched, &AiBehaviourSystem::ResetTargets);
}

// Creates the character's behaviour, unless it already has one.
void AiBehaviourSystem::addAiBehaviour(Fighter character) {
  if (std::ranges::count(m_behaviours, character, [](auto& mind) { return mind.behaviour->Character; }))
    return;
  auto behaviour = makeBehaviour(*character);
  if (!behaviour) return;
  constexpr float interval = App::ConfigGameplay::AI_UPDATE_INTERVAL;
  if (character->IsSupport) {
    constexpr float shorter = interval * supportIntervalShare;
    m_behaviours.push_back({std::move(behaviour), shorter, shorter * 0.95f});
    return;
  }
  // Start the timers at random values, so that characters that appear together do not all act in one frame.
  m_behaviours.push_back(
      {std::move(behaviour), interval, gameRandom().between(interval * 0.75f, interval * 0.95f)});
  const double perSecond = character->AttacksPerSecond();
  character->AttackCooldownTimer = perSecond > 0 ? float(gameRandom().fraction() / perSecond) : 0;
}

void AiBehaviourSystem::removeAiBehaviour(Fighter character) {
  const auto found =
      std::ranges::find(m_behaviours, character, [](auto& mind) { return mind.behaviour->Character; });
  if (found != m_behaviours.end())
    ListUtils::FastErase(m_behaviours, static_cast<size_t>(found - m_behaviours.begin()));
}

void AiBehaviourSystem::update() {
  if (!activeRun()) return;
  const float time = float(clock().delta);
  // Use an index and no iterator: a decision can destroy characters, which changes m_behaviours.
  for (size_t i = 0; i < m_behaviours.size(); ++i) {
    const auto behaviour = m_behaviours[i].behaviour;
    if (!behaviour->Character || isBenched(*behaviour->Character)) continue;
    const float interval = m_behaviours[i].TickInterval;
    int ticks = 0;
    for (m_behaviours[i].TickTimeLeft -= time; m_behaviours[i].TickTimeLeft <= 0; ++ticks)
      m_behaviours[i].TickTimeLeft += interval;
    for (; ticks > 0 && behaviour->Character; --ticks) tick(*behaviour, interval);
  }
}

void AiBehaviourSystem::tick(AiBehaviour& behaviour, float dt) {
  behaviour.preUpdate(dt);
  CharacterInstance& character = *behaviour.Character;
  const auto state = activeRun() ? activeRun()->CurrentGameplayState : GameplayState::UNDETERMINED;
  const bool isCeremony = state == GameplayState::START_CEREMONY_STEP1;
  if (!activeRoom() || (!isCeremony && state != GameplayState::ACTION)) {
    CmdSetCharacterVelocityAndFacing(character, {}, character.PhysicsBody->object().forward());
    character.IsInAttackMode = false;
    return;
  }
  if (character.IsExecutingSkill) return;
  if (isCeremony || character.IsDead) {
    character.IsInAttackMode = false;
    return;
  }
  character.AttackCooldownTimer -= dt;
  if (character.isAttacking() || character.AttackCooldownTimer > 0 || character.ExternallyControlled.on())
    return;
  if (character.Stunned()) {
    character.IsInAttackMode = false;
    return;
  }
  behaviour.update(dt);
}

void AiBehaviourSystem::onGameplayStarted(Ref<ActiveDungeon>) {
  const auto persistent = GameLogic::Binder::GameState.PersistentCharacters;
  for (auto& character : persistent) addAiBehaviour(character);
}
void AiBehaviourSystem::onGameplayEnded(Ref<ActiveDungeon>) {
  const auto persistent = GameLogic::Binder::GameState.PersistentCharacters;
  for (size_t i = persistent.size(); i-- > 0;) removeAiBehaviour(persistent[i]);
}

void AiBehaviourSystem::onCharacterSpawned(Fighter character) {
  addAiBehaviour(character);
  // Let all defenders choose their targets again: a new helper can draw them away from the monster.
  if (character->IsSupport) ResetTargets(character);
}

void AiBehaviourSystem::ResetTargets(Fighter) {
  for (auto& character : allCharacters()) {
    if (character && !character->IsPlayerCharacter) CmdSetCharacterTarget(*character, {});
  }
}
}  // namespace AiView
