#pragma once
#include "data/world/cities.h"
#include "logic/characters/character_instance.h"

namespace GameLogic {
// Who comes, as what, and where.
struct SpawningData : CharacterRoles {
  const GameLogic::Character* Character = nullptr;
  const GameLogic::CharacterSkin* CharacterSkin = nullptr;
  Vector3 SpawnWorldPos;
  Quaternion SpawnWorldRot;
  float NormalizedStartingHp = 1;
  float LimitedLifetimeSeconds = 0;  // 0: it lives on

  // ---- of the city's side
  int Level = 0;  // the district
  const data::BossData* DistrictBossData = nullptr;
  PerkContainer BossPerks;
};

// Everybody enters the world here. Those who go along from room to room wait unseen until somebody calls
// them; all others stand in the room at once.
CharacterInstance& CmdSpawnCharacter(const SpawningData&);
}  // namespace GameLogic
