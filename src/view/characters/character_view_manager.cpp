#include "view/characters/character_view_manager.h"

#include <array>

#include "data/characters/bodies.h"
#include "data/config/gameplay.h"
#include "data/looks/art_resource_system.h"
#include "engine/scene/scene.h"
#include "logic/binder.h"
#include "logic/characters/character.h"
#include "logic/characters/physics_body.h"
#include "logic/combat/buff_system.h"
#include "logic/events/flow_events.h"
#include "logic/events/skill_events.h"
#include "view/binder.h"
#include "view/effects/effect_system.h"

namespace PlayerView {
using GameLogic::CharacterInstance;

void CharacterViewManager::enabled() {
  auto& events = GameLogic::combatEvents();
  on(events.CharacterSpawned, &CharacterViewManager::onSpawned);
  on(events.CharacterPreDestroyed, &CharacterViewManager::onPreDestroyed);
  on(events.CharacterMeleeAttackStarted, &CharacterViewManager::onMeleeAttackStarted);
  on(events.CharacterRangedAttackStarted, &CharacterViewManager::onRangedAttackStarted);
  on(events.CharacterDealtDamage, &CharacterViewManager::onDealtDamage);
  on(events.CharacterKilled, &CharacterViewManager::onKilled);
  on(events.CharacterFades, &CharacterViewManager::onFades);
  on(events.CharacterRevived, &CharacterViewManager::onRevived);
  on(events.CharacterConditionChanged, &CharacterViewManager::onConditionChanged);
  on(events.BuffStarted, &CharacterViewManager::onBuffChanged);
  on(events.BuffEnded, &CharacterViewManager::onBuffChanged);
  on(GameLogic::skillEvents().SkillBreakActivated, &CharacterViewManager::onSkillBroken);
  on(GameLogic::skillEvents().CharacterSkillPlayActivated, &CharacterViewManager::onSkillPlayed);
  on(GameLogic::flowEvents().MonsterTransitionInStarted, &CharacterViewManager::onEnters);
  on(GameLogic::flowEvents().MonsterTransitionOutStarted, &CharacterViewManager::onLeaves);
}

void CharacterViewManager::disabled() {
  for (auto& [character, view] : m_characterToCharacterViewMapping) {
    if (view) Binder::CharacterViewPool->returnObject(*view, view->CharacterPrefab);
  }
  m_characterToCharacterViewMapping.clear();
}

Ref<CharacterView> CharacterViewManager::getCharacterViewForCharacter(Character character) const {
  const auto found = m_characterToCharacterViewMapping.find(character.get());
  return found == m_characterToCharacterViewMapping.end() ? nullptr : found->second;
}

void CharacterViewManager::onSpawned(Character character) {
  auto& view = Binder::CharacterViewPool->getObject(character->Prefab());
  view.initialize(character, false);
  view.object().name = "CharacterView_" + character->Id;
  view.object().setActive(true);
  const SceneObject& body = character->PhysicsBody->object();
  view.object().setPosition(body.position());
  view.object().setRotation(body.rotation());
  view.setVisibility(body.active());
  m_characterToCharacterViewMapping[character.get()] = view;
  if (character->IsBoss) {
    const float small = App::ConfigGameplay::SPAWN_ENTRY_START_SCALE;
    view.object().setLocalScale({small, small, small});
  }
  SetCharacterScale(character, character->IsPlayerCharacter);
  // A monster that holds a city against its own kind has other colours.
  const auto* own = character->IsCityBoss ? character->Character->MonsterData : nullptr;
  const auto* colours = own ? Binder::ArtResources->MonsterMaterials.GetMonsterMaterials(own->m_id) : nullptr;
  if (colours) view.tint(colours->Tint);
}

void CharacterViewManager::SetCharacterScale(Character character, bool instant) {
  const auto view = getCharacterViewForCharacter(character);
  if (!view) return;
  const float scale = App::ConfigGameplay::GetCharacterScale(character->IsBoss) * character->EvoScale() *
                      GameLogic::getTargetViewScaleForCharacter(*character);
  view->scale(scale, instant ? 0 : App::ConfigGameplay::SPAWN_ENTRY_DURATION);
}

void CharacterViewManager::onPreDestroyed(Character character) {
  const auto view = getCharacterViewForCharacter(character);
  m_characterToCharacterViewMapping.erase(character.get());
  if (view) Binder::CharacterViewPool->returnObject(*view, view->CharacterPrefab);
}

void CharacterViewManager::send(Character character, AnimationTriggerEvent event) const {
  const auto view = getCharacterViewForCharacter(character);
  if (view && view->Animation) view->Animation->Send(event);
}

void CharacterViewManager::onMeleeAttackStarted(const GameLogic::MeleeAttack& attack) {
  send(attack.source, AnimationTriggerEvent::MELEE);
}
void CharacterViewManager::onRangedAttackStarted(const GameLogic::RangedAttack& attack) {
  send(attack.source, AnimationTriggerEvent::RANGE);
}
// Pinpricks do not make it flash.
void CharacterViewManager::onDealtDamage(const GameLogic::DealtDamage& damage) {
  constexpr double noticed = 0.03;  // of its life
  const auto view = getCharacterViewForCharacter(damage.target);
  if (view && damage.amount >= damage.target->MaxLife() * noticed) view->flash();
}

void CharacterViewManager::onKilled(const GameLogic::Kill& kill) {
  send(kill.target, AnimationTriggerEvent::CHARACTER_KILLED);
  if (kill.instant) return;
  send(kill.target, AnimationTriggerEvent::DEATH);
  const auto view = getCharacterViewForCharacter(kill.target);
  if (!view || kill.target->IsPersistent) return;
  if (kill.target->IsBoss) view->fallAside();
  const auto& body = data::bodyOf(kill.target->Prefab());
  playAt(*view, body.m_deathEffect, body.m_deathEffectScale);
  if (!kill.target->IsBoss || !kill.killer) return;
  playAt(*view, data::EffectType::explosion_extra_explosion_blue, 2);  // one wave after the other
  playAt(*view, data::EffectType::explosion_extra_explosion_blue);
}

void CharacterViewManager::playAt(const CharacterView& view, data::EffectType effect, float size) const {
  Binder::EffectSystem->playEffectStatic(view.object().position(), effect,
                                         size * view.object().world().scale.x);
}

void CharacterViewManager::onFades(Character character) {
  const auto view = getCharacterViewForCharacter(character);
  if (!view) return;
  const auto& body = data::bodyOf(character->Prefab());
  view->shrinkAway(body.m_deathDespawnDelay);
  playAt(*view, data::EffectType::Enemy_Spawn_Short, body.m_smokeEffectScale);
}

void CharacterViewManager::onEnters(Character character) {
  send(character, AnimationTriggerEvent::CHARACTER_ENTERED);
}
// The fallen have been seen to fall.
void CharacterViewManager::onLeaves(Character character) {
  if (character && !character->IsDead) send(character, AnimationTriggerEvent::CHARACTER_EXITED);
}

void CharacterViewManager::onRevived(Character character) {
  send(character, AnimationTriggerEvent::HERO_REVIVED);
}

void CharacterViewManager::onBuffChanged(Character character, Ref<GameLogic::Buff> buff) {
  if (buff->ViewScaleModifier != 0) SetCharacterScale(character, false);
}

// Second movements have the same clips.
void CharacterViewManager::onSkillPlayed(Character character, data::SkillAnimationType animation) {
  using enum CharacterAnimationTrigger;
  const auto view = getCharacterViewForCharacter(character);
  if (view && view->Animation)
    view->Animation->SendTrigger(std::array{SKILL0, SKILL1, SKILL2}[size_t(animation) % 3]);
}

void CharacterViewManager::onSkillBroken(Character boss) {
  if (const auto view = getCharacterViewForCharacter(boss))
    playAt(*view, data::EffectType::explosion_extra_explosion_blue);
}

void CharacterViewManager::onConditionChanged(Character character, data::CharacterCondition condition,
                                              bool hasItNow) {
  const auto view = getCharacterViewForCharacter(character);
  if (condition != data::CharacterCondition::Stun || !view || !view->Animation || character->IsDead) return;
  view->Animation->SendTrigger(hasItNow ? CharacterAnimationTrigger::STUN
                                        : CharacterAnimationTrigger::RECOVER);
}
}  // namespace PlayerView
