#pragma once
#include <functional>
#include <vector>

#include "engine/scene/layers.h"
#include "engine/scene/vector.h"
#include "logic/game_state.h"
#include "logic/skills/ground_area.h"

class Collider;
class Scene;

namespace GameLogic {
class DungeonBoost;

// ---- Characters in the fight
std::vector<Fighter> allCharacters();  // the oldest first; also dead ones, and hidden monsters of the squad
std::vector<Fighter> livingEnemiesOf(const CharacterInstance&);

// Returns the living friends or enemies of `reference`, or both: the second argument decides.
std::vector<Fighter> getCharacters(const CharacterInstance& reference, data::TargetSelectionType);
std::vector<Fighter> getCharactersWithin(const GroundArea&, const CharacterInstance& reference,
                                         data::TargetSelectionType);
// Returns the houses and other destructible objects in the area.
std::vector<Ref<Collider>> getDestructiblesWithin(Scene&, const GroundArea&);
// Sorts by distance to `reference`, by threat from low to high, or at random.
void sortByPattern(std::vector<Fighter>&, data::TargetSelectionPatternType,
                   const CharacterInstance& reference);

// ---- Nearby characters and places

// Returns the living enemies of `reference` within the radius, also pets.
std::vector<Fighter> getEnemiesWithinRadius(const CharacterInstance& reference, Vector3 point, float radius);
// A condition for searches: they choose only characters for which it returns true.
using Matcher = std::function<bool(const CharacterInstance&)>;
// Returns the nearest enemy that is not a pet; null if there is none.
Fighter getClosestEnemyCharacter(const CharacterInstance& reference, bool lineOfSight = false);
Fighter getClosestMatchingEnemyCharacter(const CharacterInstance& reference, bool lineOfSight,
                                         const Matcher&);
Fighter getClosestHighestAgroEnemyCharacter(const CharacterInstance& reference, bool lineOfSight);
Fighter getClosestHighestAgroMatchingEnemyCharacter(const CharacterInstance& reference, bool lineOfSight,
                                                    const Matcher&);
// Returns the most threatening enemy near the boss, or else the nearest one.
Fighter getBossTargetEnemyCharacter(const CharacterInstance& reference, bool lineOfSight);
Ref<DungeonBoost> getClosestDungeonBoostWithinRadius(const CharacterInstance& reference, float radius);
bool characterWithinAttackDistance(const CharacterInstance& attacker, const CharacterInstance& target);
bool lineOfSightCharacterToCharacter(const CharacterInstance& from, const CharacterInstance& to);

// Returns a place near `point`. Despite the name, another character may already stand there.
Vector3 calculateNearestEmptySpot(Scene&, Vector3 point, Vector3 preferredDirection,
                                  float maxFallbackDistance);
// Use this to place characters: away from walkable ground, they cannot move.
Vector3 nearestWalkablePoint(Scene&, Vector3 point);
}  // namespace GameLogic
