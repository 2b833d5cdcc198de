#include "view/effects/new_effect_system.h"

#include <algorithm>
#include <utility>

#include "data/characters/prefabs.h"
#include "data/enums/audio_source_type.h"
#include "data/looks/sounds.h"
#include "engine/motion/model.h"
#include "engine/scene/scene.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/game_state.h"
#include "view/audio/audio_system.h"
#include "view/audio/monster_voices.h"
#include "view/binder.h"
#include "view/effects/effect_system.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(CharacterVfxLocators)

using data::AudioSourceType;

void NewEffectSystem::enabled() {
  auto& skills = GameLogic::skillEvents();
  on(skills.SkillEffectPlayed, &NewEffectSystem::startOrEndEffect);
  on(skills.SkillEffectEnded, &NewEffectSystem::onEnded);
  on(skills.SkillStopped, &NewEffectSystem::onStopped);
  on(skills.SkillMaterialChanged, &NewEffectSystem::onMaterialChanged);
  on(skills.SkillSoundPlayed, &NewEffectSystem::onSound);
  on(skills.CharacterSkillChargeUpStarted, &NewEffectSystem::onChargeUp);
  on(skills.SkillBreakActivated, &NewEffectSystem::onSkillBroken);
  on(GameLogic::combatEvents().CharacterKilled, &NewEffectSystem::onKilled);
  on(GameLogic::combatEvents().PlayerActiveCharacterSwitched, &NewEffectSystem::endEffectsOfSquadExcept);
}

namespace {
constexpr auto chargeEffect = "charges";  // shows that a boss charges a skill

// Returns the object at which the character's effect plays: a place on its model, or else its physics body.
SceneObject& locatorOrBodyOf(GameLogic::Fighter owner, int locator) {
  const auto view = locator < 0 ? nullptr : Binder::RoomView->getCharacterViewForCharacter(owner);
  const auto places = view ? view->object().findHere<CharacterVfxLocators>() : nullptr;
  const bool isKnown = places && size_t(locator) < places->Locators.size();
  return isKnown && places->Locators[size_t(locator)] ? *places->Locators[size_t(locator)]
                                                      : owner->PhysicsBody->object();
}

// Returns the signal for the skill that the boss charges. It has one, two or three beats, by which the player
// learns to tell the boss's skills apart.
AudioSourceType signalOf(const GameLogic::CharacterInstance& boss) {
  const auto skill =
      std::ranges::find(boss.Skills, boss.ChargedSkill.get(), [](auto& one) { return one.get(); });
  const auto number = skill == boss.Skills.end() ? 1 : skill - boss.Skills.begin() + 1;
  return data::soundNamed("SfxGameplay_BossChargeUp" + std::to_string(number));
}
}  // namespace

// When a boss charges a skill, plays a sound, and shows an effect for as long as the player can interrupt the
// skill.
void NewEffectSystem::onChargeUp(GameLogic::Fighter boss, float chargeTime, float castTime) {
  // Show this effect only on bosses. Other defenders come in crowds, and it is too large for them.
  if (!boss->IsBoss) return;
  const float breakable = chargeTime + castTime;
  startOrEndEffect({.effect = chargeEffect,
                    .source = boss,
                    .target = boss,
                    .isParented = true,
                    .lifespan = breakable,
                    .scale = boss->Size(),
                    .endsWithTarget = true,
                    .endsWithPhase = true});
  // Particles that are emitted only once, such as a ring that closes, must last as long as the effect. They
  // exist already: playNamed() has emitted them.
  for (auto& system : m_playing.back().effect->object().findAllWithin<ParticleSystem>()) {
    for (Particle& particle : system->particles) particle.life = breakable;
  }
  // First the signal that all bosses share, then the boss's own voice, so that neither covers the other.
  constexpr float afterSignal = 0.16f;  // seconds
  // The voice rises until the blow. It is played faster for a short charge, and slower for a long one.
  constexpr float recorded = 1.6f;  // seconds
  const float pitch = std::clamp(recorded / std::max(0.1f, breakable - afterSignal), 0.85f, 1.3f);
  m_chargeSignal = signalOf(*boss);
  Binder::AudioSystem->playSfx(m_chargeSignal);
  Binder::AudioSystem->playSfx(bossSound(boss->Prefab(), "Charges"), {.DelayMin = afterSignal,
                                                                      .DelayMax = afterSignal,
                                                                      .PitchMin = 0.95f * pitch,
                                                                      .PitchMax = 1.05f * pitch});
}

void NewEffectSystem::onSkillBroken(GameLogic::Fighter boss) {
  onEnded(boss, chargeEffect, true);
  Binder::AudioSystem->stopAudioSources(m_chargeSignal);
  Binder::AudioSystem->stopAudioSources(bossSound(boss->Prefab(), "Charges"));
  Binder::AudioSystem->playSfx(AudioSourceType::SfxGameplay_BossSkillBreak);
  // The boss cries out after the blow of the skill that has interrupted it, so that both are heard.
  constexpr float afterBlow = 0.3f;  // seconds
  Binder::AudioSystem->playSfx(bossSound(boss->Prefab(), "Reels"),
                               {.DelayMin = afterBlow, .DelayMax = afterBlow});
  m_dizzy = boss;
}

// Plays a sound while a boss is stunned because its skill was interrupted.
void NewEffectSystem::updateDizzySound() {
  if (m_dizzy && (m_dizzy->IsDead || !m_dizzy->Stunned())) m_dizzy = {};
  const auto room = GameLogic::activeRoom();
  const bool isPaused = GameLogic::isFightHeld() || clock().scale < 0.01;
  if (m_dizzy && room && !room->CompletionTriggered && !isPaused)
    Binder::AudioSystem->playSfxIfNotAlreadyPlaying(AudioSourceType::SfxGameplay_BossStunned);
}

