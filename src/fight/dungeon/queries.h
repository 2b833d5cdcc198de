#pragma once
#include <functional>
#include <vector>

#include "engine/scene/layers.h"
#include "engine/scene/vector.h"
#include "fight/skills/ground_area.h"
#include "player/game_state.h"

class Collider;
class Scene;

namespace GameLogic {
class DungeonBoost;

// ---- Characters and houses in the fight. Lists are copies, because characters can die during a loop
std::vector<Fighter> allCharacters();  // the oldest first; also dead ones, and hidden monsters of the squad
// Returns the living enemies. Bosses fight all monsters of the squad, other defenders only the active one.
std::vector<Fighter> livingEnemiesOf(const CharacterInstance&);

// Returns the living characters of the given kinds, such as the friends or the enemies of `reference`.
std::vector<Fighter> getCharacters(const CharacterInstance& reference, data::TargetSelectionType);
std::vector<Fighter> getCharactersWithin(const GroundArea&, const CharacterInstance& reference,
                                         data::TargetSelectionType);
// Returns the houses and other destructible objects in the area.
std::vector<Ref<Collider>> GetDestructableObjects(Scene&, const GroundArea&);
// Sorts characters by distance to `reference`, by the stat Agro (lowest first) or at random, as the pattern
// says.
void sortByPattern(std::vector<Fighter>&, data::TargetSelectionPatternType,
                   const CharacterInstance& reference);

// ---- Nearby characters, boxes and places

// Returns the living enemies of `reference` within a radius round the point, including pets.
std::vector<Fighter> getEnemiesWithinRadius(const CharacterInstance& reference, Vector3 point, float radius);
// A condition for searches: they choose only characters for which it returns true.
using Matcher = std::function<bool(const CharacterInstance&)>;
// Returns the nearest enemy, or null. `lineOfSight`: only an enemy that the character can see.
//
// This function and the next four never return a pet.
Fighter getClosestEnemyCharacter(const CharacterInstance& reference, bool lineOfSight = false);
Fighter getClosestMatchingEnemyCharacter(const CharacterInstance& reference, bool lineOfSight,
                                         const Matcher&);
Fighter getClosestHighestAgroEnemyCharacter(const CharacterInstance& reference, bool lineOfSight);
Fighter getClosestHighestAgroMatchingEnemyCharacter(const CharacterInstance& reference, bool lineOfSight,
                                                    const Matcher&);
// Returns the enemy in a boss's reach with the highest threat (stat Agro). If none is in reach, returns the
// nearest.
Fighter getBossTargetEnemyCharacter(const CharacterInstance& reference, bool lineOfSight);
Ref<DungeonBoost> getClosestDungeonBoostWithinRadius(const CharacterInstance& reference, float radius);
bool characterWithinAttackDistance(const CharacterInstance& attacker, const CharacterInstance& target);
bool lineOfSightCharacterToCharacter(const CharacterInstance& from, const CharacterInstance& to);

// Returns a place for a character near `point`. Despite the name, another character may already stand there.
Vector3 calculateNearestEmptySpot(Scene&, Vector3 point, Vector3 preferredDirection,
                                  float maxFallbackDistance);
// Returns the nearest point on which characters can walk. Characters that are placed elsewhere may get stuck.
Vector3 nearestWalkablePoint(Scene&, Vector3 point);
}  // namespace GameLogic
