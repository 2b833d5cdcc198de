#include "fight/combat/character_spawning_system.h"

#include <algorithm>
#include <utility>

#include "data/characters/bodies.h"
#include "data/characters/enemies.h"
#include "data/characters/prefabs.h"
#include "data/config/gameplay.h"
#include "data/config/perks.h"
#include "data/enums/perk_type.h"
#include "engine/content/check.h"
#include "engine/scene/scene.h"
#include "engine/space/navigation.h"
#include "engine/system/log.h"
#include "engine/system/random.h"
#include "fight/characters/character_resources.h"
#include "fight/characters/perks.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/death.h"
#include "fight/commands/spawn_character.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/queries.h"
#include "fight/dungeon/street.h"
#include "fight/events/combat_events.h"
#include "fight/perks/perk_system.h"
#include "fight/phases/time_system.h"
#include "player/binder.h"
#include "player/characters/character_skins.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/gameplay_holds.h"
#include "player/profile/district_utils.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::PerkType;

namespace {
// In a frenzy, the next group of defenders comes when this number of defenders or fewer are left.
constexpr int BERSERK_SPAWNING_THRESHOLD = 24;
// While the street holds more characters than this, no further group comes. Dead defenders count, too: they
// lie there for two seconds, and a strong squad can beat a group in less.
constexpr size_t mostCharacters = 80;
constexpr int triesToPlace = 20;
// The defender that appears if no character id is given.
const Needed<RowOf<data::EnemyData>> defaultDefender("soldier_s1_01");
// A group of defenders stands in an arc that is open towards the monster.
constexpr float circleRadius = 3;     // radius in metres of the curved first row of a group of defenders
constexpr float maxCircleAngle = 75;  // half of the arc in which a group of defenders stands, in degrees
constexpr float depth = 1.1f;         // metres between the rows of a group
constexpr float farthestSpot = 5;     // metres by which a defender's place may move to walkable ground
constexpr int rows = 5;
// The first group of a district appears at most about this many metres from the monster, so that the fight
// begins soon. In a district that the player has won before, the monster runs from one group to the next.
constexpr float firstGroupDistance = 12, firstGroupDistanceIfKnown = 5;
// The next group does not wait for defenders that are farther than this from the monster, in metres. The
// monster would walk to them for up to half a minute, and meet nobody on the way.
constexpr float farAway = 30;

bool isRoomFightOver() {
  using enum GameplayState;
  const auto run = activeRun();
  return !run || !run->ActiveRoom || run->CurrentGameplayState == ROOM_COMPLETION ||
         run->CurrentGameplayState == END_CEREMONY || run->CurrentGameplayState == ENDED;
}

bool isLivingDefender(Fighter character) {
  return character && !character->IsPlayerCharacter && !character->IsDead;
}

int defendersLeft() { return int(std::ranges::count_if(activeRoom()->ActiveCharacters, isLivingDefender)); }

// Returns how many defenders stand far from the monster. Some never walk, and stay behind.
int defendersFarAway() {
  const auto hero = activeMonster();
  if (!hero) return 0;
  return int(std::ranges::count_if(activeRoom()->ActiveCharacters, [&](auto& character) {
    return isLivingDefender(character) && groundDistance(hero->position(), character->position()) > farAway;
  }));
}

bool hasRoom(Vector3 place, float radius) {
  return std::ranges::none_of(activeRoom()->ActiveCharacters, [&](auto& other) {
    return other && !other->IsDead && groundDistance(place, other->position()) < radius + other->Radius();
  });
}

// Returns a place about `ahead` metres in front of the leader, on walkable ground if possible.
Vector3 placeNear(CharacterInstance& leader, float ahead, float scatter) {
  const Vector3 from = leader.position();
  const float x = gameRandom().between(-scatter, scatter), z = gameRandom().between(-scatter, scatter);
  const Vector3 point =
      Vector3{from.x, 0, from.z} + leader.PhysicsBody->object().forward() * ahead + Vector3{x, 0, z};
  return calculateNearestEmptySpot(leader.PhysicsBody->scene(), point, from - point, 6);
}

// Returns a free place at the edge of the street, to the left or right of `place`. A howitzer in the middle
// of the street would stand between the camera and the monster until it is defeated.
Vector3 placeAtEdge(Scene& scene, Vector3 place, float bodyRadius) {
  const float side = gameRandom().whole(0, 1) == 0 ? -1 : 1;
  std::optional<Vector3> found;
  for (const float x : {side, -side}) {
    const auto edge = navigationOf(scene).nearest(place + Vector3{x * streetWidth / 2, 0, 0}, streetWidth);
    if (edge && hasRoom(*edge, bodyRadius)) return *edge;
    if (!found) found = edge;
  }
  return found.value_or(place);
}

float distanceFromMonster(const Spawnpoint& point) {
  const auto hero = activeMonster();
  return hero ? groundDistance(hero->position(), point.WorldPt) : 0;
}

// Returns this spawn point, moved along the street to at most `farthest` metres from the monster.
Spawnpoint movedTowardsMonster(Spawnpoint point, float farthest) {
  const auto hero = activeMonster();
  if (!hero) return point;
  Vector3 at = hero->position();
  float left = farthest;
  for (const Vector3& corner : navigationOf(hero->PhysicsBody->scene()).path(at, point.WorldPt).corners) {
    const float leg = distance(at, corner);
    if (leg > left) {
      point.WorldPt = at + (corner - at) * (left / leg);
      break;
    }
    left -= leg;
    at = corner;
  }
  return point;
}

const data::IBossData* bossDataOf(const ActiveDungeon& run) {
  const Player& player = GameLogic::player();
  if (run.HasCityBoss) return DistrictUtils::GetCitiesDataForDistrict(player, run.Floor);
  return &DistrictUtils::GetBossDataForDistrict(player, run.Floor);
}
}  // namespace

