#pragma once
#include <optional>

#include "data/enums/growing.h"
#include "data/tables/typed_database.h"
#include "engine/scene/vector.h"

namespace data {
enum class CharacterPrefab : int;
// A character's size, from where it shoots, and how its body disappears.
struct BodyData {
  static constexpr std::string_view table = "Data/Config/Bodies";
  // Name of a character's template, or of a class of characters such as "Soldier".
  FreeText m_id;
  float m_radius = 0;         // radius of the space that the character needs, in metres
  bool m_radiusGrows = true;  // the radius grows with the character's size
  // Names of bones. The character shoots from the first one that its model has.
  std::vector<FreeText> m_muzzle;
  // A dead body begins to shrink after a random number of seconds between these two.
  float m_deathRemainMin = 0, m_deathRemainMax = 0;
  float m_deathDespawnDelay = 0;  // seconds in which a dead body shrinks before it is removed
  EffectType m_deathEffect{};
  float m_deathEffectScale = 1, m_smokeEffectScale = 1;
  WORDS(m_id)
  FIELDS(m_id, m_radius, m_radiusGrows, m_muzzle, m_deathRemainMin, m_deathRemainMax, m_deathDespawnDelay,
         m_deathEffect, m_deathEffectScale, m_smokeEffectScale)
};
const BodyData& bodyOf(CharacterPrefab);

// Returns the point, relative to its feet, from which the character shoots; empty if it has none.
std::optional<Vector3> projectileOriginOf(CharacterPrefab);
// Returns the length of a clip in seconds; 0 if the character's model lacks it.
double clipLength(CharacterPrefab, std::string_view clip);
// Returns after how many seconds of the clip the character strikes, lands or leaps.
double clipHitTime(CharacterPrefab, std::string_view clip);
}  // namespace data
