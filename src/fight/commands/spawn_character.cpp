#include "fight/commands/spawn_character.h"

#include <stdexcept>

#include "core/pools/object_pool.h"
#include "engine/scene/scene.h"
#include "fight/characters/enemy_instance_data.h"
#include "fight/characters/perks.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/combat_events.h"
#include "fight/phases/time_system.h"
#include "fight/skills/skill_system.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/profile/district_utils.h"
#include "player/tables/database.h"

namespace GameLogic {
namespace {
// Returns an id that no other character gets while the program runs.
std::string makeUniqueId(const SpawningData& data) {
  static int spawned = 0;
  const std::string_view kind = data.IsMonster ? "Monster_" : data.IsPet ? "Pet_" : "Enemy_";
  return std::string(kind) + data.Character->Id + "_" + std::to_string(spawned++);
}

void initDataAndSkills(CharacterInstance& character, const SpawningData& data) {
  Player& player = GameLogic::player();
  if (data.IsMonster) {
    character.MonsterInstanceData = player.collection.GetOwnedMonsterById(data.Character->Id);
    giveFirstSkills(character);
    for (const auto skill : player.progress.UnlockedSkills) {
      if (!getSkillInstance(character, skill)) character.SkillInstances.emplace_back().SkillType = skill;
    }
    for (const auto& [type, rank] : player.progress.SkillRanks) {
      if (auto* skill = getSkillInstance(character, type)) skill->Rank = rank;
    }
  } else if (data.IsPet) {
    character.PetInstanceData = player.collection.getOwnedPetById(data.Character->Id);
    if (character.PetInstanceData)
      character.SupportPerks = unlockedPerks(data.Character->FixedPerks, character.PetInstanceData->Level);
  } else {
    const auto* district = DistrictUtils::GetMapDataForDistrict(player, data.Level);
    character.EnemyInstanceData = std::make_unique<EnemyInstanceData>(
        *data.Character,
        EnemyInstanceData::Place{.level = data.Level,
                                 .difficulty = district ? district->m_difficultyMultiplier : 1,
                                 .isCityBoss = data.IsCityBoss,
                                 .boss = data.DistrictBossData});
  }
  if (!character.Data())
    throw std::runtime_error("cannot spawn " + data.Character->Id + ": the player does not own it");
  giveSkills(character);
}

void initBody(CharacterInstance& character, const SpawningData& data) {
  PhysicsBody& body = *character.PhysicsBody;
  SceneObject& object = body.object();
  body.AttachedCharacter = character;
  object.name = "CharacterBody_" + character.Id;
  object.tag = character.IsSupport           ? Tags::SUPPORT_CHARACTER
               : character.IsPlayerCharacter ? Tags::HERO_CHARACTER
                                             : Tags::MONSTER_CHARACTER;
  character.assignToDefaultLayer();
  body.adaptToCharacter();
  body.setSolidAndMobile(true);
  object.setPosition(data.SpawnWorldPos);
  object.setRotation(data.SpawnWorldRot);
}
}  // namespace

CharacterInstance& CmdSpawnCharacter(const SpawningData& data) {
  if (!data.Character) throw std::runtime_error("CmdSpawnCharacter() needs SpawningData with a Character");
  CharacterInstance& character = Binder::CharacterPool->getObject();
  character.Character = data.Character;
  character.CharacterSkin = data.CharacterSkin;
  static_cast<CharacterRoles&>(character) = data;
  character.IsSupport |= data.IsPet;
  character.IsBoss |= data.IsCityBoss || data.IsEliteBoss || data.IsWildBoss || data.IsBossClone;
  character.Id = makeUniqueId(data);
  character.BossPerks = data.BossPerks;
  combatEvents().CharacterSpawnStarted(character);

  initDataAndSkills(character, data);
  character.CurrentHp = character.MaxLife() * (data.NormalizedStartingHp > 0 ? data.NormalizedStartingHp : 1);
  initBody(character, data);
  const Clock& clock = character.PhysicsBody->clock();
  if (Binder::TimeSystem) character.SpawnGameTime = Binder::TimeSystem->getGameTime();
  if (data.LimitedLifetimeSeconds > 0) {
    character.FutureTimeOfDeath = clock.fixedTime + data.LimitedLifetimeSeconds;
  }
  character.PhysicsBody->object().setActive(!data.IsPersistent);
  if (data.IsPersistent) {
    Binder::GameState.PersistentCharacters.push_back(character);
  } else {
    activeRoom()->ActiveCharacters.push_back(character);
  }
  combatEvents().CharacterSpawned(character);
  return character;
}
}  // namespace GameLogic
