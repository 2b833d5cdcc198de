#pragma once
#include "data/tables/typed_database.h"
#include "engine/fields/fields.h"

namespace data {
// How long bosses wind up and hold their skills, which is when they can be interrupted.
struct SkillBreakData {
  static constexpr std::string_view table = "Data/ConfigObjects/Config/SkillBreakConfig";
  struct CharacterTimes {
    FreeText Id;  // the template's name in small letters
    float ChargeTime = 1.5f;
    std::vector<float> CastTimes = {0.5f, 0.5f, 0.5f};  // by skill
    WORDS(Id)
    FIELDS(Id, ChargeTime, CastTimes)
  };
  FreeText m_id;  // m_monsterTimes or m_mechTimes
  std::vector<CharacterTimes> m_times;
  WORDS(m_id)
  LINES(m_times)
  FIELDS(m_id, m_times)
};

class SkillBreakConfig : public TypedDatabase<SkillBreakData> {
 public:
  SkillBreakConfig() = default;
  explicit SkillBreakConfig(std::vector<SkillBreakData>);

  // The first of the list holds for everybody who does not stand there.
  const SkillBreakData::CharacterTimes& GetCharacterTimes(std::string_view id, bool isMonster) const;
};
}  // namespace data
