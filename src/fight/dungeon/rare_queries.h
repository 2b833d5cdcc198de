#pragma once
#include "fight/dungeon/queries.h"
#include "fight/dungeon/spawn_path.h"

namespace data {
enum class CharacterPrefab : int;
}

// Further queries about characters. Only tests use them yet.
namespace GameLogic {
// ---- Searches for one enemy of the reference; null if there is none. `lineOfSight`: only one that it sees
Fighter getFarthestEnemyCharacter(const CharacterInstance& reference, bool lineOfSight = false);
Fighter getClosestEnemyBossCharacter(const CharacterInstance& reference, bool lineOfSight = false);
// Returns the enemy with the highest maximum health within the radius, among equals the nearest.
Fighter getClosestEnemyCharacterWithHighestLife(const CharacterInstance& reference, float radius,
                                                bool lineOfSight = false);

// ---- Searches for friends or enemies
// Returns all living characters within the radius, friends and enemies, but no hidden monsters of the squad.
std::vector<Fighter> getCharactersWithinRadius(Vector3 point, float radius);
Fighter getFriendlyCharacterOfType(const CharacterInstance& reference, data::CharacterPrefab);
Fighter getClosestCharacterWithinRadius(Vector3 point, float radius, const CharacterInstance& reference,
                                        data::TargetSelectionType);
// Returns a random character within the radius. Despite the function's name, threat (Agro) plays no part in
// it.
Fighter getAgroCharacterWithinRadius(Vector3 point, float radius, const CharacterInstance& reference,
                                     data::TargetSelectionType, bool includeBosses);
// Returns a random character in a cone. The cone points where `reference` looks, turned by `rotationOffset`
// degrees. `spread` is its width: see GroundArea::spread.
Fighter getRandomCharacterWithinCone(Vector3 point, float radius, float spread, float rotationOffset,
                                     const CharacterInstance& reference, data::TargetSelectionType,
                                     bool includeBosses);
// Returns the characters that are at most 1 m away from this line, in their order from `from` to `to`.
std::vector<Fighter> getCharactersAlongLineSegment(Vector3 from, Vector3 to,
                                                   const CharacterInstance& reference,
                                                   data::TargetSelectionType);

// ---- The distance between two characters: too near, or right for an attack
bool CharacterInRepulsionZone(const CharacterInstance&, const CharacterInstance& other);
bool CharacterInAttackZone(const CharacterInstance& attacker, const CharacterInstance& target);

// ---- The living bosses, support characters and clones in the room, and its spawn points
int getNumSupportCharacters();
int numberOfWildBossesAlive();
int numberOfFriendlyClonesAlive();
// Returns the sum of the hit points of all living bosses; 0 if there is none.
double getCumulativeCurrentBossHp();
double getCumulativeMaxBossHp();
float getCumulativeNormalizedBossHp();
// Returns the number of living bosses: the game has no stamina yet, so each one counts as 1.
float getCumulativeCurrentBossStamina();
float getCumulativeMaxBossStamina();
// Returns 1 while a boss is alive, and 0 otherwise: bosses have no stamina yet, so it always counts as full.
float getCumulativeNormalizedBossStamina();
const Spawnpoint* getClosestCharacterSpawnpoint(const CharacterInstance&);
const Spawnpoint* getFarthestCharacterSpawnpoint(const CharacterInstance&);
}  // namespace GameLogic