// Starts or ends a visual effect of a skill: `asked.moment` says which.
void NewEffectSystem::startOrEndEffect(const GameLogic::SkillEffect& asked) {
  if (asked.moment == GameLogic::SkillEffect::Triggered) return trigger(asked);
  if (asked.moment == GameLogic::SkillEffect::Outro) return onEnded(asked.source, asked.effect, false);
  const auto owner = asked.target ? asked.target : asked.source;
  if (!owner) return;
  SceneObject& at = locatorOrBodyOf(owner, asked.locator);
  Placement place = at.world();
  place.position += place.rotation * asked.offset;
  place.scale = Vector3{1, 1, 1} * asked.scale;
  const auto effect = Binder::EffectSystem->playNamed(asked.effect, place);
  if (!effect) return;
  if (asked.isParented || asked.locator >= 0) effect->FollowTm = at;
  if (asked.lifespan > 0) effect->ManualDurationTimer = -1;
  m_playing.push_back({.name = asked.effect,
                       .source = asked.source,
                       .target = asked.target,
                       .skill = asked.skill,
                       .isParented = asked.isParented,
                       .endsWithTarget = asked.endsWithTarget,
                       .endsWithPhase = asked.endsWithPhase,
                       .secondsLeft = asked.lifespan,
                       .effect = effect});
}

// If `playingEffect` is still playing, starts its `triggeredEffect`, too.
void NewEffectSystem::trigger(const GameLogic::SkillEffect& playingEffect) {
  const bool runs = std::ranges::any_of(m_playing, [&](auto& playing) {
    return playing.effect && playing.name == playingEffect.effect && playing.source == playingEffect.source;
  });
  if (!runs || playingEffect.triggeredEffect.empty()) return;
  GameLogic::SkillEffect next = playingEffect;
  next.effect = playingEffect.triggeredEffect;
  next.moment = GameLogic::SkillEffect::Starts;
  next.lifespan = 0;
  startOrEndEffect(next);
}

void NewEffectSystem::onEnded(GameLogic::Fighter source, const std::string& name, bool atOnce) {
  for (auto& playing : m_playing) {
    if (!playing.effect || playing.name != name || !(playing.source == source)) continue;
    if (atOnce) {
      playing.effect->ManualDurationTimer = 1e-3f;
    } else {
      playing.effect->stopAndFadeOutParticles();
    }
  }
}

// Ends those effects of a stopped skill that move with the character. Its other effects go on.
void NewEffectSystem::onStopped(Ref<GameLogic::Skill> skill) {
  for (auto& playing : m_playing) {
    if (playing.effect && playing.isParented && playing.skill == skill)
      playing.effect->stopAndFadeOutParticles();
  }
}

// Ends the effects that moved with the dead character.
void NewEffectSystem::onKilled(const GameLogic::Kill& kill) {
  for (auto& playing : m_playing) {
    const bool hangs =
        playing.isParented && (playing.target ? playing.target : playing.source) == kill.target;
    if (playing.effect && hangs) playing.effect->stopAndFadeOutParticles();
  }
  // What the boss was heard doing must not cover its fall.
  if (!kill.target || !kill.target->IsBoss || kill.target->IsBossClone) return;
  Binder::AudioSystem->fadeOutAudioSources(m_chargeSignal, 0.1f);
  for (auto what : {"Charges", "Reels"})
    Binder::AudioSystem->fadeOutAudioSources(bossSound(kill.target->Prefab(), what), 0.1f);
}
// Ends the effects that move with monsters of the squad, except those of the new leader.
void NewEffectSystem::endEffectsOfSquadExcept(GameLogic::Fighter newLeader) {
  for (auto& playing : m_playing) {
    const auto owner = playing.target ? playing.target : playing.source;
    const bool isOfSquad = owner && owner->IsPlayerCharacter && owner->IsMonster;
    if (playing.effect && playing.isParented && isOfSquad && !(owner == newLeader))
      playing.effect->stopAndFadeOutParticles();
  }
}

void NewEffectSystem::lateUpdate() {
  updateDizzySound();
  const float passed = GameLogic::isFightHeld() ? 0 : float(clock().delta);
  const bool isFighting = GameLogic::isFighting();
  std::erase_if(m_playing, [passed, isFighting](auto& playing) {
    const auto& effect = playing.effect;
    if (!effect || !effect->object().isSwitchedOn() || effect->EffectName != playing.name) return true;
    if (!isFighting && std::exchange(playing.endsWithPhase, false)) effect->stopAndFadeOutParticles();
    if (playing.endsWithTarget && (!playing.target || playing.target->IsDead))
      effect->stopAndFadeOutParticles();
    if (playing.secondsLeft > 0 && (playing.secondsLeft -= passed) <= 0) effect->stopAndFadeOutParticles();
    return false;
  });
}

void NewEffectSystem::onMaterialChanged(GameLogic::Fighter character, const std::string& property,
                                        int value) {
  const auto view = Binder::RoomView->getCharacterViewForCharacter(character);
  const auto model = view ? view->object().findWithin<Model>(true) : nullptr;
  if (!model) return;
  eachField(typeOf<Looks>(), &model->looks, [&](const Field& field) {
    if (field.name == property && field.type->kind == Type::Float)
      *static_cast<float*>(field.at) = float(value);
  });
}

void NewEffectSystem::onSound(GameLogic::Fighter, AudioSourceType sound) {
  Binder::AudioSystem->playSfx(sound);
}
}  // namespace PlayerView
