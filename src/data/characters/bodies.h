#pragma once
#include <optional>

#include "data/enums/growing.h"
#include "data/tables/typed_database.h"
#include "engine/scene/vector.h"

namespace data {
enum class CharacterPrefab : int;
// What the game's rules need to know about a character's body, even if nothing is drawn. A row is for one
// template or, with an id from agentClass(), for a class of templates.
struct BodyData {
  static constexpr std::string_view table = "Data/Config/Bodies";
  FreeText m_id;
  float m_radius = 0;              // radius of the space that the character needs
  bool m_radiusGrows = true;       // the radius grows with the character's size
  std::vector<FreeText> m_muzzle;  // bones from which it shoots: the first one that its model has
  float m_deathRemainMin = 0, m_deathRemainMax = 0;  // seconds until a dead body begins to fade
  float m_deathDespawnDelay = 0;                     // seconds that the fading takes
  EffectType m_deathEffect{};
  float m_deathEffectScale = 1, m_smokeEffectScale = 1;
  WORDS(m_id)
  FIELDS(m_id, m_radius, m_radiusGrows, m_muzzle, m_deathRemainMin, m_deathRemainMax, m_deathDespawnDelay,
         m_deathEffect, m_deathEffectScale, m_smokeEffectScale)
};
const BodyData& bodyOf(CharacterPrefab);

// Returns the point from which the character shoots, relative to its feet; empty if its model has no such
// bone.
std::optional<Vector3> muzzleOf(CharacterPrefab);
double clipLength(CharacterPrefab, std::string_view clip);  // 0 if its model has no such clip
// When the movement of this clip strikes, lands or leaps off, in seconds; 0 if the model has no such clip.
double clipHitTime(CharacterPrefab, std::string_view clip);
}  // namespace data
