#include "view/audio/fight_sounds.h"

#include "data/characters/limits.h"
#include "data/characters/prefabs.h"
#include "logic/binder.h"
#include "logic/characters/character_instance.h"
#include "logic/events/flow_events.h"
#include "logic/player/player.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
using data::AudioGroupType, data::AudioSourceType, data::CharacterPrefab;
using GameLogic::CharacterInstance;

namespace {
constexpr float low = 0.95f, high = 1.05f;  // a little higher or lower each time

bool isBetween(CharacterPrefab first, CharacterPrefab prefab, CharacterPrefab last) {
  return first <= prefab && prefab <= last;
}
bool isBossMech(CharacterPrefab prefab) { return kindOf(prefab) == data::CharacterKind::Boss; }
bool isSoldier(CharacterPrefab prefab) { return data::agentClass(prefab) == "Soldier"; }

// "SfxGameplay_DinoAttack". Nothing for who is no monster.
template <class Sound>
Sound soundOf(CharacterPrefab prefab, std::string_view what) {
  if (kindOf(prefab) != data::CharacterKind::Monster) return {};
  const std::string family(prefab == CharacterPrefab::RoboDino ? "Robo" : nameOf(prefab));
  return Sound(enumValue(namesOf(Sound{}), "SfxGameplay_" + family + std::string(what)).value_or(0));
}

PlaybackParameters at(const CharacterInstance& character, float pitchMin = 0, float pitchMax = 0) {
  return {.PitchMin = pitchMin, .PitchMax = pitchMax, .FixedWorldPt = character.position()};
}
}  // namespace

void FightSounds::enabled() {
  auto& events = GameLogic::combatEvents();
  on(events.CharacterMeleeAttackStarted, &FightSounds::onMeleeAttackStarted);
  on(events.CharacterMeleeAttackContact, &FightSounds::onMeleeAttackContact);
  on(events.CharacterRangedAttackStarted, &FightSounds::onRangedAttackStarted);
  on(events.CharacterKilled, &FightSounds::onKilled);
  on(events.CharacterRevived, &FightSounds::onRevived);
  on(viewEvents().AnimationEvent, &FightSounds::onAnimationEvent);
  on(GameLogic::flowEvents().MonsterTransitionInStarted, &FightSounds::onEnters);
  on(GameLogic::gameplayEvents().GameplayStateChanged, &FightSounds::onGameplayStateChanged);
}

void FightSounds::onMeleeAttackStarted(const GameLogic::MeleeAttack& attack) {
  if (!attack.source || !(attack.source->IsPrimaryPlayerCharacter() || attack.source->IsBoss)) return;
  const auto prefab = attack.source->Prefab();
  const auto swing = isBossMech(prefab) ? AudioGroupType::SfxGameplay_MechBoss_01_AttackCast
                                        : soundOf<AudioGroupType>(prefab, "Attack");
  Binder::AudioSystem->playSfxGrp(swing, at(*attack.source, low, high));
}

void FightSounds::onMeleeAttackContact(const GameLogic::MeleeAttack& attack) {
  if (!attack.source || !(attack.source->IsPlayerCharacter || attack.source->IsBoss)) return;
  const auto prefab = attack.source->Prefab();
  const auto blow = isBossMech(prefab) ? AudioGroupType::SfxGameplay_MechBoss_01_AttackHit
                                       : soundOf<AudioGroupType>(prefab, "Hit");
  Binder::AudioSystem->playSfxGrp(blow, at(*attack.source));
}

void FightSounds::onRangedAttackStarted(const GameLogic::RangedAttack& attack) {
  using enum CharacterPrefab;
  if (!attack.source || attack.source->IsPlayerCharacter) return;
  const CharacterPrefab who = attack.source->Prefab();
  const auto play = [&](AudioGroupType shot) { Binder::AudioSystem->playSfxGrp(shot, at(*attack.source)); };
  if (who == soldier_s1_02) return play(AudioGroupType::SfxGameplay_Soldier_GrenadeLauncher_Attack_fire);
  if (isSoldier(who)) return play(AudioGroupType::SfxGameplay_Soldier_Rifle_Attack_fire);
  const bool hasGuns = isBetween(combat_jeep_s1_01, who, blade_dancer_s2_03) ||
                       isBetween(reinforcement_vehicle_s3_01, who, reinforcement_vehicle_s3_03);
  play(hasGuns ? AudioGroupType::SfxGameplay_CombatJeep_MountedGun_Attack_fire
               : AudioGroupType::SfxGameplay_CombatJeep_MountedCannon_Attack_fire);
}

void FightSounds::onKilled(const GameLogic::Kill& kill) {
  if (!kill.target) return;
  const CharacterPrefab who = kill.target->Prefab();
  if (kill.target->IsPlayerCharacter) {
    if (kill.target->IsPrimaryPlayerCharacter())
      Binder::AudioSystem->playSfx(soundOf<AudioSourceType>(who, "Death"), at(*kill.target));
    return;
  }
  if (!kill.killer) return;
  PlaybackParameters how = at(*kill.target);
  if (kill.target->IsBoss) how.PitchMin = how.PitchMax = 0.6f;
  Binder::AudioSystem->playSfxGrp(isSoldier(who) ? AudioGroupType::SfxGameplay_Soldier_Death
                                                 : AudioGroupType::SfxGameplay_CombatJeep_Death,
                                  how);
}

void FightSounds::onRevived(GameLogic::Fighter character) {
  if (character && character->IsPrimaryPlayerCharacter())
    Binder::AudioSystem->playSfx(AudioSourceType::SfxUi_Revive);
}

void FightSounds::onAnimationEvent(AnimationEventIdentifier moment) {
  const auto monster = GameLogic::activeMonster();
  if (!monster || moment != AnimationEventIdentifier::MonsterFootStep) return;
  Binder::AudioSystem->playSfxGrp(soundOf<AudioGroupType>(monster->Prefab(), "FootStep"),
                                  at(*monster, low, high));
}

void FightSounds::onEnters(GameLogic::Fighter monster) {
  Binder::AudioSystem->playSfx(soundOf<AudioSourceType>(monster->Prefab(), "Entrance"),
                               at(*monster, low, high));
}

void FightSounds::onGameplayStateChanged(GameLogic::GameplayState, GameLogic::GameplayState to) {
  using enum GameLogic::GameplayState;
  AudioSystem& audio = *Binder::AudioSystem;
  if (to == START_CEREMONY_STEP1) audio.playMusic(AudioSourceType::Music_Gameplay);
  if (to == BOSS_START) {
    audio.playMusic(AudioSourceType::UNSPECIFIED);
    audio.playSfx(AudioSourceType::Music_JingleBoss);
  }
  if (to == BOSS_FIGHT) audio.playMusic(AudioSourceType::Music_Boss);
  if (to == END_CEREMONY || to == RETIREMENT) audio.playMusic(AudioSourceType::UNSPECIFIED);
}
}  // namespace PlayerView
