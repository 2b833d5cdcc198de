#pragma once
#include "data/world/cities.h"
#include "fight/characters/character_instance.h"

namespace GameLogic {
// Which character is created, in which role, and where.
struct SpawningData : CharacterRoles {
  const GameLogic::Character* Character = nullptr;
  const GameLogic::CharacterSkin* CharacterSkin = nullptr;
  Vector3 SpawnWorldPos;
  Quaternion SpawnWorldRot;
  float NormalizedStartingHp = 1;
  float LimitedLifetimeSeconds = 0;  // seconds until a summoned helper dies by itself; 0: no limit

  // Only defenders and bosses need `Level`. Only bosses need `DistrictBossData` and `BossPerks`.
  int Level = 0;  // number of the district, from 0
  const data::IBossData* DistrictBossData = nullptr;
  PerkContainer BossPerks;
};

// Creates a character and shows it in the room. A monster of the squad or a pet stays hidden at first.
CharacterInstance& CmdSpawnCharacter(const SpawningData&);
}  // namespace GameLogic
