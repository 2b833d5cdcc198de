#include "view/effects/fight_effects.h"

#include <algorithm>

#include "data/config/gameplay.h"
#include "data/enums/effect_type.h"
#include "data/enums/perk_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/skill_type.h"
#include "data/world/city_scene.h"
#include "engine/scene/scene.h"
#include "fight/buffs/buff_system.h"
#include "fight/characters/perks.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/attack.h"
#include "fight/combat/projectile.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/flow_events.h"
#include "platform/device/performance.h"
#include "player/characters/character.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "view/binder.h"
#include "view/effects/effect_system.h"
#include "view/room/boss_fight_geometry.h"
#include "view/room/room_view.h"

namespace PlayerView {
using data::EffectType;
using data::PerkType;

void FightEffects::enabled() {
  auto& combat = GameLogic::combatEvents();
  on(combat.CharacterDealtDamage, &FightEffects::onDealtDamage);
  on(combat.ProjectileSpawned, &FightEffects::onProjectileSpawned);
  on(combat.ProjectileCollided, &FightEffects::onProjectileCollided);
  on(combat.ProjectilePreDestroy, &FightEffects::endEffectsFollowing);
  on(combat.CharacterSpawned, &FightEffects::onCharacterSpawned);
  on(combat.CharacterPreBlink, &FightEffects::onCharacterPreBlink);
  on(combat.BuffStarted, &FightEffects::onBuffChanged);
  on(combat.BuffEnded, &FightEffects::onBuffChanged);
  on(GameLogic::playerEvents().ResourcesGained, &FightEffects::onResourcesGained);
  auto& gameplay = GameLogic::gameplayEvents();
  on(gameplay.GameplayStarted, &FightEffects::onGameplayStarted);
  on(gameplay.GameplayEnded, &FightEffects::onGameplayEnded);
  on(GameLogic::flowEvents().FloorProgression, &FightEffects::onFloorProgression);
  on(gameplay.GameplayStateChangeStarted, &FightEffects::updateWeather);
}

// ---- Hits, shots and coins

// Shows where a melee attack has hit. The attacks of each monster have an effect of their own, and so do
// shots.
void FightEffects::onDealtDamage(const GameLogic::DealtDamage& blow) {
  using data::DamageType;
  if (blow.target && blow.target->IsBoss && blow.source && blow.source->IsPrimaryPlayerCharacter())
    showHitOnBoss(blow);
  const bool isMain = blow.damageType == DamageType::Melee;
  if (!blow.target || !(isMain || blow.damageType == DamageType::Cleave)) return;
  const Vector3 middle = blow.target->position() + Vector3{0, 0.6f + blow.target->Radius() * 0.5f, 0};
  const bool isHeavy = isMain && blow.source && GameLogic::isHeavyBlow(*blow.source);
  const float strength = blow.critted ? 1.5f : isHeavy ? 1.35f : isMain ? 1 : 0.6f;
  const float size = blow.source ? std::max(0.6f, blow.source->EvoScale()) : 1;
  const auto* monster = blow.source ? blow.source->Character->MonsterData : nullptr;
  if (isMain && monster)
    Binder::EffectSystem->playNamed(monster->m_id + "_blows",
                                    {blow.target->position(), {}, Vector3{1, 1, 1} * (strength * size)});
  // On a boss, showHitOnBoss() shows where the leader hits. Another burst there would hide the blow.
  if (!blow.target->IsBoss)
    Binder::EffectSystem->playEffectStatic(middle, EffectType::MonsterAttackHit, strength * size);
}

// Shows where the leader's blow or skill meets the boss. The heavier the hit, the larger the burst; its
// colour is that of the damage number.
void FightEffects::showHitOnBoss(const GameLogic::DealtDamage& blow) {
  constexpr int most = 2;  // bursts of each kind at the same time: some skills hit many times a second
  const bool isMain = blow.damageType == data::DamageType::Melee;
  if (!isMain && !blow.skill) return;
  const char* effect = blow.critted ? "hits_boss_critically" : blow.skill ? "skill_hits_boss" : "hits_boss";
  if (Binder::EffectSystem->countPlaying(effect) >= most) return;
  const float size = blow.target->Size() * (GameLogic::isHeavyBlow(*blow.source) ? 1.25f : 1);
  Binder::EffectSystem->playNamed(effect,
                                  {contactWithBoss(blow.source, blow.target), {}, Vector3{1, 1, 1} * size});
}

namespace {
float sizeFactorOf(const data::ProjectileData& shot) {
  return shot.m_startSizeMultiplier > 0 ? shot.m_startSizeMultiplier : 1;
}
}  // namespace

void FightEffects::onProjectileSpawned(Ref<GameLogic::Projectile> projectile) {
  const auto& shot = projectile->Data();
  SceneObject& object = projectile->object();
  Binder::EffectSystem->playEffectFollow(object, shot.m_vfxName, sizeFactorOf(shot));
  Binder::EffectSystem->playEffectStatic(object.position(), shot.m_vfxSpawnName, sizeFactorOf(shot),
                                         object.forward());
}

void FightEffects::onProjectileCollided(Ref<GameLogic::Projectile> projectile, Ref<Collider>) {
  const auto& shot = projectile->Data();
  Binder::EffectSystem->playEffectStatic(projectile->object().position(), shot.m_vfxHitName,
                                         sizeFactorOf(shot), -projectile->Velocity);
}

// Removes the effects that follow a shot when the shot ends.
void FightEffects::endEffectsFollowing(Ref<GameLogic::Projectile> projectile) {
  Binder::EffectSystem->endEffectsFollowing(projectile->object());
}

// Shows coins that burst out of the place where the player has won them, such as a killed defender.
void FightEffects::onResourcesGained(const GameLogic::ResourceGain& gain) {
  // Heaps of coins at the same time: those of a crowd would hide the fight.
  const int most = GameLogic::isBossFight() ? 3 : 6;
  if (gain.type != data::ResourceType::Coin || !gain.worldPt || gain.amount <= 0) return;
  auto& effects = *Binder::EffectSystem;
  if (effects.countPlaying("coins_burst") < most)
    effects.playNamed("coins_burst", {*gain.worldPt, {}, {1, 1, 1}});
}

// ---- Characters that appear or teleport

void FightEffects::onCharacterSpawned(Character character) {
  auto& effects = *Binder::EffectSystem;
  SceneObject& body = character->PhysicsBody->object();
  if (character->IsCritter)
    effects.playEffectStatic(character->getHeadLevelWorldPos(), EffectType::CritterSummon);
  if (character->isPlayerClone()) {
    using namespace App::ConfigGameplay;
    const double left = character->FutureTimeOfDeath - clock().fixedTime - 1;
    const auto smoke = effects.playEffectFollow(body, EffectType::Skill_CloneSmoke, 1,
                                                character->FutureTimeOfDeath > 0 ? float(left) : -1);
    const PerkType stone = GameLogic::getVisualRunestonePerkType(*character, data::SkillType::Clone);
    if (smoke && stone == PerkType::SkillUpgradeClone4)
      smoke->setColorParameters(CLONE_COOLDOWN_MATERIAL_COLOR);
    if (smoke && stone == PerkType::SkillUpgradeClone3) smoke->setColorParameters(CLONE_DECOY_MATERIAL_COLOR);
    if (smoke && stone == PerkType::SkillUpgradeClone1) smoke->setColorParameters(CLONE_HEAL_MATERIAL_COLOR);
  }
  if (character->Character->Type == data::CharacterType::Dragon) onCharacterPreBlink(character);
  if (character->IsBoss) {
    constexpr float large = 1.333f;
    if (GameLogic::getPerkInstanceCount(*character, PerkType::BossResistWeaponDamage) > 0)
      effects.playEffectFollow(body, EffectType::Skill_Shield, large);
    if (GameLogic::getPerkInstanceCount(*character, PerkType::BossResistSkillDamage) > 0)
      effects.playEffectFollow(body, EffectType::Skill_ShieldMagic, large);
  }
  refreshCharacterAuraEffects(character);
}

void FightEffects::onCharacterPreBlink(Character character) {
  if (character->Character->Type == data::CharacterType::Dragon)
    Binder::EffectSystem->playEffectStatic(character->getHeadLevelWorldPos(),
                                           EffectType::Projectile_Fireball_Hit);
}

// ---- Auras round characters

void FightEffects::onBuffChanged(Character character, Ref<GameLogic::Buff>) {
  if (character) refreshCharacterAuraEffects(character);
}

void FightEffects::refreshCharacterAuraEffects(Character character) {
  if (!character->IsPlayerCharacter && !character->IsBoss) return;
  const auto hasPerk = [&](PerkType perk) { return GameLogic::getPerkInstanceCount(*character, perk) > 0; };
  const auto hasBuff = [&](PerkType perk) { return bool(GameLogic::getBuffFromPerk(*character, perk)); };
  using enum PerkType;
  refreshAuraEffect(character, EffectType::GenericGlow2,
                    character->IsPrimaryPlayerCharacter() && GameLogic::isSuperFrenzyActive());
  refreshAuraEffect(character, EffectType::Aura_Ice, hasPerk(AuraIce) || hasPerk(BossAuraIce));
  constexpr PerkType stronger[] = {AuraDamageBonus, AuraArmorBonus, AuraLowHpArmor,   AuraLowHpAttackSpeed,
                                   AuraLowHpDamage, AuraLowHpDodge, AuraFullHpDamage, BossAuraDamageOverTime};
  refreshAuraEffect(character, EffectType::Aura_DamageBonus, std::ranges::any_of(stronger, hasBuff));
  if (!character->isPlayerClone()) return;
  const PerkType stone = GameLogic::getVisualRunestonePerkType(*character, data::SkillType::Clone);
  refreshAuraEffect(character, EffectType::Aura_Healing, stone == SkillUpgradeClone1);
  refreshAuraEffect(character, EffectType::Aura_Decoy, stone == SkillUpgradeClone3);
  refreshAuraEffect(character, EffectType::Aura_Mana, stone == SkillUpgradeClone4);
}

void FightEffects::refreshAuraEffect(Character character, EffectType type, bool auraActive) {
  auto& effects = *Binder::EffectSystem;
  const auto running = effects.getFollowParticleSystem(character, type);
  if (!auraActive) return effects.stopFollowEffect(running);
  constexpr float aroundBosses = 1.75f;
  if (!running)
    effects.playEffectFollow(character->PhysicsBody->object(), type, character->IsBoss ? aroundBosses : 1);
}

// ---- Weather of the district

void FightEffects::onGameplayStarted(Ref<GameLogic::ActiveDungeon> run) {
  PlayWeather(*run);
  if (const auto monster = GameLogic::activeMonster()) refreshCharacterAuraEffects(monster);
}
void FightEffects::onGameplayEnded(Ref<GameLogic::ActiveDungeon>) {
  StopWeather();
  if (platform::performance().LowMemoryMode()) Binder::ParticleEffectPool->forceReturnAll();
}
void FightEffects::onFloorProgression() {
  if (const auto run = GameLogic::activeRun()) PlayWeather(*run);
}

void FightEffects::updateWeather(GameLogic::GameplayState, GameLogic::GameplayState to) {
  if (to == GameLogic::GameplayState::BOSS_FIGHT && GameLogic::activeRun())
    PlayWeather(*GameLogic::activeRun());
  if (to == GameLogic::GameplayState::BOSS_START) StopWeather();
}

void FightEffects::PlayWeather(const GameLogic::ActiveDungeon& run) {
  StopWeather();
  const std::string id = GameLogic::player().squad.BerserkActive ? RoomCamera::frenzyMood : run.MoodId;
  const auto* mood = GameLogic::tableRow<data::MoodDatabase>(id);
  if (mood && mood->WeatherEffect != EffectType::NONE && Binder::RoomView)
    m_activeWeather = Binder::EffectSystem->playEffectFollow(*Binder::RoomView->RoomCamera->WeatherTransform,
                                                             mood->WeatherEffect);
}

void FightEffects::StopWeather() {
  if (m_activeWeather) m_activeWeather->SetForceKill();
  m_activeWeather = {};
}
}  // namespace PlayerView
