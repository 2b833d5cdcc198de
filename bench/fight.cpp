#include "ai/behaviour_system.h"
#include "bench.h"
#include "core/root/binder.h"
#include "data/characters/monsters.h"
#include "data/world/city_scene.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/screens/style.h"
#include "engine/space/navigation.h"
#include "fight/characters/character_resources.h"
#include "fight/combat/systems.h"
#include "fight/commands/skills.h"
#include "fight/commands/spawn_character.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/skills/skill_system.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/profile/district_utils.h"
#include "player/tables/database.h"
#include "ui/hud/dungeon_hud.h"
#include "view/binder.h"
#include "view/boot/player_view_context.h"

using namespace GameLogic;

namespace {
// A fight of three monsters, which use their skills, against 60 soldiers and a boss. Nobody can die.
struct Battle {
  struct Layer : App::Context {
    Routine<> MapBindings(bool) override { co_return; }
  };
  Clock clock;
  Scene scene{clock};

  Battle() {
    Binder::Databases = std::make_shared<const data::DatabaseSystem>(resources());
    Binder::CharacterResources = std::make_shared<CharacterResources>();
    App::Binder::PersistentObjectRootTm = scene.root().addChild("Pool");
    auto& layer = scene.root().addChild("Layer").add<Layer>();
    Binder::CommandProcessor = layer;
    LogicPlan plan;
    addFightSystems(plan);
    for (auto make : plan.pools) make(layer);
    for (auto make : plan.systems) make(layer);
    layer.createPersistentGameObject<AiView::AiBehaviourSystem>();
    scene.routines.start(scenesIn(scene).load("Street"));
    navigationOf(scene).rebuildWalkGrid();

    auto& player = *(Binder::GameState.Player = std::make_shared<Player>());
    auto& run = *(Binder::GameState.ActiveDungeon = std::make_shared<ActiveDungeon>());
    run.ActiveRoom = std::make_shared<Room>();
    run.DistrictData = DistrictUtils::GetMapDataForDistrict(player, 0);
    run.MoodId = database<data::MoodDatabase>().begin()->m_id;
    run.CurrentGameplayState = GameplayState::ACTION;
    for (const char* id : {"dino", "gorilla", "dragon"}) {
      auto& owned = player.collection.MonsterCollection.emplace_back(
          *database<data::MonsterDatabase>().GetDefinitionByStringId(id));
      owned.Level = 1;
      owned.Summon();
      player.squad.CharacterInstances.push_back(spawn(id, {}, true));
    }
    for (int i = 0; i < 60; ++i) spawn("soldier_s1_01", {float(i % 8) - 4, 0, 6 + float(i / 8)}, false);
    spawn("boss_mech_v1_s3_01", {0, 0, -8}, false);
  }
  ~Battle() { Binder::GameState = {}; }

  CharacterInstance& spawn(std::string_view id, Vector3 at, bool isMonster) {
    SpawningData data;
    data.Character = Binder::CharacterResources->getResource(id);
    data.SpawnWorldPos = at;
    data.IsPlayerCharacter = data.IsMonster = isMonster;
    data.IsBoss = id.starts_with("boss");
    return CmdSpawnCharacter(data);
  }
  void frame() {
    for (auto& character : activeRoom()->ActiveCharacters) character->CurrentHp = 1e9;
    Binder::NewSkillSystem->processor().ResetCooldowns();
    for (auto& monster : player().squad.CharacterInstances) {
      for (size_t slot = 0; slot < 3; ++slot) CmdActivateSkill(*monster, slot);
    }
    scene.frame(1 / 60.);
  }
};

// The fight of `Battle`, with the 3D world, the sounds and the HUD that show it. No image is drawn.
struct SeenBattle : Battle {
  Ref<PlayerView::PlayerViewContext> context;

  SeenBattle() {
    loadStyle();
    auto plan = PlayerView::PlayerViewContext::plan();
    plan.pools.push_back(PlayerView::makeHudPools);
    plan.systems.push_back(PlayerView::makeDungeonHud);
    context = scene.root().addChild("View").add<PlayerView::PlayerViewContext>(std::move(plan));
    scene.routines.start(context->initialize());
    for (int i = 0; i < 60; ++i) frame();
    gameplayEvents().GameplayStarted(Binder::GameState.ActiveDungeon.get());
    for (int i = 0; i < 300; ++i) frame();
    if (!PlayerView::Binder::DungeonHud->m_content->active())
      throw std::runtime_error("the screen is not shown");
  }
  ~SeenBattle() { context->cleanup(); }
};
}  // namespace

BENCH(FightScreen) {
  SeenBattle battle;
  measure("that fight with the city round it and its screen", 400us, [&] { battle.frame(); });
  PlayerView::Binder::DungeonHud->object().setActive(false);
  measure("the same without the screen", 200us, [&] { battle.frame(); });
}

BENCH(Fight) {
  Battle battle;
  for (int i = 0; i < 300; ++i) battle.frame();
  const auto second = [&] {
    for (int i = 0; i < 60; ++i) battle.frame();
  };
  measure("a frame of 60 soldiers and a boss against three monsters", 200us, second, 60);
}