void CharacterSpawningSystem::enabled() {
  on(gameplayEvents().GameplayStateChanged, &CharacterSpawningSystem::resetForStartCeremony);
  on(combatEvents().CharacterRevived, &CharacterSpawningSystem::refreshPetAfterRevival);
  on(playerEvents().RewardConsumed, &CharacterSpawningSystem::onRewardConsumed);
  on(collectionEvents().PetSelected, &CharacterSpawningSystem::onPetSelected);
  on(collectionEvents().PetCharacterSkinSelected, &CharacterSpawningSystem::onSkinSelected);
  on(collectionEvents().MonsterEvoUp, &CharacterSpawningSystem::resizeEvolved);
  on(collectionEvents().MonsterEvoTierUp, &CharacterSpawningSystem::resizeEvolved);
}

// ---- Spawning groups of defenders

void CharacterSpawningSystem::update() {
  if (!isFighting() || isBossFight() || activeRoom()->CompletionTriggered) return;
  const ActiveDungeon& run = *activeRun();
  if (run.isTutorialDungeon()) return;
  if (Binder::TimeSystem && Binder::TimeSystem->tutorialSlowdownEnabled()) return;
  if (activeRoom()->ActiveCharacters.size() > mostCharacters) return;
  // Without a boss, enough kills win the district. Spawn no more defenders if enough of them are near.
  const int near = defendersLeft() - defendersFarAway();
  if (!run.isBossFloor() && near >= run.getRemainingMinionKillsUntilFloorCompletion()) return;
  if (defendersLeft() <= maxDefendersBeforeNextGroup() && spawnNextGroup())
    gameplayEvents().EnemyGroupKilled();
}

// Returns how many defenders may be left when the next group comes.
int CharacterSpawningSystem::maxDefendersBeforeNextGroup() const {
  const data::MapData& district = *activeRun()->DistrictData;
  if (player().squad.BerserkActive) return BERSERK_SPAWNING_THRESHOLD;
  // In a gap between two groups, the player first beats all defenders that are near.
  const bool isGap = district.m_groupsBeforeGap > 0 && m_groupsSpawned % district.m_groupsBeforeGap == 0;
  return isGap ? defendersFarAway() : int(district.m_maxEnemiesToSpawnNextGroup);
}

