#pragma once
#include "data/tables/typed_database.h"
#include "engine/fields/fields.h"

namespace data {
// For how many seconds the player can interrupt a boss's skill: ChargeTime, then CastTimes.
struct SkillBreakData {
  static constexpr std::string_view table = "Data/ConfigObjects/Config/SkillBreakConfig";
  struct CharacterTimes {
    FreeText Id;  // name of the character's template, in small letters
    float ChargeTime = 1.5f;
    // Seconds after ChargeTime in which each skill can be interrupted; 0: never.
    std::vector<float> CastTimes = {0.5f, 0.5f, 0.5f};
    WORDS(Id)
    FIELDS(Id, ChargeTime, CastTimes)
  };
  FreeText m_id;  // "m_monsterTimes" for bosses that are monsters, "m_mechTimes" for machines
  std::vector<CharacterTimes> m_times;
  WORDS(m_id)
  LINES(m_times)
  FIELDS(m_id, m_times)
};

class SkillBreakConfig : public TypedDatabase<SkillBreakData> {
 public:
  SkillBreakConfig() = default;
  explicit SkillBreakConfig(std::vector<SkillBreakData>);

  // Returns how long a boss charges and casts skills; `id` is its template's name in small letters.
  const SkillBreakData::CharacterTimes& GetCharacterTimes(std::string_view id, bool isMonster) const;
};
}  // namespace data
