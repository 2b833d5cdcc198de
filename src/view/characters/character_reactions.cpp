#include "view/characters/character_reactions.h"

#include <algorithm>
#include <cmath>

#include "data/characters/bodies.h"
#include "data/characters/enemies.h"
#include "data/config/skills.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/effect_type.h"
#include "data/enums/skill_type.h"
#include "data/looks/sounds.h"
#include "fight/buffs/buff_system.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/attack.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/queries.h"
#include "fight/events/flow_events.h"
#include "fight/skills/skill.h"
#include "fight/squad/boss_fight_places.h"
#include "fight/squad/switch_character.h"
#include "player/characters/character.h"
#include "player/events/collection_events.h"
#include "player/profile/player.h"
#include "view/audio/audio_system.h"
#include "view/audio/monster_voices.h"
#include "view/binder.h"
#include "view/characters/character_view_manager.h"
#include "view/effects/effect_system.h"
#include "view/room/room_view.h"

namespace PlayerView {
namespace {
// Whether the damage comes from a blow or a skill. Bullets, poison and footsteps push nobody.
bool isBlow(const GameLogic::DealtDamage& damage) {
  return damage.damageType == data::DamageType::Melee || damage.damageType == data::DamageType::Cleave ||
         damage.skill;
}
// Whether this is the hit of a heavy blow. Splash damage of the blow and skills do not count.
bool isHeavyHit(const GameLogic::DealtDamage& damage) {
  return damage.damageType == data::DamageType::Melee && damage.source && !damage.skill &&
         GameLogic::isHeavyBlow(*damage.source);
}
double shareOfHealth(const GameLogic::DealtDamage& damage) {
  return damage.amount / damage.target->MaxLife();
}

// Returns 4 if a character with this share of its health left is in the first quarter, and 1 in the last one.
double quarterOfHealth(double share) { return std::ceil(std::min(share, 1.) * 4); }
// Whether the target lives, and this damage has brought it into another quarter of its health.
bool hasLostQuarter(const GameLogic::DealtDamage& damage) {
  const double left = damage.target->CurrentHpNormalized();
  return left > 0 && quarterOfHealth(left) < quarterOfHealth(left + damage.lost / damage.target->MaxLife());
}
}  // namespace

void CharacterReactions::enabled() {
  auto& combat = GameLogic::combatEvents();
  auto& skills = GameLogic::skillEvents();
  on(combat.CharacterMeleeAttackStarted, &CharacterReactions::onMeleeAttackStarted);
  on(combat.CharacterRangedAttackStarted, &CharacterReactions::onRangedAttackStarted);
  on(combat.CharacterDealtDamage, &CharacterReactions::onDealtDamage);
  on(combat.CharacterKilled, &CharacterReactions::onKilled);
  on(combat.LastBossKilled, &CharacterReactions::onLastBossKilled);
  on(combat.CharacterKilledWalking, &CharacterReactions::onKilledByFootstep);
  on(combat.DeadBodyShrinks, &CharacterReactions::onDeadBodyShrinks);
  on(combat.CharacterRevived, &CharacterReactions::onRevived);
  on(combat.CharacterConditionChanged, &CharacterReactions::onConditionChanged);
  on(combat.BuffStarted, &CharacterReactions::onBuffChanged);
  on(combat.BuffEnded, &CharacterReactions::onBuffChanged);
  on(skills.CharacterSkillChargeUpStarted, &CharacterReactions::onChargeUp);
  on(skills.SkillBreakActivated, &CharacterReactions::onSkillBroken);
  on(skills.CharacterSkillActivated, &CharacterReactions::onSkillActivated);
  on(skills.CharacterSkillPlayActivated, &CharacterReactions::onSkillPlayed);
  on(skills.CharacterSkillBuildupCompleted, &CharacterReactions::onBuildupCompleted);
  on(GameLogic::collectionEvents().SquadStatUpped, &CharacterReactions::onSquadStatUpped);
  on(GameLogic::flowEvents().MonsterTransitionInStarted, &CharacterReactions::onEnters);
  on(GameLogic::flowEvents().MonsterTransitionOutStarted, &CharacterReactions::onLeaves);
  on(viewEvents().AnimationEvent, &CharacterReactions::onAnimationEvent);
}

CharacterViewManager& CharacterReactions::views() const { return *object().findHere<CharacterViewManager>(); }
Ref<CharacterView> CharacterReactions::viewOf(Character character) const {
  return views().getCharacterViewForCharacter(character);
}

void CharacterReactions::send(Character character, AnimationTriggerEvent event,
                              const AnimationFilterData& data) const {
  const auto view = viewOf(character);
  if (view && view->Animation) view->Animation->Send(event, data);
}

void CharacterReactions::playAt(const CharacterView& view, data::EffectType effect, float size) const {
  Binder::EffectSystem->playEffectStatic(view.object().position(), effect,
                                         size * view.object().world().scale.x);
}

// ---- Attacks and damage

void CharacterReactions::onMeleeAttackStarted(const GameLogic::MeleeAttack& attack) {
  send(attack.source, AnimationTriggerEvent::MELEE);
}
void CharacterReactions::onRangedAttackStarted(const GameLogic::RangedAttack& attack) {
  send(attack.source, AnimationTriggerEvent::RANGE);
}

// Shows how a character reacts to damage: it can flash, stagger or hop back. A large machine can also smoke
// or burn.
void CharacterReactions::onDealtDamage(const GameLogic::DealtDamage& damage) {
  // The smallest hits that make a monster flash, stagger, and stagger hard, as shares of its maximum health.
  constexpr double flashesFrom = 0.03, staggersFrom = 0.05, staggersHardFrom = 0.15;
  // How far a defender hops back, in metres: after a blow of a monster of size 1, and after any other blow.
  constexpr float fromMonster = 1.4f, fromOthers = 0.7f;
  constexpr float heavily = 1.5f;  // factor after a heavy blow
  const auto view = viewOf(damage.target);
  if (!view) return;
  if (damage.target->IsBoss) return showBossHit(*view, damage);
  if (damage.wasCharged) return showChargedHit(*view, damage);
  const double share = shareOfHealth(damage);
  const bool isDefender = !damage.target->IsMonster;
  if (share >= flashesFrom || (isDefender && isBlow(damage))) view->flash();
  if (isDefender) showMachineDamage(*view, damage);
  if (!isBlow(damage) || damage.target->CurrentHp <= 0 || !damage.source) return;
  if (!isDefender && (share < staggersFrom || damage.target->isAttacking())) return;
  send(damage.target, AnimationTriggerEvent::TAKEN_DAMAGE,
       {.animationVariant = share >= staggersHardFrom ? AnimationVariant::HEAVY : AnimationVariant::NONE});
  if (!isDefender) return;
  const GameLogic::CharacterInstance& source = *damage.source;
  const float far = source.IsMonster ? fromMonster * source.Size() : fromOthers;
  view->playHopBackAndReturn(source.position(), isHeavyHit(damage) ? heavily * far : far);
}

// Lets the player see and hear what happens if he does not interrupt a boss: the blow throws a monster back.
void CharacterReactions::showChargedHit(CharacterView& view, const GameLogic::DealtDamage& damage) {
  constexpr float cameraKick = 8, kickSeconds = 0.6f;
  constexpr float backwards = 1.6f;  // in metres, for a monster of size 1
  constexpr float squash = 0.3f;
  Binder::RoomView->RoomCamera->shakeCamera(cameraKick, kickSeconds);
  Binder::AudioSystem->playSfx(data::AudioSourceType::SfxGameplay_BossSkillLands);
  view.flash();
  view.squash(squash);
  if (damage.target->CurrentHp <= 0) return;
  if (!damage.target->IsExecutingSkill)
    view.playHopBackAndReturn(damage.source->position(), backwards * view.size());
  send(damage.target, AnimationTriggerEvent::TAKEN_DAMAGE, {.animationVariant = AnimationVariant::HEAVY});
}

// Pushes and squashes a boss that is hit, lets it flinch or stagger, and lets it lose parts with each quarter
// of its health. A boss has so much health that a blow takes only a small share. So the kind of blow decides
// how hard the boss staggers, not the share.
void CharacterReactions::showBossHit(CharacterView& view, const GameLogic::DealtDamage& damage) {
  constexpr float farBack = 0.6f, back = 0.25f;  // in metres, for a boss of size 1
  constexpr float hardSquash = 0.24f, heavySquash = 0.17f, lightSquash = 0.11f;
  const GameLogic::CharacterInstance& boss = *damage.target;
  constexpr float cameraKick = 4, kickSeconds = 0.4f;
  const bool losesHalf = damage.lost > 0.45 * boss.MaxLife();
  const bool losesParts = hasLostQuarter(damage) || losesHalf;
  const bool isHard = damage.skill || damage.critted || losesParts;
  const bool isLeaders = damage.source && damage.source->IsPrimaryPlayerCharacter();
  if (damage.skill) view.flash();
  if (losesParts) {
    Binder::EffectSystem->playNamed("boss_cracks", view.object().world());
    if (boss.CurrentHp > 0) {
      playSound(data::soundNamed("SfxGameplay_BossCracks"), {.FixedWorldPt = boss.position()});
      playSound(bossSound(boss.Prefab(), "Flinches"), {.FixedWorldPt = boss.position()});
    }
    Binder::RoomView->RoomCamera->shakeCamera(cameraKick, kickSeconds);
  }
  if (!isBlow(damage) || boss.CurrentHp <= 0 || !damage.source) return;
  // Do not push a boss that uses a skill: the skill may let it leap, which it cannot do during a hop.
  if ((isHard || isLeaders) && !boss.IsExecutingSkill && !boss.ChargedSkill)
    view.playHopBackAndReturn(damage.source->position(), (isHard ? farBack : back) * view.size());
  // Light blows of helpers do not squash the boss: they would end the squash after the leader's blow.
  if (isHard || isLeaders) view.squash(isHard ? hardSquash : isHeavyHit(damage) ? heavySquash : lightSquash);
  if (boss.isAttacking()) return;
  send(damage.target, AnimationTriggerEvent::TAKEN_DAMAGE,
       {.animationVariant = isHard ? AnimationVariant::HEAVY : AnimationVariant::NONE});
}

// Lets a large damaged machine spark, smoke or burn.
void CharacterReactions::showMachineDamage(const CharacterView& view, const GameLogic::DealtDamage& damage) {
  // A large machine shows new damage each time it has lost another quarter of its health. A hit that takes
  // the share `strongHit` or more shows none: a few such hits destroy the machine anyway.
  constexpr double strongHit = 0.2;
  const auto* kind = damage.target->Character->EnemyData;
  if (!kind || !kind->isMachine() || shareOfHealth(damage) >= strongHit || !hasLostQuarter(damage)) return;
  const double now = quarterOfHealth(damage.target->CurrentHpNormalized());
  auto& effects = *Binder::EffectSystem;
  effects.playNamed("machine_cracks", view.object().world());
  auto& smoke = m_smoke[&view];
  // The smoke comes from a pool, so it may follow another object by now.
  if (smoke && smoke->FollowTm.get() == &view.object()) effects.stopFollowEffect(smoke);
  if (now > 2) return;
  smoke = effects.playNamed(now == 2 ? "machine_smokes" : "machine_burns", view.object().world());
  smoke->FollowTm = view.object();
  // No time limit: a damaged machine smokes or burns until it disappears.
  smoke->ManualDurationTimer = -1;
}

// ---- Death, revival, entrance and exit

// Shows how a character dies: it falls, or flies away from its killer. The other side may cheer.
void CharacterReactions::onKilled(const GameLogic::Kill& kill) {
  send(kill.target, AnimationTriggerEvent::CHARACTER_KILLED);
  // If a clone of the dead boss has become the boss, let its model grow to the boss's size.
  if (kill.target->IsBoss) {
    if (const auto boss = GameLogic::getFirstAliveBoss()) views().SetCharacterScale(boss, false);
  }
  const auto view = viewOf(kill.target);
  if (kill.instant || !view || !view->Animation) return;
  const float far = kill.killer && !(kill.killer == kill.target) ? view->Animation->flies : 0;
  const auto variant = far > 0 ? AnimationVariant::FLY_UP : AnimationVariant::NONE;
  view->Animation->Send(AnimationTriggerEvent::DEATH, {.animationVariant = variant});
  const bool isHard = kill.critted || (far > 0 && !kill.skill && GameLogic::isHeavyBlow(*kill.killer));
  if (far > 0 && view->throwBackwards(kill.killer->position(), isHard ? far * 1.4f : far, mayFlyToCamera()))
    m_flewToCamera.push_back(clock().time);
  if (kill.target->IsPersistent || kill.target->IsBoss) view->turnTowardsCamera();
  if (!kill.target->IsPersistent) return playDeathEffects(*view, kill);
  for (auto& [character, other] : views().all()) {
    if (other && other->Character && !other->Character->IsPlayerCharacter && !other->Character->IsDead)
      send(other->Character, AnimationTriggerEvent::ENEMY_CHEER);
  }
}

// Lets the squad cheer when the last boss has fallen.
void CharacterReactions::onLastBossKilled(Character) {
  for (auto& member : GameLogic::player().squad.CharacterInstances) {
    if (const auto view = member->IsDead ? nullptr : viewOf(member)) view->playCheer();
  }
}

void CharacterReactions::playDeathEffects(const CharacterView& view, const GameLogic::Kill& kill) const {
  const auto& body = data::bodyOf(kill.target->Prefab());
  playAt(view, body.m_deathEffect, body.m_deathEffectScale);
  if (!kill.target->IsBoss) return;
  if (!kill.killer) return;
  Binder::EffectSystem->playNamed("boss_pays", view.object().world());
  playAt(view, data::EffectType::explosion_extra_explosion_blue, 2);
  playAt(view, data::EffectType::explosion_extra_explosion_blue);
}

// Whether another defender may fly towards the camera: a dozen at once would hide the monster.
bool CharacterReactions::mayFlyToCamera() {
  constexpr double atOnce = 1;  // second
  constexpr size_t most = 3;
  std::erase_if(m_flewToCamera, [this](double time) { return clock().time - time > atOnce; });
  return m_flewToCamera.size() < most;
}

void CharacterReactions::onKilledByFootstep(const GameLogic::Kill& kill) {
  const auto view = viewOf(kill.target);
  if (view && !kill.target->IsBoss && !kill.target->IsPersistent) view->flatten();
}

void CharacterReactions::onDeadBodyShrinks(Character character) {
  const auto view = viewOf(character);
  if (!view) return;
  const auto& body = data::bodyOf(character->Prefab());
  view->shrinkAway(body.m_deathDespawnDelay);
  playAt(*view, data::EffectType::Enemy_Spawn_Short, body.m_smokeEffectScale);
}

void CharacterReactions::onRevived(Character character) {
  send(character, AnimationTriggerEvent::HERO_REVIVED);
  const auto view = character && character->IsPrimaryPlayerCharacter() ? viewOf(character) : nullptr;
  if (view) playAt(*view, data::EffectType::CharacterRevive, 2);
}

void CharacterReactions::onEnters(Character character) {
  send(character, AnimationTriggerEvent::CHARACTER_ENTERED);
}
// Plays the exit of a living character. A dead one needs none: the player has seen it fall. Only the leader
// that takes the squad to the next district has time to wave.
void CharacterReactions::onLeaves(Character character) {
  if (!character || character->IsDead) return;
  const bool waves = character->IsPrimaryPlayerCharacter() && !GameLogic::IsSwapping();
  send(character, AnimationTriggerEvent::CHARACTER_EXITED,
       {.animationVariant = waves ? AnimationVariant::NONE : AnimationVariant::AT_ONCE});
}

// ---- Buffs, skills, stuns and changes of the leader

void CharacterReactions::onBuffChanged(Character character, Ref<GameLogic::Buff> buff) {
  if (buff->ViewScaleModifier != 0) views().SetCharacterScale(character, false);
}

// Answers the player's tap at once: the skill's own effects begin up to half a second later.
void CharacterReactions::onSkillActivated(const GameLogic::SkillExecutionStats& use) {
  constexpr float crouches = 0.22f;
  const auto view = use.character->IsPrimaryPlayerCharacter() ? viewOf(use.character) : nullptr;
  if (!view) return;
  view->flash();
  view->squash(crouches);
  Binder::EffectSystem->playNamed("skill_begins", view->object().world());
}

// Shows for whom the player has just bought a level.
void CharacterReactions::onSquadStatUpped(data::BaseStat, int, bool) {
  constexpr float grows = 0.15f;
  const auto view = viewOf(GameLogic::activeMonster());
  if (!view) return;
  view->flash();
  view->squash(-grows);
}

// Lets the defenders around a new monster hop back when it lands.
void CharacterReactions::onAnimationEvent(AnimationEventIdentifier moment) {
  constexpr float reach = 7, backwards = 2;  // in metres; the reach grows with the monster
  const auto monster = GameLogic::activeMonster();
  if (!monster || moment != AnimationEventIdentifier::MonsterEnterLanded) return;
  for (auto& enemy :
       GameLogic::getEnemiesWithinRadius(*monster, monster->position(), reach * monster->Size())) {
    const auto view = enemy->IsBoss ? nullptr : viewOf(enemy);
    if (view) view->playHopBackAndReturn(monster->position(), backwards);
  }
}

void CharacterReactions::onSkillPlayed(Character character, data::SkillAnimationType animation) {
  const auto view = viewOf(character);
  if (view && view->Animation) view->Animation->playSkill(animation);
}

// Lets the player see in a boss's pose that it charges a skill.
void CharacterReactions::onChargeUp(Character boss, float chargeTime, float) {
  const auto view = boss->ChargedSkill ? viewOf(boss) : nullptr;
  const auto animation = view ? boss->ChargedSkill->firstAnimation() : std::nullopt;
  if (animation && view->Animation) view->Animation->windUp(*animation, chargeTime);
}

// Goes on with the skill's animation after the buildup, and starts the jump if the skill has one.
void CharacterReactions::onBuildupCompleted(const GameLogic::SkillExecutionStats& use) {
  using namespace App::ConfigSkills;
  using data::SkillType;
  send(use.character, AnimationTriggerEvent::SKILL_BUILDUP_COMPLETE, {.usedSkill = use.skillType});
  const Jump* jump = use.skillType == SkillType::Leap        ? &Leap
                     : use.skillType == SkillType::Decoy     ? &Decoy
                     : use.skillType == SkillType::Implosion ? &Implosion
                     : use.skillType == SkillType::BossSlam  ? &BossSlam
                                                             : nullptr;
  if (const auto view = viewOf(use.character); view && jump)
    view->leap(jump->LeapDuration, jump->LeapTargetHeight);
}

void CharacterReactions::onSkillBroken(Character boss) {
  constexpr float cameraKick = 7, kickSeconds = 0.7f;
  constexpr float backwards = 0.5f;  // in metres, for a boss of size 1
  constexpr float squash = 0.2f;
  Binder::RoomView->RoomCamera->shakeCamera(cameraKick, kickSeconds);
  const auto view = viewOf(boss);
  if (!view) return;
  Binder::EffectSystem->playNamed("boss_breaks", view->object().world());
  view->flash();
  view->squash(squash);
  if (view->Animation) view->Animation->SendTrigger(CharacterAnimationTrigger::SKILL_BROKEN);
  if (const auto monster = GameLogic::activeMonster())
    view->playHopBackAndReturn(monster->position(), backwards * view->size());
}

void CharacterReactions::onConditionChanged(Character character, data::CharacterCondition condition,
                                            bool hasItNow) {
  const auto view = viewOf(character);
  if (condition != data::CharacterCondition::Stun || !view || !view->Animation || character->IsDead) return;
  view->Animation->SendTrigger(hasItNow ? CharacterAnimationTrigger::STUN
                                        : CharacterAnimationTrigger::RECOVER);
}
}  // namespace PlayerView
