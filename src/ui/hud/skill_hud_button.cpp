#include "ui/hud/skill_hud_button.h"

#include <cmath>

#include "data/looks/art_resource_system.h"
#include "engine/formats/text.h"
#include "logic/characters/character_instance.h"
#include "logic/commands/skills.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/game_state.h"
#include "logic/player/monster_instance_data.h"
#include "logic/skills/skill_processor.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(SkillHudButton)

void SkillHudButton::enabled() {
  m_click = m_button->onClick.connect([this] { use(); });
}

void SkillHudButton::use() {
  const auto monster = GameLogic::activeMonster();
  if (monster && GameLogic::isFighting()) GameLogic::CmdActivateSkill(*monster, size_t(slot));
}

void SkillHudButton::update() {
  const auto monster = GameLogic::activeMonster();
  if (!monster || size_t(slot) >= monster->Skills.size()) return;
  if (!(m_shown == monster))
    m_icon->sprite =
        Binder::ArtResources->MonsterPortraits.GetSkillIcon(monster->MonsterInstanceData->Id(), slot);
  m_shown = monster;

  const GameLogic::Skill& skill = *monster->Skills[size_t(slot)];
  const auto ability = skill.SkillProcessor.GetActiveAbility(skill);
  const bool canGoOn = ability && ability->IsInSequenceUsableTime();
  const bool cools = skill.IsOnCooldown() && !canGoOn;
  const bool isHeld = monster->IsDead || monster->Stunned() || monster->Silenced();
  const bool isReady = !cools && !isHeld && !monster->IsExecutingSkill && GameLogic::isFighting();
  m_wait->object().setActive(cools);
  m_wait->fill = skill.NormalizedCooldownTimeRemaining();
  m_seconds->object().setActive(cools || canGoOn);
  m_seconds->text =
      cools ? formatText("{0}", int(std::floor(skill.CooldownTimeRemaining)) + 1)
            : formatText("x{0}", int(skill.sequences() - (ability ? ability->SequenceIndex + 1 : 0)));
  m_icon->grey = isReady ? 0 : 1;
  m_plate->colour = Colour::named(!isReady ? "grey" : slot == 2 ? "gold" : "blue");
}
}  // namespace PlayerView
