#pragma once
#include "engine/fields/fields.h"

namespace data {
// How long bosses wind up and hold their skills, which is when they can be interrupted.
struct SkillBreakConfig {
  static constexpr std::string_view resource = "Data/ConfigObjects/Config/SkillBreakConfig";
  struct CharacterTimes {
    FreeText Id;  // the template's name in small letters
    float ChargeTime = 1.5f;
    std::vector<float> CastTimes = {0.5f, 0.5f, 0.5f};  // by skill
    WORDS(Id)
    FIELDS(Id, ChargeTime, CastTimes)
  };
  std::vector<CharacterTimes> m_monsterTimes, m_mechTimes;

  // The first of the list holds for everybody who does not stand there.
  const CharacterTimes& GetCharacterTimes(std::string_view id, bool isMonster) const;
  FIELDS(m_monsterTimes, m_mechTimes)
};
}  // namespace data