bool CharacterSpawningSystem::spawnNextGroup() {
  const ActiveDungeon& run = *activeRun();
  const data::MapData& district = *run.DistrictData;
  // In a frenzy, the boss comes at once, unless a menu or a banner covers the fight.
  const bool isBossNext = player().squad.BerserkActive && !gameplayHolds().bossMustWait.on() &&
                          run.isBossFloor() && run.getRemainingMinionKillsUntilFloorCompletion() == 0;
  auto& points = activeRoom()->CharacterSpawnpoints;
  if (points.empty() || district.m_groupIds.empty()) return false;
  if (gameplayHolds().transition.on() || isBossNext) return false;

  const bool isFirstGroup = std::exchange(m_district, run.Floor) != run.Floor;
  if (isFirstGroup) m_groupsInEarlierDistricts = m_groupsSpawned;
  const size_t turn = size_t(m_groupsSpawned - m_groupsInEarlierDistricts) % district.m_groupIds.size();
  const int left = defendersLeft();
  // Whether the number of living defenders equals the size of the previous group. If so, the new group
  // appears at the same spawn point, except in a frenzy.
  const bool isLastGroupComplete = m_groupsSpawned > 0 && left == m_lastGroupSize;
  const bool isKnown = DistrictUtils::wasWonBefore(player(), run.Floor);
  const float farthest = isFirstGroup ? isKnown ? firstGroupDistanceIfKnown : firstGroupDistance
                         : player().squad.BerserkActive ? 0
                                                        : district.m_maxGroupDistance;
  // Do not go on along the street until the monster has come near the last spawn point: when defenders run to
  // the monster, it stays behind, and the street would end too soon.
  const bool isMonsterBehind = (!isFirstGroup || isKnown) && farthest > 0 &&
                               distanceFromMonster(points[size_t(m_prevMobSpawnpointIndex)]) > farthest;
  const int next =
      nextSpawnpointIndex(isLastGroupComplete || isMonsterBehind, district.m_groupSpacing.at(turn));
  if (next < 0) return false;
  const Spawnpoint& point = points[size_t(next)];
  spawnGroup(district.m_groupIds[turn], farthest > 0 ? movedTowardsMonster(point, farthest) : point);
  m_prevMobSpawnpointIndex = next;
  ++m_groupsSpawned;
  m_lastGroupSize = isLastGroupComplete ? defendersLeft() : defendersLeft() - left;
  return true;
}

int CharacterSpawningSystem::nextSpawnpointIndex(bool staysAtLastPoint, int spacing) const {
  Room& room = *activeRoom();
  if (player().squad.BerserkActive)
    return room.GetNextCharacterBerserkSpawnpointIndex(m_prevMobSpawnpointIndex);
  if (staysAtLastPoint) return m_prevMobSpawnpointIndex;
  return room.Path.GetNextCharacterSpawnpointIndex(room.CharacterSpawnpoints, m_prevMobSpawnpointIndex,
                                                   spacing);
}

void CharacterSpawningSystem::spawnGroup(const std::string& id, const Spawnpoint& point) {
  const auto& groups = database<data::EnemyGroupsDatabase>();
  const auto* group = groups.GetDefinitionByStringId(id);
  for (auto& [type, quantity] : (group ? *group : *groups.begin()).m_groups)
    spawnRoomMinionHordeAtSpawnpoint(point, quantity, type);
}

void CharacterSpawningSystem::spawnRoomMinionHordeAtSpawnpoint(const Spawnpoint& point, int count,
                                                               const std::string& characterId) {
  const Character* kind =
      Binder::CharacterResources->getResource(characterId.empty() ? defaultDefender : characterId);
  if (!kind) return logError("a group has an unknown defender \"" + characterId + "\"");
  const auto hero = activeMonster();
  for (int i = 0; i < count; ++i) {
    SpawningData data;
    data.Character = kind;
    const float radius = data::bodyOf(kind->Prefab).m_radius;
    data.SpawnWorldPos = findFreePlaceInHorde(point, radius);
    if (kind->neverWalks()) data.SpawnWorldPos = placeAtEdge(scene(), data.SpawnWorldPos, radius);
    const Vector3 facing = hero ? groundDirection(data.SpawnWorldPos, hero->position()) : Vector3();
    data.SpawnWorldRot = facing == Vector3{} ? point.WorldRot : Quaternion::looking(facing);
    data.Level = activeRun()->Floor;
    CmdSpawnCharacter(data);
  }
  combatEvents().CharacterHordeSpawned(point, false);
}

// Returns a place for a defender of a group, in an arc that is open towards the monster.
Vector3 CharacterSpawningSystem::findFreePlaceInHorde(const Spawnpoint& point, float bodyRadius) {
  if (hasRoom(point.WorldPt, bodyRadius)) return point.WorldPt;
  const auto hero = activeMonster();
  Vector3 ahead = hero ? groundDirection(point.WorldPt, hero->position()) : Vector3();
  if (ahead == Vector3{}) ahead = point.WorldRot * Vector3{0, 0, 1};
  for (int i = 0; i < triesToPlace; ++i) {
    const float angle = gameRandom().between(-maxCircleAngle, maxCircleAngle),
                row = float(gameRandom().whole(0, rows)) * depth;
    const Vector3 place = point.WorldPt + ahead * circleRadius -
                          Quaternion::euler({0, angle, 0}) * ahead * (circleRadius + row);
    const Vector3 spot = calculateNearestEmptySpot(scene(), place, point.WorldPt - place, farthestSpot);
    // Two characters in one place push each other away. Use a taken place only if several tries have found no
    // free one.
    if (i < triesToPlace / 2 && !hasRoom(spot, bodyRadius)) continue;
    if (hero && navigationOf(scene()).path(hero->position(), place).state != PathState::Complete) continue;
    return spot;
  }
  return point.WorldPt;
}

