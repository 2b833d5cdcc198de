#pragma once
#include "data/enums/characters.h"
#include "data/enums/growing.h"
#include "data/tables/typed_database.h"
#include "engine/fields/demands.h"
#include "engine/scene/vector.h"

namespace data {
// A kind of projectile. For each shot the row is copied, and the damage of this shot is written into the
// copy.
struct ProjectileData {
  static constexpr std::string_view table = "Data/DatabaseObjects/ProjectileDatabase";
  FreeText m_id;
  float m_radius = 0;
  float m_speed = 0;
  double m_damagePerHit = 0;
  bool m_isCriticalHit = false;
  DamageType m_damageType{};
  SkillType m_fromSkill{};        // the skill that shoots it; NONE: a normal attack
  Positive<float> m_maxLifetime;  // seconds
  bool m_destroyAfterContact = false;
  bool m_requireGroundTouch = false;  // disappears where there is no ground below it
  bool m_collideWithGround = false;
  bool m_collideWithBuilding = false;
  bool m_isHoming = false;
  // The projectile flies in an arc about half as high as this, in metres. 0: it does not fly in an arc.
  float m_curveHeight = 0;
  Vector3 m_rotationRate;
  // Seconds for which a hit stuns the target; 0: it does not.
  float m_stunDurationSeconds = 0;
  float m_knockbackAndSlowDurationSeconds = 0;
  float m_charmDurationSeconds = 0;
  float m_confusionDurationSeconds = 0;
  // Effects during the flight, where the projectile hits something, and where it starts.
  EffectType m_vfxName{}, m_vfxHitName{}, m_vfxSpawnName{};
  float m_startSizeMultiplier = 0;  // factor for the size of the effects; 0: their normal size
  WORDS(m_id)
  FIELDS(m_id, m_radius, m_speed, m_damagePerHit, m_isCriticalHit, m_damageType, m_fromSkill, m_maxLifetime,
         m_destroyAfterContact, m_requireGroundTouch, m_collideWithGround, m_collideWithBuilding, m_isHoming,
         m_curveHeight, m_rotationRate, m_stunDurationSeconds, m_knockbackAndSlowDurationSeconds,
         m_charmDurationSeconds, m_confusionDurationSeconds, m_vfxName, m_vfxHitName, m_vfxSpawnName,
         m_startSizeMultiplier)
};
using ProjectileDatabase = TypedDatabase<ProjectileData>;
}  // namespace data
