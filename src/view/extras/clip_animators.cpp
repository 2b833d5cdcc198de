#include "view/extras/clip_animators.h"

#include "data/config/gameplay.h"
#include "data/config/skills.h"
#include "data/enums/menu_type.h"
#include "data/enums/skill_type.h"
#include "engine/system/random.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/game_state.h"

namespace PlayerView {
DEFINE_COMPONENT(HeroCharacterAnimator)
DEFINE_COMPONENT(CritterCharacterAnimator)

using data::SkillType;

namespace {
float attackDuration(const GameLogic::CharacterInstance& character) {
  const double perSecond = character.AttacksPerSecond();
  return perSecond > 0 ? float(1 / perSecond) : 0;
}

// Whether the character has neither an enemy nor a place to go to.
bool hasNothingToDo(const GameLogic::CharacterInstance& character) {
  return !character.TargetCharacter && !character.ManualTargetPos;
}
}  // namespace

// ---- Animating monsters

std::map<AbstractCharacterAnimator::State, AbstractCharacterAnimator::StateParameters>
HeroCharacterAnimator::getStateClipLinks() {
  return {{State::IDLE, {{"idle"}, 0.2f}},
          {State::RUN, {{"run"}, 0.2f}},
          {State::TUTORIAL_STAY, {{"taunt"}, 0.2f}}};
}

std::map<AbstractCharacterAnimator::Action, AbstractCharacterAnimator::ActionParameters>
HeroCharacterAnimator::getActionClipLinks() {
  return {{Action::ATTACK_MELEE, {{{"attack", "attack2", "attack3", "attack4"}, 0.1f}, 0.8f}},
          {Action::ATTACK_RANGED, {{{"ranged"}, 0.1f}, 0.8f}},
          {Action::SKILL_LEAP, {{{"skill"}, 0.01f}, 0.8f}},
          {Action::SKILL_CLONE, {{{"skill3"}, 0.05f}, 0.8f}},
          {Action::DEATH, {{{"death"}, 0.03f}, 0.8f}},
          {Action::CHEER, {{{"cheer", "roar", "taunt"}, 0.1f}, 0.9f}},
          {Action::TUTORIAL_ENTER, {{{"enter"}, 0.1f}, 0.8f}},
          {Action::HORN, {{{"roar"}, 0.1f}, 0.8f}},
          {Action::ASCENSION, {{{"exit", "cheer"}, 0.05f}, 0.95f}}};
}

AbstractCharacterAnimator::State HeroCharacterAnimator::getMenuViewDefaultState() {
  return m_isSpokenTo ? State::TUTORIAL_STAY : State::IDLE;
}

void HeroCharacterAnimator::enabled() {
  AbstractCharacterAnimator::enabled();
  auto& combat = GameLogic::combatEvents();
  auto& skills = GameLogic::skillEvents();
  on(combat.CharacterMeleeAttackStarted, &HeroCharacterAnimator::onMeleeAttack);
  on(combat.CharacterRangedAttackStarted, &HeroCharacterAnimator::onRangedAttack);
  on(combat.CharacterKilled, &HeroCharacterAnimator::onKilled);
  on(skills.CharacterSkillActivated, &HeroCharacterAnimator::playLeapIfSlam);
  on(skills.CharacterSkillBuildupCompleted, &HeroCharacterAnimator::onSkillBuildupCompleted);
  on(GameLogic::gameplayEvents().GameplayEnded, &HeroCharacterAnimator::onGameplayEnded);
  on(viewEvents().MenuChanged, &HeroCharacterAnimator::onMenuChanged);
}

std::optional<AbstractCharacterAnimator::StateAndSpeed> HeroCharacterAnimator::onGetTargetAnimationState() {
  const auto& who = *character();
  if (who.isAttacking() || who.IsExecutingMovement) return {};
  if (hasNothingToDo(who) || who.Velocity == Vector3{}) return StateAndSpeed{State::IDLE, 1};
  const float progress = Easing::Apply(who.RunAccelerationTimer.normalizedProgress(),
                                       App::ConfigGameplay::CHARACTER_FULLSPEED_ACCELERATION_EASING);
  return StateAndSpeed{State::RUN, std::max(0.1f, who.MovementSpeed() * 0.05f * progress + 1.15f)};
}

bool HeroCharacterAnimator::isAnimatedCharacter(GameLogic::Fighter who) const {
  const auto seen = view();
  return seen && !seen->IsMenuView && who && seen->Character == who;
}

void HeroCharacterAnimator::act(Action action, float duration, int clip, float stillAt) {
  const auto seen = view();
  if (!seen || !seen->IsMenuView) startAction(action, duration, true, clip, stillAt);
}

// Plays an attack clip. Clips with an even and an odd index alternate, so that none is played twice in a row.
void HeroCharacterAnimator::onMeleeAttack(const GameLogic::MeleeAttack& attack) {
  if (!isAnimatedCharacter(attack.source)) return;
  act(Action::ATTACK_MELEE, attackDuration(*attack.source) * 1.2f, m_meleeAttackClipIdx);
  static Random chance(7);
  m_meleeAttackClipIdx = 2 * chance.whole(0, 2) + (m_meleeAttackClipIdx % 2 == 0 ? 1 : 0);
}

void HeroCharacterAnimator::onRangedAttack(const GameLogic::RangedAttack& attack) {
  if (isAnimatedCharacter(attack.source)) act(Action::ATTACK_RANGED, attackDuration(*attack.source) * 0.4f);
}

void HeroCharacterAnimator::playLeapIfSlam(const GameLogic::SkillExecutionStats& use) {
  if (use.skillType == SkillType::Slam && isAnimatedCharacter(use.character)) act(Action::SKILL_LEAP, 0.4f);
}

void HeroCharacterAnimator::onSkillBuildupCompleted(const GameLogic::SkillExecutionStats& use) {
  if (!isAnimatedCharacter(use.character)) return;
  constexpr int secondAttack = 1;
  const auto& dash = App::ConfigSkills::SHARED_DATA(SkillType::Dash);
  if (use.skillType == SkillType::Leap) act(Action::SKILL_LEAP, 0.66f);
  if (use.skillType == SkillType::Clone) act(Action::SKILL_CLONE, 0.5f);
  if (use.skillType == SkillType::Dash) act(Action::ATTACK_MELEE, dash.BuildupTime * 0.3f, secondAttack, 1);
  if (use.skillType == SkillType::Implosion)
    act(Action::SKILL_LEAP, App::ConfigSkills::Implosion.LeapDuration * 1.11f);
}

void HeroCharacterAnimator::onGameplayEnded(Ref<GameLogic::ActiveDungeon>) {
  if (const auto seen = view(); seen && !seen->IsMenuView) stopAction();
}

void HeroCharacterAnimator::onKilled(const GameLogic::Kill& kill) {
  const auto own = character();
  if (!own || own->IsSupport) return;
  const auto room = GameLogic::activeRoom();
  if (kill.target == own) {
    act(Action::DEATH, 0.6f);
  } else if (kill.killer && kill.target->IsBoss && room && room->numberOfBossesAlive() == 0) {
    act(Action::CHEER, 3);
  }
}

void HeroCharacterAnimator::onMenuChanged(const MenuPlace&, const MenuPlace& now) {
  m_isSpokenTo = now.menu == data::MenuType::SpeechBubble;
  const auto seen = view();
  if (m_isSpokenTo && seen && seen->IsMenuView) startAction(Action::TUTORIAL_ENTER, 1.8f, true);
}

void HeroCharacterAnimator::RetireCeremony() { act(Action::ASCENSION, 3, 0); }
void HeroCharacterAnimator::PlayGuitar() { act(Action::ASCENSION, 2.66f, 1); }
void HeroCharacterAnimator::BlowHorn() { act(Action::HORN, 2); }

// ---- Animating small creatures

std::map<AbstractCharacterAnimator::State, AbstractCharacterAnimator::StateParameters>
CritterCharacterAnimator::getStateClipLinks() {
  return {{State::IDLE, {{"idle"}, 0.2f}}, {State::RUN, {{"run"}, 0.2f}}};
}

std::map<AbstractCharacterAnimator::Action, AbstractCharacterAnimator::ActionParameters>
CritterCharacterAnimator::getActionClipLinks() {
  return {{Action::ATTACK_MELEE, {{{"attack", "attack2"}, 0.1f}, 0.8f}},
          {Action::ATTACK_RANGED, {{{"attack", "attack2"}, 0.1f}, 0.8f}}};
}

void CritterCharacterAnimator::enabled() {
  AbstractCharacterAnimator::enabled();
  on(GameLogic::combatEvents().CharacterMeleeAttackStarted, &CritterCharacterAnimator::onMeleeAttack);
  on(GameLogic::combatEvents().CharacterRangedAttackStarted, &CritterCharacterAnimator::onRangedAttack);
}

std::optional<AbstractCharacterAnimator::StateAndSpeed>
CritterCharacterAnimator::onGetTargetAnimationState() {
  const auto& who = *character();
  if (hasNothingToDo(who) || who.Velocity == Vector3{}) return StateAndSpeed{State::IDLE, 1};
  return StateAndSpeed{State::RUN, who.MovementSpeed() * 0.3f};
}

void CritterCharacterAnimator::onMeleeAttack(const GameLogic::MeleeAttack& attack) {
  if (attack.source && attack.source == character())
    startAction(Action::ATTACK_MELEE, attackDuration(*attack.source), true);
}
void CritterCharacterAnimator::onRangedAttack(const GameLogic::RangedAttack& attack) {
  if (attack.source && attack.source == character())
    startAction(Action::ATTACK_RANGED, attackDuration(*attack.source) * 0.85f, true);
}
}  // namespace PlayerView
