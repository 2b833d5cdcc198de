#pragma once
#include "../engine/world.h"
#include "ai/behaviour_system.h"
#include "core/root/binder.h"
#include "data/config/gameplay.h"
#include "data/enums/skill_type.h"
#include "engine/content/resources.h"
#include "engine/space/collider.h"
#include "engine/space/navigation.h"
#include "engine/system/random.h"
#include "fight/buffs/buff_system.h"
#include "fight/characters/character_resources.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/character_spawning_system.h"
#include "fight/combat/damage.h"
#include "fight/combat/death_system.h"
#include "fight/combat/health_system.h"
#include "fight/combat/projectile.h"
#include "fight/combat/systems.h"
#include "fight/commands/spawn_character.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/phases/time_system.h"
#include "player/binder.h"
#include "player/profile/district_utils.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

// An open square for fights, with the game's own tables and systems and an empty squad.
//
// Characters do not act by themselves; a test that needs this adds an AiBehaviourSystem.
struct Fight : World {
  struct Layer : App::Context {
    Routine<> MapBindings(bool) override { co_return; }
  };

  GameLogic::Player& player;
  GameLogic::ActiveDungeon& dungeon;
  GameLogic::Room& room;
  Layer& layer = make<Layer>();

  Fight()
      : player(*(GameLogic::Binder::GameState.Player = std::make_shared<GameLogic::Player>())),
        dungeon(*(GameLogic::Binder::GameState.ActiveDungeon = std::make_shared<GameLogic::ActiveDungeon>())),
        room(*(dungeon.ActiveRoom = std::make_shared<GameLogic::Room>())) {
    using GameLogic::Binder;
    static const auto tables = std::make_shared<const data::DatabaseSystem>(resources());
    Binder::Databases = tables;
    static const auto characters = std::make_shared<GameLogic::CharacterResources>();
    Binder::CharacterResources = characters;
    Binder::CommandProcessor = layer;
    Binder::FeatureLocker = {};  // without a FeatureLocker, isUnlocked() is true for all features
    App::Binder::PersistentObjectRootTm = scene.root().addChild("Pool");
    GameLogic::LogicPlan plan;
    GameLogic::addFightSystems(plan);
    for (auto make : plan.pools) make(layer);
    for (auto make : plan.systems) make(layer);
    Binder::TimeSystem = make<GameLogic::TimeSystem>();
    // Random numbers must be the same in each run.
    gameRandom() = Random(1);

    auto& ground = scene.root().addChild("Ground", false);
    ground.layer = ::Layer::Ground;
    ground.add<Collider>().size = {60, 1, 60};
    ground.setPosition({0, -0.5f, 0});
    ground.setActive(true);
    navigationOf(scene).rebuildWalkGrid();
    dungeon.DistrictData = GameLogic::DistrictUtils::GetMapDataForDistrict(player, 0);
    dungeon.CurrentGameplayState = GameLogic::GameplayState::ACTION;
  }
  ~Fight() {
    GameLogic::Binder::GameState = {};
    GameLogic::Binder::CharacterPool = nullptr;
    GameLogic::Binder::ProjectilePool = nullptr;
  }

  const GameLogic::Character* kind(std::string_view id) {
    return GameLogic::Binder::CharacterResources->getResource(id);
  }
  GameLogic::CharacterInstance& defender(Vector3 at, std::string_view id = "soldier_s1_01") {
    GameLogic::SpawningData data;
    data.Character = kind(id);
    data.SpawnWorldPos = at;
    return GameLogic::CmdSpawnCharacter(data);
  }
  // Adds a defender far away, because a character takes no damage while it is the only one alive.
  void bystander() { defender({-25, 0, -25}); }
  void hit(GameLogic::CharacterInstance& target, double amount, GameLogic::Fighter by = {}) {
    GameLogic::CmdDealDamageToCharacter(by, target, {.amount = amount, .fromSkill = data::SkillType::Slam});
  }
  // Puts these perks on the squad's weapon, so that all its monsters have them.
  void wear(const GameLogic::PerkContainer& perks) {
    auto& item = player.collection.Items.emplace_back();
    item.Item = GameLogic::findItem("Weapon001");
    item.Perks = perks;
    player.squad.Items[0] = item;
  }
  // Adds a monster to the player's squad. The first one is in the fight; the others wait.
  GameLogic::CharacterInstance& monster(std::string_view id, Vector3 at = {}) {
    auto& owned = player.collection.MonsterCollection.emplace_back(*kind(id)->MonsterData);
    owned.Level = 1;
    owned.Summon();
    player.squad.Loadout.MonsterIds.push_back(owned.Id());
    GameLogic::SpawningData data;
    data.Character = kind(id);
    data.SpawnWorldPos = at;
    data.IsPlayerCharacter = data.IsMonster = data.IsPersistent = true;
    auto& spawned = GameLogic::CmdSpawnCharacter(data);
    player.squad.CharacterInstances.push_back(spawned);
    room.ActiveCharacters.push_back(spawned);
    if (player.squad.CharacterInstances.size() == 1) spawned.PhysicsBody->object().setActive(true);
    return spawned;
  }
};
