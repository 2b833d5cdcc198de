#pragma once
#include "logic/dungeon/queries.h"
#include "logic/dungeon/spawn_path.h"

namespace data {
enum class CharacterPrefab : int;
}

// Seldom asked, but whoever writes a mind or a skill may want to know.
namespace GameLogic {
// ---- one of its enemies; of equals the first who came, and none if there is nobody
Fighter getFarthestEnemyCharacter(const CharacterInstance& reference, bool lineOfSight = false);
Fighter getClosestEnemyBossCharacter(const CharacterInstance& reference, bool lineOfSight = false);
// Of those who could take equally much, the nearest.
Fighter getClosestEnemyCharacterWithHighestLife(const CharacterInstance& reference, float radius,
                                                bool lineOfSight = false);

// ---- somebody else
std::vector<Fighter> getCharactersWithinRadius(Vector3 point, float radius);  // whoever lives, friend or foe
Fighter getFriendlyCharacterOfType(const CharacterInstance& reference, data::CharacterPrefab);
Fighter getClosestCharacterWithinRadius(Vector3 point, float radius, const CharacterInstance& reference,
                                        data::TargetSelectionType);
// Anybody there, as chance will have it.
Fighter getAgroCharacterWithinRadius(Vector3 point, float radius, const CharacterInstance& reference,
                                     data::TargetSelectionType, bool includeBosses);
// The cone opens so wide, and is turned so far aside from where the reference looks.
Fighter getRandomCharacterWithinCone(Vector3 point, float radius, float angle, float rotationOffset,
                                     const CharacterInstance& reference, data::TargetSelectionType,
                                     bool includeBosses);
// Whom something as wide as a shot would meet, the nearest first.
std::vector<Fighter> getCharactersAlongLineSegment(Vector3 from, Vector3 to,
                                                   const CharacterInstance& reference,
                                                   data::TargetSelectionType);

// ---- how two stand to each other: too near, or just right for a blow
bool CharacterInRepulsionZone(const CharacterInstance&, const CharacterInstance& other);
bool CharacterInAttackZone(const CharacterInstance& attacker, const CharacterInstance& target);

// ---- the room
int getNumSupportCharacters();
int numberOfWildBossesAlive();
int numberOfFriendlyClonesAlive();
Fighter getFirstAliveBoss();
// Of all bosses that live together; 0 if there is none.
double getCumulativeCurrentBossHp();
double getCumulativeMaxBossHp();
float getCumulativeNormalizedBossHp();
// Nobody tires: each boss has one of one.
float getCumulativeCurrentBossStamina();
float getCumulativeMaxBossStamina();
float getCumulativeNormalizedBossStamina();
const Spawnpoint* getClosestCharacterSpawnpoint(const CharacterInstance&);
const Spawnpoint* getFarthestCharacterSpawnpoint(const CharacterInstance&);
}  // namespace GameLogic
