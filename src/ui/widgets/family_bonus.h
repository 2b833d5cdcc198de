#pragma once
#include "engine/screens/text.h"

namespace PlayerView {
// How much better a family of monsters is at something: 0.15 is 15 percent.
struct CategoryBonus {
  bool HasEventBonus = false;  // the hunt favours it
  float Attack = 0, Skill = 0, Health = 0;
  FIELDS(HasEventBonus, Attack, Skill, Health)
};
// What it has by itself, or, while the player is on a hunt that favours it, what the hunt gives.
CategoryBonus bonusOfFamily(std::string_view category);

namespace CategoryUtils {
std::string FormatBonusAsString(float bonus);  // "+0.15"
}

// Says beside the figures what each is, and whom they help.
void explainSquadBonus(SceneObject& figures, std::string title, const Text& attack, const Text& skill,
                       const Text& health);

// Its numbers in a row, without those that bring nothing. They shine where the city or a hunt favours the
// family.
class CategoryVisualFields : public Component {
 public:
  Ref<Text> Attack, Skill, Health;
  bool OverrideColours = true;  // no: they keep those of the content
  FIELDS(Attack, Skill, Health, OverrideColours)

  void Initialise(float cityFactor, const CategoryBonus&);  // 1: the city does not care
  bool HasCityBonus = false, HasEventBonus = false;
  COMPONENT(CategoryVisualFields)
};
}  // namespace PlayerView