void CharacterSpawningSystem::ResetSpawningSystem(int startSpawnpointIndex) {
  if (!activeRoom()) return;
  m_groupsSpawned = m_groupsInEarlierDistricts = 0;
  m_prevMobSpawnpointIndex =
      startSpawnpointIndex < 0 ? activeRoom()->PlayerStartingSpawnpointIndex : startSpawnpointIndex;
  if (activeRun()->isTutorialDungeon()) return;
  refreshPetSummons();
  const auto hero = activeMonster();
  if (hero) Binder::PerkSystem->refreshPerkBoundCharacters(*hero);
  activeRoom()->Path.ResetSpawnpointPathing();
  spawnNextGroup();
}

void CharacterSpawningSystem::resetForStartCeremony(GameplayState, GameplayState to) {
  if (to == GameplayState::START_CEREMONY_STEP1) ResetSpawningSystem();
}

// ---- Spawning bosses and the defenders that they call

void CharacterSpawningSystem::summonActiveRoomBoss() {
  const ActiveDungeon& run = *activeRun();
  if (run.BossId.empty()) return;
  const auto hero = activeMonster();
  const Spawnpoint* point = run.ActiveRoom->getBossSpawnpoint(hero ? hero->position() : Vector3());
  if (!point)
    return logError("there is no spawn point for the boss of district " + std::to_string(run.Floor + 1));
  spawnBoss(*point, run.BossId, run.isEliteBossFloor(), false);
}

void CharacterSpawningSystem::trySummonWildBoss() {
  if (!isRoomFightOver() && !player().progress.BossTrain.Active)
    spawnBoss(activeRoom()->CharacterSpawnpoints.at(size_t(m_prevMobSpawnpointIndex)), defaultDefender, false,
              true);
}

void CharacterSpawningSystem::spawnBoss(const Spawnpoint& point, const std::string& characterId, bool isElite,
                                        bool isWild) {
  const ActiveDungeon& run = *activeRun();
  const Player& player = GameLogic::player();
  const Character* kind = Binder::CharacterResources->getBoss(characterId);
  if (!kind) return logError("there is no boss \"" + characterId + "\" in CharacterResources");
  SpawningData data;
  data.Character = kind;
  data.SpawnWorldPos = point.WorldPt;
  if (const auto hero = activeMonster())
    data.SpawnWorldRot = Quaternion::looking(groundDirection(point.WorldPt, hero->position()));
  data.IsBoss = true;
  data.IsCityBoss = run.HasCityBoss;
  data.IsEliteBoss = isElite;
  data.IsWildBoss = isWild;
  data.Level = run.Floor;
  data.DistrictBossData = bossDataOf(run);
  if (isElite) {
    const auto perk = App::ConfigPerks::GetBossPerkType(kind->BossPerk, kind->CoreAiBehaviour, characterId,
                                                        player.progress.PrestigeLevel);
    if (perk != PerkType::NONE) data.BossPerks = {{perk, App::ConfigPerks::GetBestModifier(perk)}};
  }
  CmdSpawnCharacter(data);
  combatEvents().CharacterHordeSpawned(point, true);
}

void CharacterSpawningSystem::spawnBossClone(CharacterInstance& boss) {
  const ActiveDungeon& run = *activeRun();
  SpawningData data;
  static_cast<CharacterRoles&>(data) = boss;
  data.Character = boss.Character;
  data.CharacterSkin = boss.CharacterSkin;
  data.IsBossClone = true;
  data.BossPerks = boss.BossPerks;
  data.NormalizedStartingHp = boss.CurrentHpNormalized();
  // Place the clone behind the boss: in front, it would stand in the player's monster.
  data.SpawnWorldPos = placeNear(boss, -1, 3);
  data.SpawnWorldRot = boss.PhysicsBody->object().rotation();
  data.Level = run.Floor;
  data.DistrictBossData = bossDataOf(run);
  CmdSpawnCharacter(data);
}

void CharacterSpawningSystem::callDefenders(CharacterInstance& boss, int count) {
  const auto& groups = activeRun()->DistrictData->m_groupIds;
  const auto* group = groups.empty() ? nullptr : tableRow<data::EnemyGroupsDatabase>(groups.front());
  const auto& object = boss.PhysicsBody->object();
  const Spawnpoint beside{.WorldPt = placeNear(boss, 3, 1), .WorldRot = object.rotation()};
  spawnRoomMinionHordeAtSpawnpoint(
      beside, count,
      group && !group->m_groups.empty() ? std::string(group->m_groups.front().m_enemyType) : "");
}

