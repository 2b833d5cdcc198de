#include "view/characters/animation_triggers.h"

#include "data/enums/perk_type.h"
#include "data/enums/skill_type.h"
#include "fight/characters/perks.h"
#include "view/characters/character_view.h"

namespace PlayerView {
bool CharacterAnimationFilter::IsValid(const CharacterView& view, const AnimationFilterData& data) const {
  using data::PerkType, data::SkillType;
  if (skill != SkillType::NONE) {
    const bool hasPerk =
        perk == PerkType::NONE || (view.Character && getPerkInstanceCount(*view.Character, perk) > 0);
    if (!hasPerk || skill != data.usedSkill) return false;
  }
  if (animationVariant != AnimationVariant::NONE && animationVariant != data.animationVariant) return false;
  return isMenuAnimation == view.IsMenuView;
}
}  // namespace PlayerView
