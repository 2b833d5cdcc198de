#include "ui/hud/skill_hud_button.h"

#include <cmath>

#include "data/enums/audio_source_type.h"
#include "data/enums/feature_type.h"
#include "data/localisation/time_formatter.h"
#include "data/looks/art_resource_system.h"
#include "engine/motion/tween.h"
#include "fight/characters/character_instance.h"
#include "fight/commands/skills.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/skills/skill_processor.h"
#include "fight/squad/switch_character.h"
#include "player/binder.h"
#include "player/characters/monster_instance_data.h"
#include "player/game_state.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/widgets/button_fx.h"
#include "ui/widgets/feature_lock.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterSkillHUDButton)

using data::AudioSourceType;
using enum SkillLook::State;

SkillLook lookOf(const GameLogic::CharacterInstance& monster, size_t slot) {
  if (!isUnlocked(data::skillFeature(slot)) || slot >= monster.Skills.size()) return {.state = Locked};
  const GameLogic::Skill& skill = *monster.Skills[slot];
  const auto ability = skill.SkillProcessor.GetActiveAbility(skill);
  const int sequences = int(skill.sequenceCount()), used = ability ? int(ability->SequenceIndex) + 1 : 0;
  SkillLook look{.usesLeft = sequences > 1 && used < sequences ? sequences - used : 0, .sequence = used};
  const bool goesOn = ability && ability->IsInSequenceUsableTime();
  if (monster.IsDead || monster.Stunned() || !GameLogic::isFighting()) {
    look.state = Disabled;
  } else if (goesOn) {
    look.state = sequences > 1 ? Multiuse : Ready;
  } else if (skill.IsOnCooldown()) {
    look = {.state = Cooldown,
            .cooldown = skill.NormalizedCooldownTimeRemaining(),
            .seconds = int(std::floor(skill.CooldownTimeRemaining)) + 1};
  } else {
    look.state = monster.IsExecutingSkill ? Disabled : Ready;
  }
  return look;
}

void MonsterSkillHUDButton::update() {
  Button::update();
  const auto monster = GameLogic::commandedMonster();
  if (!monster || !GameLogic::activeRun()) return;
  if (!(m_monster == monster)) {
    m_monster = monster;
    m_isFirstLook = true;
    showSkillIcon(*monster);
  }
  show(lookOf(*monster, size_t(m_skillIndex)));
}

void MonsterSkillHUDButton::showSkillIcon(const GameLogic::CharacterInstance& monster) {
  const Sprite icon(
      Binder::ArtResources->MonsterPortraits.GetSkillIcon(monster.MonsterInstanceData->Id(), m_skillIndex));
  m_mainIcon->sprite = m_disabledIcon->sprite = icon;
}

void MonsterSkillHUDButton::show(const SkillLook& look) {
  const bool cools = look.state == Cooldown;
  m_cooldownMask->fill = look.cooldown;
  m_cooldownTimerToggle->setActive(cools);
  if (cools) m_cooldownTimerText->text = TimeFormatter::TimeToString(look.seconds);
  m_multiSkillToggle->setActive(look.usesLeft > 0 && !cools);
  if (look.usesLeft > 0) m_multiSkillCounterText->text = "x" + std::to_string(look.usesLeft);
  if (look.sequence != m_look.sequence) mirrorIconOnOddUses(look.sequence);
  if (look.state != m_look.state || m_isFirstLook) change(look.state);
  if (look.state == Locked) showRequiredDistrict();
  m_look = look;
  m_isFirstLook = false;
}

// Shows in which district a lesson unlocks the skill.
void MonsterSkillHUDButton::showRequiredDistrict() {
  const auto when = Lock->findWithin<SmartText>(true);
  if (!when) return;
  const data::FeatureType skill = data::skillFeature(size_t(m_skillIndex));
  // Hide the lock once the player has reached the district where a lesson unlocks the skill: the lesson comes
  // soon.
  Lock->setActive(!isUnlockedByEndOfDistrict(skill));
  when->text = requiredDistrictText(skill);
}

