#include "screens/skills/skill_button.h"

#include "data/looks/art_resource_system.h"
#include "engine/formats/text.h"
#include "player/characters/monster_instance_data.h"
#include "screens/skills/skill_badges.h"

namespace PlayerView {
DEFINE_COMPONENT(SkillHudButton)

void SkillHudButton::Initialise(const GameLogic::MonsterInstanceData& monster, int skill) {
  Image->sprite = Binder::ArtResources->MonsterPortraits.GetSkillIcon(monster.Id(), skill);
  m_badgeID = StringUtils::Format(BadgeIDs::MONSTER_SKILL_BADGE_ID_FORMAT, monster.Id(), skill);
  Refresh();
}

void SkillHudButton::SetSelectedSkillMenu(bool isSelected) {
  BorderSelected->setActive(isSelected);
  BackingColorSelected->setActive(isSelected);
  BorderUnselected->setActive(!isSelected);
  BackingColorUnselected->setActive(!isSelected);
  Refresh();
}

void SkillHudButton::Refresh() { showSkillBadge(*m_badge, m_badgeID); }
}  // namespace PlayerView
