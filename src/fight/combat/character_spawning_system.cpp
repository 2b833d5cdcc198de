#include "fight/combat/character_spawning_system.h"

#include <algorithm>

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
constexpr int triesToPlace = 20;
// The defender that appears if no character id is given.
const Needed<RowOf<data::EnemyData>> defaultDefender("soldier_s1_01");
// The first defender of a group stands in the middle. Each of the others stands on the next of several rings
// round it, and after the outermost ring, the innermost follows again.
constexpr float ringWidth = 0.5f;      // metres between the inner and the outer edge of each ring
constexpr float outermostRing = 2.5f;  // metres between the middle and the inner edge of the outermost ring
constexpr float farthestSpot = 3;      // metres by which a defender's place may move to walkable ground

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

// Returns a place about `ahead` metres in front of the leader, on walkable ground if possible.
Vector3 placeNear(CharacterInstance& leader, float ahead, float scatter) {
  const Vector3 from = leader.position();
  const float x = gameRandom().between(-scatter, scatter), z = gameRandom().between(-scatter, scatter);
  const Vector3 point =
      Vector3{from.x, 0, from.z} + leader.PhysicsBody->object().forward() * ahead + Vector3{x, 0, z};
  return calculateNearestEmptySpot(leader.PhysicsBody->scene(), point, from - point, 6);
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
  if (activeRun()->isTutorialDungeon()) return;
  if (Binder::TimeSystem && Binder::TimeSystem->tutorialSlowdownEnabled()) return;
  if (defendersLeft() > maxDefendersBeforeNextGroup()) return;
  gameplayEvents().EnemyGroupKilled();
  ++m_groupsKilled;
  spawnNextGroup();
}

int CharacterSpawningSystem::maxDefendersBeforeNextGroup() const {
  const data::MapData& district = *activeRun()->DistrictData;
  if (player().squad.BerserkActive) return BERSERK_SPAWNING_THRESHOLD;
  const bool isGap = district.m_groupsBeforeGap > 0 && (m_groupsKilled + 1) % district.m_groupsBeforeGap == 0;
  return isGap ? 0 : int(district.m_maxEnemiesToSpawnNextGroup);
}

void CharacterSpawningSystem::spawnNextGroup() {
  const ActiveDungeon& run = *activeRun();
  const data::MapData& district = *run.DistrictData;
  Room& room = *run.ActiveRoom;
  const bool rages = player().squad.BerserkActive;
  const bool isBossNext = rages && run.canManuallySummonFloorBoss();
  if (room.CharacterSpawnpoints.empty() || district.m_groupIds.empty()) return;
  if (gameplayHolds().transition.on() || isBossNext) return;

  const size_t turn = size_t(m_groupsSpawned) % district.m_groupIds.size();
  const int next =
      rages ? room.GetNextCharacterBerserkSpawnpointIndex(m_prevMobSpawnpointIndex)
            : room.Path.GetNextCharacterSpawnpointIndex(room.CharacterSpawnpoints, m_prevMobSpawnpointIndex,
                                                        district.m_groupSpacing.at(turn));
  if (next < 0) return;
  spawnGroup(district.m_groupIds[turn], room.CharacterSpawnpoints[size_t(next)]);
  m_prevMobSpawnpointIndex = next;
  ++m_groupsSpawned;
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
  float ring = ringWidth;
  for (int i = 0; i < count; ++i) {
    SpawningData data;
    data.Character = kind;
    data.SpawnWorldPos = i == 0 ? point.WorldPt : placeOnNextRing(point.WorldPt, ring);
    data.SpawnWorldRot = point.WorldRot;
    data.Level = activeRun()->Floor;
    CmdSpawnCharacter(data);
  }
  combatEvents().CharacterHordeSpawned(point, false);
}

// Returns a place on a ring round `middle`. `ring` is the distance of its inner edge from `middle`, in
// metres; sets it to that of the next ring.
Vector3 CharacterSpawningSystem::placeOnNextRing(Vector3 middle, float& ring) const {
  const auto hero = activeMonster();
  for (int i = 0; i < triesToPlace; ++i) {
    const auto aside = [&] {
      return gameRandom().between(ring, ring + ringWidth) * (gameRandom().whole(0, 2) ? 1.f : -1.f);
    };
    const float x = aside(), z = aside();
    const Vector3 place = middle + Vector3{x, 0, z};
    ring = ring < outermostRing ? ring + ringWidth : ringWidth;
    if (!hero || navigationOf(scene()).path(hero->position(), place).state == PathState::Complete)
      return calculateNearestEmptySpot(scene(), place, middle - place, farthestSpot);
  }
  return middle;
}

void CharacterSpawningSystem::ResetSpawningSystem(int startSpawnpointIndex) {
  if (!activeRoom()) return;
  m_groupsKilled = m_groupsSpawned = 0;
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
  const Spawnpoint* point = run.ActiveRoom->getBossSpawnpoint();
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
  data.SpawnWorldRot = point.WorldRot;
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
                         ? Binder::CharacterSkinResources->getResource(owned.ActiveCharacterSkinId)
                         : nullptr;
  if (pet && (pet->Character->Id != owned.Id() || pet->CharacterSkin != skin)) CmdDestroyCharacter(*pet);
  if (!pet) {
    SpawningData data;
    data.Character = Binder::CharacterResources->getResource(owned.Id());
    data.CharacterSkin = skin;
    data.IsPlayerCharacter = data.IsPet = data.IsPersistent = true;
    data.SpawnWorldPos = placeNear(*leader, 3, 1.5f);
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
