#pragma once
#include "data/tables/typed_database.h"
#include "engine/fields/fields.h"

namespace data {
// How long bosses charge a skill, and for how long the player can still interrupt them after that.
struct SkillBreakData {
  static constexpr std::string_view table = "Data/ConfigObjects/Config/SkillBreakConfig";
  struct CharacterTimes {
    FreeText Id;  // name of the character's template in small letters, or "default"
    float ChargeTime = 1.5f;
    // For each skill: seconds after ChargeTime in which the player can still interrupt the skill. 0: the boss
    // uses the skill at once, without charging it.
    std::vector<float> CastTimes = {0.5f, 0.5f, 0.5f};
    WORDS(Id)
    FIELDS(Id, ChargeTime, CastTimes)
  };
  // Which characters the row is for: "m_monsterTimes" for monsters, "m_mechTimes" for all others.
  FreeText m_id;
  std::vector<CharacterTimes> m_times;
  WORDS(m_id)
  LINES(m_times)
  FIELDS(m_id, m_times)
};

class SkillBreakConfig : public TypedDatabase<SkillBreakData> {
 public:
  SkillBreakConfig() = default;
  explicit SkillBreakConfig(std::vector<SkillBreakData>);

  // Returns how long a character charges and casts its skills.
  const SkillBreakData::CharacterTimes& GetCharacterTimes(std::string_view lowerCaseTemplateName,
                                                          bool isMonsterNotMachine) const;
};
}  // namespace data
