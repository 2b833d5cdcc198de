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

// ---- who is here. Always copies: whoever is struck may fall and leave, and others come
std::vector<Fighter> allCharacters();  // in the order in which they came; the dead, too
std::vector<Fighter> livingEnemiesOf(const CharacterInstance&);

// Whom a skill means: friend or enemy of the reference, itself among its friends.
std::vector<Fighter> getCharacters(const CharacterInstance& reference, data::TargetSelectionType);
std::vector<Fighter> getCharactersWithin(const GroundArea&, const CharacterInstance& reference,
                                         data::TargetSelectionType);
// Houses and things of the street that stand there, or reach into it.
std::vector<Ref<Collider>> getDestructiblesWithin(Scene&, const GroundArea&);
// By their distance to the reference or by their agro, the least first; or shuffled.
void sortByPattern(std::vector<Fighter>&, data::TargetSelectionPatternType,
                   const CharacterInstance& reference);

// ---- who is near. Distances are seen from above

// Those who live, and whom the reference fights, within reach of a point. Of the player's monsters only the
// one that fights now counts, except for bosses.
std::vector<Fighter> getEnemiesWithinRadius(const CharacterInstance& reference, Vector3 point, float radius);
// Whom somebody attacks: nobody's pet; of equals the first who came. With lineOfSight only whom it sees.
using Matcher = std::function<bool(const CharacterInstance&)>;
Fighter getClosestEnemyCharacter(const CharacterInstance& reference, bool lineOfSight = false);
Fighter getClosestMatchingEnemyCharacter(const CharacterInstance& reference, bool lineOfSight,
                                         const Matcher&);
Fighter getClosestHighestAgroEnemyCharacter(const CharacterInstance& reference, bool lineOfSight);
Fighter getClosestHighestAgroMatchingEnemyCharacter(const CharacterInstance& reference, bool lineOfSight,
                                                    const Matcher&);
// Within a boss's reach the most threatening one, of equals the weakest; else the nearest.
Fighter getBossTargetEnemyCharacter(const CharacterInstance& reference, bool lineOfSight);
Ref<DungeonBoost> getClosestDungeonBoostWithinRadius(const CharacterInstance& reference, float radius);
bool characterWithinAttackDistance(const CharacterInstance& attacker, const CharacterInstance& target);
bool lineOfSightCharacterToCharacter(const CharacterInstance& from, const CharacterInstance& to);

// The nearest place on the ground; if there is none, the nearest where nothing of the mask stands, searched
// in rings that begin in the preferred direction.
Vector3 calculateNearestEmptySpot(Scene&, Vector3 point, Vector3 preferredDirection,
                                  float maxFallbackDistance);
// However far that is: whoever is put beside the street never comes back.
Vector3 nearestWalkablePoint(Scene&, Vector3 point);
}  // namespace GameLogic