// ---- Spawning the pet and helpers, and resizing evolved monsters

namespace {
void spawnOrReplacePet(const PetInstanceData& owned) {
  const auto leader = player().squad.ActiveCharacter();
  if (isRoomFightOver() || !leader) return;
  auto& pet = player().squad.ActivePet;
  const auto* skin = Binder::CharacterSkinResources
                         ? Binder::CharacterSkinResources->getResource(owned.ActiveCharacterSkin)
                         : nullptr;
  if (pet && (pet->Character->Id != owned.Id() || pet->CharacterSkin != skin)) CmdDestroyCharacter(*pet);
  if (!pet) {
    SpawningData data;
    data.Character = Binder::CharacterResources->getResource(owned.Id());
    data.CharacterSkin = skin;
    data.IsPlayerCharacter = data.IsPet = data.IsPersistent = true;
    // Place the pet behind the monster: in front, it would hide the monster's face.
    data.SpawnWorldPos = placeNear(*leader, -2, 1.5f);
    data.SpawnWorldRot = leader->PhysicsBody->object().rotation();
    pet = CmdSpawnCharacter(data);
  }
  pet->PhysicsBody->object().setActive(true);
  auto& everybody = activeRoom()->ActiveCharacters;
  if (!std::ranges::count(everybody, pet)) everybody.push_back(pet);
}
}  // namespace

void CharacterSpawningSystem::refreshPetSummons() {
  Collection& collection = player().collection;
  if (collection.PetCollection.empty()) return;
  const auto& before = player().squad.ActivePet;
  const auto* selected = before ? collection.getOwnedPetById(before->Character->Id) : nullptr;
  spawnOrReplacePet(selected ? *selected : collection.PetCollection.front());
}

void CharacterSpawningSystem::refreshPetAfterRevival(Fighter character) {
  if (character->IsPrimaryPlayerCharacter()) refreshPetSummons();
}
void CharacterSpawningSystem::onPetSelected(Ref<PetInstanceData> pet) {
  if (pet) spawnOrReplacePet(*pet);
}
void CharacterSpawningSystem::onRewardConsumed(const Reward& reward) {
  if (!reward.Pets.empty()) refreshPetSummons();
}
void CharacterSpawningSystem::onSkinSelected(const std::string&, const std::string&) { refreshPetSummons(); }

// An evolved monster is larger, so its PhysicsBody needs a new size.
void CharacterSpawningSystem::resizeEvolved(Ref<MonsterInstanceData> monster, const std::vector<Reward>&) {
  for (auto& character : player().squad.CharacterInstances) {
    if (character && character->MonsterInstanceData == monster) character->PhysicsBody->adaptToCharacter();
  }
}

void CharacterSpawningSystem::summonSupportCritters(CharacterInstance& owner, std::string_view characterId,
                                                    int count, std::optional<Vector3> fixedSpawnPos) {
  const Character* kind = Binder::CharacterResources->getResource(characterId);
  if (isRoomFightOver() || !kind) return;
  const auto isCritter = [](auto& character) {
    return character && character->Prefab() == data::CharacterPrefab::Critter && !character->IsDead;
  };
  if (std::ranges::count_if(activeRoom()->ActiveCharacters, isCritter) >=
      App::ConfigGameplay::CRITTER_MAX_COUNT)
    return;
  for (int i = 0; i < count; ++i) {
    SpawningData data;
    data.Character = kind;
    data.IsPlayerCharacter = owner.IsPlayerCharacter;
    data.IsSupport = data.IsCritter = true;
    data.SpawnWorldPos = fixedSpawnPos.value_or(placeNear(owner, 4, 2));
    data.SpawnWorldRot = owner.PhysicsBody->object().rotation();
    data.LimitedLifetimeSeconds = getLimitedLifetimeForSummon(owner, *kind);
    CmdSpawnCharacter(data);
  }
}

Fighter CharacterSpawningSystem::summonPerkBoundCharacter(CharacterInstance& owner, PerkType perk,
                                                          std::optional<Vector3> fixedSpawnPos) {
  const Character* kind =
      Binder::CharacterResources->getResource(App::ConfigPerks::PERK_BOUND_CHARACTERID(perk));
  if (isRoomFightOver() || !kind) return {};
  SpawningData data;
  data.Character = kind;
  data.IsPlayerCharacter = data.IsSupport = data.IsCritter = true;
  data.SpawnWorldPos = fixedSpawnPos.value_or(placeNear(owner, 4, 2));
  data.SpawnWorldRot = owner.PhysicsBody->object().rotation();
  return CmdSpawnCharacter(data);
}
}  // namespace GameLogic
