#pragma once
#include <optional>

#include "data/enums/audio_group_type.h"
#include "data/enums/growing.h"
#include "data/tables/typed_database.h"
#include "engine/scene/vector.h"

namespace data {
enum class CharacterPrefab : int;
enum class SkillAnimationType : int;
// A character's size, how it shoots, and how it dies. Needed even without graphics.
struct BodyData {
  static constexpr std::string_view table = "Data/Config/Bodies";
  // A character such as "mech_v1_s3_03", or a class such as "Soldier" for all its characters without a row of
  // their own.
  FreeText m_id;
  float m_radius = 0;         // radius of the space that the character needs, in metres
  bool m_radiusGrows = true;  // the radius grows with the character's size
  // Names of bones. The character shoots from the first one that its model has.
  std::vector<FreeText> m_muzzle;
  AudioGroupType m_shotSound{}, m_shotHitSound{};  // the sounds of its shots, and of what they hit
  // A dead body begins to shrink after a random number of seconds between these two.
  float m_deathRemainMin = 0, m_deathRemainMax = 0;
  float m_deathDespawnDelay = 0;  // seconds in which a dead body shrinks before it is removed
  EffectType m_deathEffect{};
  float m_deathEffectScale = 1, m_smokeEffectScale = 1;
  AudioGroupType m_deathSound{};
  WORDS(m_id)
  FIELDS(m_id, m_radius, m_radiusGrows, m_muzzle, m_shotSound, m_shotHitSound, m_deathRemainMin,
         m_deathRemainMax, m_deathDespawnDelay, m_deathEffect, m_deathEffectScale, m_smokeEffectScale,
         m_deathSound)
};
const BodyData& bodyOf(CharacterPrefab);

// Returns the point from which the character shoots, relative to its feet; empty if its model has no such
// point.
std::optional<Vector3> projectileOriginOf(CharacterPrefab);
// Returns how many seconds an animation clip of this character lasts; 0 if its model does not have the clip.
double clipLength(CharacterPrefab, std::string_view clip);
// Returns after how many seconds of this clip the character strikes, lands or leaps off; 0 if its model has
// no such clip.
double clipHitTime(CharacterPrefab, std::string_view clip);
// Returns the name of the clip, such as "skill2". There are three: Skill_0b to Skill_2b have the same clips
// as Skill_0 to Skill_2.
std::string_view clipOf(SkillAnimationType);
}  // namespace data
