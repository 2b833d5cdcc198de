#include "ui/widgets/family_bonus.h"

#include "data/characters/monsters.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "data/world/boss_hunts.h"
#include "player/game_state.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "ui/openings/popups.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(CategoryVisualFields)

CategoryBonus baseBonusPerMonster(std::string_view family) {
  if (const auto* hunt = GameLogic::BossHuntEventUtils::GetCategoryBonus(GameLogic::player(), family)) {
    return {true, hunt->m_categoryBonusAmountAttackDamage, hunt->m_categoryBonusAmountSkillDamage,
            hunt->m_categoryBonusAmountMaxHealth};
  }
  const auto* own = GameLogic::tableRow<data::MonsterCategoryDatabase>(family);
  return own ? CategoryBonus{false, own->m_attackBonus, own->m_skillBonus, own->m_armourBonus}
             : CategoryBonus();
}

std::string CategoryUtils::FormatBonusAsString(float bonus) {
  return "+" + BigNumberFormatter::NumberToString(bonus, 2, false, true);
}

void openSquadBonusTooltip(SceneObject& target, std::string title, const SmartText& attack,
                           const SmartText& skill, const SmartText& health) {
  std::string words = std::move(title);
  for (const auto& [name, figure] :
       {std::pair("STAT_NAME_ATTACK_DAMAGE", &attack), std::pair("STAT_NAME_SKILL_DAMAGE", &skill),
        std::pair("STAT_NAME_MAX_HEALTH", &health)}) {
    words += (words.empty() ? "" : "\n") + data::L(name) + " " + figure->text;
  }
  openTooltip(target, menus::Hint{.text = words + "\n" + data::L("MONSTER_SQUAD_BONUS")});
}

void CategoryVisualFields::Initialise(float cityFactor, const CategoryBonus& bonus) {
  HasCityBonus = cityFactor > 1;
  HasEventBonus = bonus.HasEventBonus;
  const auto& colours = Binder::ArtResources->TextColours;
  const auto show = [&](SmartText& where, const char* icon, float value) {
    if (HasCityBonus || HasEventBonus) value *= cityFactor;
    where.text = IconLocaliser::FormatIcon(icon) + CategoryUtils::FormatBonusAsString(value);
    if (!OverrideColours) return;
    where.colour = HasEventBonus               ? colours.CategoryEventBonus
                   : HasCityBonus && value > 0 ? colours.CategoryCityBonus
                                               : colours.CategoryNormal;
  };
  show(*Attack, "stat_atk_icon", bonus.Attack);
  show(*Skill, "stat_skillatk_icon", bonus.Skill);
  show(*Health, "stat_health_icon", bonus.Health);
}
}  // namespace PlayerView
