#pragma once
#include <optional>

#include "data/enums/growing.h"
#include "data/tables/typed_database.h"
#include "engine/scene/vector.h"

namespace data {
enum class CharacterPrefab : int;
// What the rules must know of a character's body, also where nobody draws it. A row is for one template or
// for a class of them, as agentClass() tells.
struct BodyData {
  static constexpr std::string_view table = "Data/Config/Bodies";
  FreeText m_id;
  float m_radius = 0;                                // of the room that it needs
  bool m_radiusGrows = true;                         // with its size
  std::vector<FreeText> m_muzzle;                    // the bone that shoots: the first that its model has
  float m_deathRemainMin = 0, m_deathRemainMax = 0;  // so many seconds it lies …
  float m_deathDespawnDelay = 0;                     // … and so many more while it fades
  EffectType m_deathEffect{};
  float m_deathEffectScale = 1, m_smokeEffectScale = 1;
  WORDS(m_id)
  FIELDS(m_id, m_radius, m_radiusGrows, m_muzzle, m_deathRemainMin, m_deathRemainMax, m_deathDespawnDelay,
         m_deathEffect, m_deathEffectScale, m_smokeEffectScale)
};
const BodyData& bodyOf(CharacterPrefab);

// Seen from its feet, at the moment of a shot; none if it has no such bone.
std::optional<Vector3> muzzleOf(CharacterPrefab);
double clipLength(CharacterPrefab, std::string_view clip);  // 0 if its model has no such clip
double clipHitTime(CharacterPrefab,
                   std::string_view clip);  // when it strikes, lands or leaps off, in seconds
}  // namespace data
