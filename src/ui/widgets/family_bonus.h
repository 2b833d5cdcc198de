#pragma once
#include "engine/screens/smart_text.h"

namespace PlayerView {
// The bonuses of a family of monsters: 0.15 is 15 percent.
struct CategoryBonus {
  bool HasEventBonus = false;  // the bonus comes from the current hunt
  float Attack = 0, Skill = 0, Health = 0;
  FIELDS(HasEventBonus, Attack, Skill, Health)
};
// Returns the bonus that the current hunt gives for each monster of a family, or if it gives none, the
// family's own bonus. The city can multiply it: see GameLogic::getCityFactorOnFamilyBonus().
CategoryBonus baseBonusPerMonster(std::string_view family);

namespace CategoryUtils {
std::string FormatBonusAsString(float bonus);  // 0.15 becomes "+0.15"
}

// Opens a tooltip at `target`. The tooltip says to which stat of the squad each bonus belongs.
void openSquadBonusTooltip(SceneObject& target, std::string title, const SmartText& attack,
                           const SmartText& skill, const SmartText& health);

// Shows the attack, skill and health bonuses of a monster family.
class CategoryVisualFields : public Component {
 public:
  Ref<SmartText> Attack, Skill, Health;
  bool OverrideColours = true;  // false: the texts keep the colours of their template
  FIELDS(Attack, Skill, Health, OverrideColours)

  // Shows the bonuses of a family, multiplied by `cityFactor`. This factor is 1 unless the city favours the
  // family.
  void Initialise(float cityFactor, const CategoryBonus&);
  bool HasCityBonus = false, HasEventBonus = false;
  COMPONENT(CategoryVisualFields)
};
}  // namespace PlayerView