void MonsterSkillHUDButton::change(SkillLook::State to) {
  Lock->setActive(to == Locked);
  m_wasLocked |= to == Locked;
  if (to != Ready && to != Multiuse) m_isPressed = false;
  if (to == Ready && std::exchange(m_wasLocked, false)) {
    playSound(AudioSourceType::SfxUi_SkillButton_FirstTimeReveal);
    playFXButton(FXType::Unlock, object(), *Binder::DungeonHud->VFXHolder, Colour::named("gold"));
    return animator()->play("ButtonFirstIntro");
  }
  m_hasCooledDown = to == Cooldown || (m_hasCooledDown && !m_isFirstLook);
  const bool isNewlyReady = to == Ready && std::exchange(m_hasCooledDown, false);
  if (isNewlyReady && !m_monster->Skills[size_t(m_skillIndex)]->IsMultiAbilitySkill())
    playSound(AudioSourceType::SfxUi_SkillButton_Ready);
  updateMultiuseSound(to == Multiuse);
  animator()->play(isNewlyReady     ? "ButtonReady"
                   : to == Ready    ? "Default"
                   : to == Multiuse ? "ButtonMultiuse"
                   : to == Cooldown ? "Cooldown"
                                    : "ButtonDisabled");
}

// Starts a sound if the player can use the skill once more before its cooldown begins; otherwise stops that
// sound.
void MonsterSkillHUDButton::updateMultiuseSound(bool isMultiuse) {
  if (!Binder::AudioSystem) return;
  if (isMultiuse)
    Binder::AudioSystem->PitchInAndPlaySFX(AudioSourceType::SfxUi_SkillButton_Multiuse, 0.4f);
  else if (m_look.state == Multiuse)
    Binder::AudioSystem->PitchOutAudioSources(AudioSourceType::SfxUi_SkillButton_Multiuse, 0.55f);
}

// Mirrors the icon during the first, third, fifth … use of a skill in a row, and shows it normally otherwise.
void MonsterSkillHUDButton::mirrorIconOnOddUses(int sequence) {
  const float side = sequence % 2 == 1 ? -1.f : 1.f;
  m_disabledIcon->object().setLocalScale({side, 1, 1});
  const Ref<SceneObject> icon = m_mainIcon->object();
  Sequence()
      .then(tweenTo<float>(
          side, 0.1, [icon] { return icon ? icon->local().scale.x : 1; },
          [icon](float x) {
            if (icon) icon->setLocalScale({x, 1, 1});
          },
          Easing::Function::SMOOTHSTEP))
      .start(object());
}

bool MonsterSkillHUDButton::pressed(const Touch& touch) {
  Button::pressed(touch);
  if (!m_monster) return true;
  m_isPressed = m_look.state == Ready || m_look.state == Multiuse;
  if (m_isPressed) {
    playSound(AudioSourceType::SfxUi_SkillButton_Press);
    animator()->play("ButtonDown");
  } else if (m_look.state == Cooldown) {
    playSound(AudioSourceType::SfxUi_SkillButton_Negative);
    animator()->play("ButtonDownNegative");
  }
  return true;
}

void MonsterSkillHUDButton::left(const Touch& touch) {
  Button::left(touch);
  if (std::exchange(m_isPressed, false)) animator()->play("Default");
}

bool MonsterSkillHUDButton::handleClick() {
  m_isPressed = false;
  if (!m_monster) return true;
  // Another finger may have used a skill in this frame, after update().
  show(lookOf(*m_monster, size_t(m_skillIndex)));
  if (m_look.state != Ready && m_look.state != Multiuse) return true;
  playSound(AudioSourceType::SfxUi_SkillButton_Release);
  animator()->play("ButtonReleased");
  const auto& families = Binder::ArtResources->MonsterCategories;
  playFXButton(m_skillIndex == 2 ? FXType::Ultimate : FXType::Standard, object(),
               *Binder::DungeonHud->VFXHolder,
               families.GetResourceByString(m_monster->MonsterInstanceData->Category()).Primary);
  GameLogic::CmdActivateSkill(*m_monster, size_t(m_skillIndex));
  return Button::handleClick();
}
}  // namespace PlayerView
