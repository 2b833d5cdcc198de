#include "view/audio/fight_sounds.h"

#include "data/characters/bodies.h"
#include "data/characters/prefabs.h"
#include "data/enums/audio_group_type.h"
#include "data/enums/audio_source_type.h"
#include "data/looks/sounds.h"
#include "engine/scene/scene.h"
#include "fight/characters/character_instance.h"
#include "fight/combat/attack.h"
#include "fight/combat/projectile.h"
#include "fight/combat/skill_break_system.h"
#include "fight/events/flow_events.h"
#include "fight/squad/switch_character.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "view/audio/aggression.h"
#include "view/audio/audio_system.h"
#include "view/audio/monster_voices.h"
#include "view/binder.h"

namespace PlayerView {
using data::AudioGroupType, data::AudioSourceType, data::CharacterPrefab;
using GameLogic::CharacterInstance;

namespace {
constexpr float low = 0.95f, high = 1.05f;  // range of the pitch, so that repeated sounds differ

bool isMonster(CharacterPrefab prefab) { return kindOf(prefab) == data::CharacterKind::Monster; }
bool isBossMachine(const CharacterInstance& character) {
  const auto* defender = character.Character->EnemyData;
  return character.IsBoss && defender && defender->isMachine();
}

// Plays the monster's heavy hit, which is heard above any music. Returns false if the last one is too recent.
bool playHeavyHit(const CharacterInstance& monster, const PlaybackParameters& how) {
  return Binder::AudioSystem->playSfx(monsterSound(monster.Prefab(), "HitHeavy"), how);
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
  on(events.ProjectileCollided, &FightSounds::onProjectileCollided);
  on(events.CharacterDealtDamage, &FightSounds::onDealtDamage);
  on(events.CharacterKilled, &FightSounds::onKilled);
  on(events.CharacterRevived, &FightSounds::onRevived);
  on(events.CharacterTargetUpdated, &FightSounds::onTargetUpdated);
  on(events.CharacterPreBlink, &FightSounds::onPreBlink);
  on(GameLogic::skillEvents().CharacterSkillActivated, &FightSounds::onSkillActivated);
  on(viewEvents().AnimationEvent, &FightSounds::onAnimationEvent);
  on(GameLogic::flowEvents().MonsterTransitionInStarted, &FightSounds::onEnters);
  on(GameLogic::flowEvents().CharacterSwapStarted, &FightSounds::onSwapStarted);
}

// Just before a boss's charged blow, lets everything else get quiet, also the boss's own voice, so that the
// blow stands out.
void FightSounds::update() {
  constexpr double quietFor = 0.2;  // seconds
  const auto* charge = GameLogic::Binder::SkillBreakSystem->activeCharge();
  if (!charge || charge->BreakableTimeRemaining >= quietFor) return;
  if (Binder::AudioSystem->playSfx(data::soundNamed("SfxGameplay_BossLunges")) && charge->Caster)
    Binder::AudioSystem->fadeOutAudioSources(bossSound(charge->Caster->Prefab(), "Charges"), quietFor);
}

void FightSounds::onMeleeAttackStarted(const GameLogic::MeleeAttack& attack) {
  if (!attack.source) return;
  playAggro(*attack.source);
  const auto prefab = attack.source->Prefab();
  if (attack.source->IsPrimaryPlayerCharacter())
    return playSound(monsterSound(prefab, "Swing"), at(*attack.source, low, high));
  if (!attack.source->IsBoss) return;
  if (isBossMachine(*attack.source))
    playSound(AudioGroupType::SfxGameplay_MechBoss_01_AttackCast, at(*attack.source, low, high));
  else
    playSound(monsterSound(prefab, "Swing"), at(*attack.source, 0.45f, 0.75f));
}

void FightSounds::onMeleeAttackContact(const GameLogic::MeleeAttack& attack) {
  // Factor for the volume of blows by the squad's other monsters, so that those of the leader stand out.
  constexpr float besideLeader = 0.6f;
  constexpr float deep = 0.78f;  // pitch of a heavy blow
  if (!attack.source) return;
  const auto prefab = attack.source->Prefab();
  // Strong squads land several critical hits in a second. Those that come too soon sound like other blows.
  if (isMonster(prefab) && attack.critted &&
      Binder::AudioSystem->playSfx(monsterSound(prefab, "HitCrit"), at(*attack.source)))
    return;
  PlaybackParameters how = at(*attack.source);
  if (GameLogic::isHeavyBlow(*attack.source)) {
    if (attack.source->IsPrimaryPlayerCharacter() && playHeavyHit(*attack.source, how)) return;
    how.PitchMin = how.PitchMax = deep;
  }
  if (attack.source->IsPlayerCharacter) {
    if (!attack.source->IsPrimaryPlayerCharacter()) how.VolumeMultiplier = besideLeader;
    return playSound(monsterSound(prefab, "Hit"), how);
  }
  if (isBossMachine(*attack.source))
    playSound(AudioGroupType::SfxGameplay_MechBoss_01_AttackHit, how);
  else if (attack.source->IsBoss)
    playSound(monsterSound(prefab, "BossHit"), how);
}

void FightSounds::onRangedAttackStarted(const GameLogic::RangedAttack& attack) {
  if (!attack.source) return;
  playAggro(*attack.source);
  if (attack.source->IsPet)
    return playSound(AudioSourceType::SfxGameplay_PetComet_Attack, at(*attack.source));
  if (!attack.source->IsPlayerCharacter)
    playSound(bodyOf(attack.source->Prefab()).m_shotSound, at(*attack.source));
}

void FightSounds::onProjectileCollided(Ref<GameLogic::Projectile> shot, Ref<Collider>) {
  if (!shot || !shot->OwningCharacter) return;
  const CharacterInstance& owner = *shot->OwningCharacter;
  const PlaybackParameters there{.FixedWorldPt = shot->object().position()};
  if (owner.IsPlayerCharacter) return playSound(monsterSound(owner.Prefab(), "Hit"), there);
  playSound(bodyOf(owner.Prefab()).m_shotHitSound, there);
}

// Lets the monster cry out when it takes a strong hit, but at most every few seconds.
void FightSounds::onDealtDamage(const GameLogic::DealtDamage& blow) {
  constexpr double hurts = 0.02;  // the monster cries out if one hit takes this share of its full health
  constexpr double pause = 7;     // seconds until the monster can cry out again
  if (!blow.target || !blow.target->IsPrimaryPlayerCharacter() || blow.target->IsDead) return;
  const double now = clock().time;
  if (now < m_hurtsAgain || blow.amount < hurts * blow.target->MaxLife()) return;
  m_hurtsAgain = now + pause;
  const bool isHard = blow.critted || blow.amount > 3 * hurts * blow.target->MaxLife();
  playSound(monsterSound(blow.target->Prefab(), isHard ? "Pain01" : "Pain02"), at(*blow.target, low, high));
}

void FightSounds::onKilled(const GameLogic::Kill& kill) {
  constexpr float aboveBlow = 1.4f;  // factor that makes a last cry louder than the blow before it
  if (!kill.target) return;
  const CharacterPrefab who = kill.target->Prefab();
  if (kill.target->IsPlayerCharacter) {
    PlaybackParameters cry = at(*kill.target);
    cry.VolumeMultiplier = aboveBlow;
    if (kill.target->IsPrimaryPlayerCharacter()) playSound(monsterSound(who, "Death"), cry);
    return;
  }
  if (!kill.killer) return;
  PlaybackParameters how = at(*kill.target);
  if (kill.target->IsBoss && !kill.target->IsBossClone)
    playSound(data::soundNamed("SfxGameplay_BossLastBlow"), how);
  else if (!kill.skill && kill.killer->IsPrimaryPlayerCharacter())
    playHeavyHit(*kill.killer, how);
  if (isMonster(who)) {
    PlaybackParameters cry = at(*kill.target, low, high);
    if (kill.target->IsBoss) {
      constexpr float criesFor = 0.55f;  // seconds of real time until the boss is heard falling
      how.DelayMin = how.DelayMax = criesFor;
      playSound(monsterSound(who, "BossDeath"), how);
      cry.VolumeMultiplier = aboveBlow;
    }
    return playSound(monsterSound(who, "Death"), cry);
  }
  // A clone falls like any machine: the boss itself still fights.
  if (kill.target->IsBoss && !kill.target->IsBossClone) {
    // A sound lowers all others from the call on, also while it waits: this moment of quiet lifts the fall.
    constexpr float quietFor = 0.25f;  // seconds of real time
    how.DelayMin = how.DelayMax = quietFor;
    playSound(AudioSourceType::SfxGameplay_MechBoss_01_Death, how);
    playSound(bossSound(who, "Falls"), how);
    how.PitchMin = how.PitchMax = 0.6f;
    how.VolumeMultiplier = 1.33f;
  }
  playSound(bodyOf(who).m_deathSound, how);
}

void FightSounds::onRevived(GameLogic::Fighter character) {
  if (character && character->IsPrimaryPlayerCharacter()) playSound(AudioSourceType::SfxUi_Revive);
}

void FightSounds::onTargetUpdated(GameLogic::Fighter character, GameLogic::Fighter) {
  if (character && character->TargetCharacter) playAggro(*character);
}

void FightSounds::onPreBlink(GameLogic::Fighter character) {
  if (character && character->IsPrimaryPlayerCharacter())
    playSound(AudioGroupType::SfxGrpGameplay_FrenzyTeleport, at(*character));
}

void FightSounds::onSkillActivated(const GameLogic::SkillExecutionStats& use) {
  if (!use.character) return;
  const CharacterPrefab who = use.character->Prefab();
  if (isBossMachine(*use.character))
    return playSound(AudioGroupType::SfxGameplay_MechBoss_01_SkillCast, at(*use.character));
  if (!use.character->IsPrimaryPlayerCharacter() || use.SkillID < 0 || use.SkillID > 2) return;
  if (who == CharacterPrefab::Rabbit && use.SkillID == 2) {
    start(playRabbitHops(use.character));
  } else {
    // The button's short sound must not cover the beginning, by which the player recognises the skill.
    constexpr float afterButton = 0.03f;
    PlaybackParameters how = at(*use.character, 0.98f, 1.02f);
    how.DelayMin = how.DelayMax = afterButton;
    playSound(monsterSound(who, "Skill_0" + std::to_string(use.SkillID + 1)), how);
  }
}

Routine<> FightSounds::playRabbitHops(GameLogic::Fighter rabbit) {
  for (int hop = 0; hop < 4 && rabbit; ++hop) {
    playSound(monsterSound(rabbit->Prefab(), "Skill_03"), at(*rabbit));
    co_await seconds(1);
  }
}

void FightSounds::onAnimationEvent(AnimationEventIdentifier moment) {
  const auto monster = GameLogic::activeMonster();
  if (monster && moment == AnimationEventIdentifier::MonsterFootStep)
    playSound(monsterSound(monster->Prefab(), "Step"), at(*monster, low, high));
}

void FightSounds::onEnters(GameLogic::Fighter monster) {
  playSound(monsterSound(monster->Prefab(), "Entrance"), at(*monster, low, high));
}

// In a boss fight, the monster that the player calls is in the street already. It answers with a cry.
void FightSounds::onSwapStarted(bool isInBossFight) {
  const auto called = GameLogic::commandedMonster();
  if (!isInBossFight || !called) return;
  playSound(monsterSound(called->Prefab(), "Cheer"));
}

namespace {
void playHouseSound(AudioGroupType smallHouseSound, int size, Vector3 at) {
  if (size > 3) return;
  // Seconds from a blow until the house sounds. Earlier, the blow would drown that sound. The range is for
  // blows that hit several houses: if they all began to sound in the same frame, their peaks would add up.
  constexpr float earliest = 0.07f, latest = 0.13f;
  // AudioGroupType lists the groups for small, medium and large houses in this order.
  playSound(AudioGroupType(int(smallHouseSound) + std::max(size, 1) - 1),
            {.DelayMin = earliest, .DelayMax = latest, .FixedWorldPt = at});
}
}  // namespace
void onBuildingHit(int size, Vector3 at) {
  playHouseSound(AudioGroupType::SfxGameplay_BuildingHitSmall, size, at);
}
void onBuildingDamage(int size, Vector3 at) {
  playHouseSound(AudioGroupType::SfxGameplay_BuildingDamageSmall, size, at);
}
void onBuildingDestroy(int size, Vector3 at) {
  // Several houses often fall together. Beside a larger house, a smaller one would only blur the sound.
  const auto isHeard = [](AudioGroupType collapse) {
    return Binder::AudioSystem && Binder::AudioSystem->numberOfSfxAudioGroupPlaying(collapse) > 0;
  };
  if (size < 3 && isHeard(AudioGroupType::SfxGameplay_BuildingCollapsingLarge)) return;
  if (size < 2 && isHeard(AudioGroupType::SfxGameplay_BuildingCollapsingMedium)) return;
  playHouseSound(AudioGroupType::SfxGameplay_BuildingCollapsingSmall, size, at);
}
}  // namespace PlayerView
