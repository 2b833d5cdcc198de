#pragma once
#include "data/enums/characters.h"
#include "data/enums/growing.h"
#include "data/tables/typed_database.h"
#include "engine/fields/demands.h"
#include "engine/scene/vector.h"

namespace data {
// A shot. Whoever fires copies the row and writes what this one shot does into the copy.
struct ProjectileData {
  static constexpr std::string_view table = "Data/DatabaseObjects/ProjectileDatabase";
  FreeText m_id;
  float m_radius = 0;
  float m_speed = 0;
  double m_damagePerHit = 0;
  bool m_isCriticalHit = false;
  DamageType m_damageType{};
  SkillType m_fromSkill{};        // NONE for attacks
  Positive<float> m_maxLifetime;  // seconds
  bool m_destroyAfterContact = false;
  bool m_requireGroundTouch = false;  // ends where there is none below it
  bool m_collideWithGround = false;
  bool m_collideWithBuilding = false;
  bool m_isHoming = false;
  float m_curveHeight = 0;  // of the highest point of its flight
  Vector3 m_rotationRate;
  // How long whoever is hit suffers from it
  float m_stunDurationSeconds = 0;
  float m_knockbackAndSlowDurationSeconds = 0;
  float m_charmDurationSeconds = 0;
  float m_confusionDurationSeconds = 0;
  EffectType m_vfxName{}, m_vfxHitName{}, m_vfxSpawnName{};  // while it flies, where it hits, at the muzzle
  float m_startSizeMultiplier = 0;                           // of these effects
  WORDS(m_id)
  FIELDS(m_id, m_radius, m_speed, m_damagePerHit, m_isCriticalHit, m_damageType, m_fromSkill, m_maxLifetime,
         m_destroyAfterContact, m_requireGroundTouch, m_collideWithGround, m_collideWithBuilding, m_isHoming,
         m_curveHeight, m_rotationRate, m_stunDurationSeconds, m_knockbackAndSlowDurationSeconds,
         m_charmDurationSeconds, m_confusionDurationSeconds, m_vfxName, m_vfxHitName, m_vfxSpawnName,
         m_startSizeMultiplier)
};
using ProjectileDatabase = TypedDatabase<ProjectileData>;
}  // namespace data
