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

// ---- Characters in the fight. The lists are copies, because characters can die while a caller loops
std::vector<Fighter> allCharacters();  // the oldest first; also dead ones, and hidden monsters of the squad
// Returns the living enemies of this character. A boss fights all visible monsters of the player's squad,
// other defenders only the active one.
std::vector<Fighter> livingEnemiesOf(const CharacterInstance&);

// Returns the living characters of all groups that the type names. The groups are the friends of `reference`,
// its enemies, the pets of either side, and `reference` itself.
std::vector<Fighter> getCharacters(const CharacterInstance& reference, data::TargetSelectionType);
std::vector<Fighter> getCharactersWithin(const GroundArea&, const CharacterInstance& reference,
                                         data::TargetSelectionType);
// Returns the houses and other destructible objects that stand in the area or reach into it. For a cone, only
// those whose position lies between its sides.
std::vector<Ref<Collider>> getDestructiblesWithin(Scene&, const GroundArea&);
// Sorts characters by distance to the reference (the nearest or the farthest first), by threat (Agro, the
// lowest first), or in random order.
void sortByPattern(std::vector<Fighter>&, data::TargetSelectionPatternType,
                   const CharacterInstance& reference);

// ---- Nearby characters and places

// Returns the living enemies of `reference` within a radius round the point, including pets.
std::vector<Fighter> getEnemiesWithinRadius(const CharacterInstance& reference, Vector3 point, float radius);
// A condition for searches: they choose only characters for which it returns true.
using Matcher = std::function<bool(const CharacterInstance&)>;
// Returns the nearest enemy; null if there is none. `lineOfSight`: only one that `reference` can see. Like
// the next four functions, never returns a pet.
Fighter getClosestEnemyCharacter(const CharacterInstance& reference, bool lineOfSight = false);
Fighter getClosestMatchingEnemyCharacter(const CharacterInstance& reference, bool lineOfSight,
                                         const Matcher&);
Fighter getClosestHighestAgroEnemyCharacter(const CharacterInstance& reference, bool lineOfSight);
Fighter getClosestHighestAgroMatchingEnemyCharacter(const CharacterInstance& reference, bool lineOfSight,
                                                    const Matcher&);
// Returns the enemy within a boss's reach with the most threat (Agro), then the least health. If none is
// within reach, returns the nearest one.
Fighter getBossTargetEnemyCharacter(const CharacterInstance& reference, bool lineOfSight);
Ref<DungeonBoost> getClosestDungeonBoostWithinRadius(const CharacterInstance& reference, float radius);
bool characterWithinAttackDistance(const CharacterInstance& attacker, const CharacterInstance& target);
bool lineOfSightCharacterToCharacter(const CharacterInstance& from, const CharacterInstance& to);

// Returns the nearest walkable point within `maxFallbackDistance`, or else a less suitable one. Despite the
// name, a character may already stand there.
Vector3 calculateNearestEmptySpot(Scene&, Vector3 point, Vector3 preferredDirection,
                                  float maxFallbackDistance);
// Returns the nearest point on which characters can walk, at any distance. Put characters only on such
// points: they cannot move from anywhere else.
Vector3 nearestWalkablePoint(Scene&, Vector3 point);
}  // namespace GameLogic
