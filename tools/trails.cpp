// How everybody in the fight moves, from above: build/release/trails > trails.svg
#include <cstdio>
#include <functional>
#include <list>
#include <map>

#include "ai/behaviour_system.h"
#include "core/root/binder.h"
#include "data/config/gameplay.h"
#include "engine/content/resources.h"
#include "engine/scene/layers.h"
#include "engine/scene/scene.h"
#include "engine/space/collider.h"
#include "engine/space/navigation.h"
#include "engine/system/random.h"
#include "logic/binder.h"
#include "logic/characters/character_resources.h"
#include "logic/characters/physics_body.h"
#include "logic/combat/systems.h"
#include "logic/commands/spawn_character.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/dungeon/districts.h"
#include "logic/events/combat_events.h"
#include "logic/events/skill_events.h"
#include "logic/player/player.h"
#include "logic/tables/database.h"

using namespace GameLogic;
using data::AiBehaviourType;

namespace {
constexpr float half = 13, pixels = 12;  // of the square that is seen, and to a unit
constexpr int columns = 5;

// An open square with the player's dino in the middle.
struct Square {
  struct Layer : App::Context {
    Routine<> MapBindings(bool) override { co_return; }
  };
  Clock clock;
  Scene scene{clock};
  std::list<Character> kinds;

  Square() {
    dice() = Random(3);
    Binder::Databases = std::make_shared<const data::DatabaseSystem>(resources());
    Binder::CharacterResources = std::make_shared<CharacterResources>();
    App::Binder::PersistentObjectRootTm = scene.root().addChild("Pool");
    auto& layer = scene.root().addChild("Layer").add<Layer>();
    Binder::CommandProcessor = layer;
    auto& player = *(Binder::GameState.Player = std::make_shared<Player>());
    auto& run = *(Binder::GameState.ActiveDungeon = std::make_shared<ActiveDungeon>());
    run.ActiveRoom = std::make_shared<Room>();
    run.DistrictData = GetMapDataForDistrict(player, 0);
    LogicPlan plan;
    addFight(plan);
    for (auto make : plan.pools) make(layer);
    for (auto make : plan.systems) make(layer);
    layer.createPersistentGameObject<AiView::AiBehaviourSystem>();
    auto& ground = scene.root().addChild("Ground", false);
    ground.layer = ::Layer::Ground;
    ground.add<Collider>().size = {60, 1, 60};
    ground.setPosition({0, -0.5f, 0});
    ground.setActive(true);
    navigationOf(scene).rebuild();
    run.CurrentGameplayState = GameplayState::ACTION;

    auto& dino = player.collection.MonsterCollection.emplace_back(*tableRow<data::MonsterDatabase>("dino"));
    dino.Level = 1;
    dino.Summon();
    auto& monster = spawn("dino", {}, {.IsPlayerCharacter = true, .IsMonster = true});
    player.squad.CharacterInstances = {monster};
    player.squad.Loadout.MonsterIds = {"dino"};
  }
  ~Square() { Binder::GameState = {}; }

  CharacterInstance& spawn(const Character& kind, Vector3 at, const CharacterRoles& roles = {}) {
    SpawningData data;
    static_cast<CharacterRoles&>(data) = roles;
    data.Character = &kind;
    data.SpawnWorldPos = at;
    return CmdSpawnCharacter(data);
  }
  CharacterInstance& spawn(std::string_view id, Vector3 at, const CharacterRoles& roles = {}) {
    return spawn(*Binder::CharacterResources->getResource(id), at, roles);
  }
  // The same but for what it does by itself
  const Character& like(std::string_view id, AiBehaviourType behaviour) {
    Character& kind = kinds.emplace_back(*Binder::CharacterResources->getResource(id));
    kind.CoreAiBehaviour = behaviour;
    return kind;
  }
};

struct Panel {
  const char* title;
  std::function<void(Square&)> prepare;
};

void helper(Square& square, std::string_view id, AiBehaviourType behaviour) {
  square.spawn(square.like(id, behaviour), {-2, 0, -3}, {.IsPlayerCharacter = true, .IsSupport = true});
  for (const Vector3 at : {Vector3{6, 0, 4}, Vector3{3, 0, -9}, Vector3{-8, 0, 3}}) square.spawn("tank_v1_s2_01", at);
}
Panel helping(const char* title, std::string_view id, AiBehaviourType behaviour) {
  return {title, [=](Square& square) { helper(square, id, behaviour); }};
}
Panel against(const char* title, std::string_view id) {
  return {title, [=](Square& square) {
            for (const Vector3 at : {Vector3{9, 0, 6}, Vector3{5, 0, -10}, Vector3{-9, 0, 3}}) square.spawn(id, at);
          }};
}
Panel boss(const char* title, std::string_view id) {
  return {title, [=](Square& square) {
            auto& boss = square.spawn(id, {7, 0, 4}, {.IsBoss = true});
            boss.CurrentHp *= 0.5;
          }};
}

const char* colourOf(const CharacterInstance& who) {
  if (who.IsMonster) return "#4FB286";
  if (who.IsPlayerCharacter) return "#FFC233";
  return who.IsBoss ? "#8A1F3F" : "#4F719C";
}

void draw(const Panel& panel, int index) {
  Square square;
  panel.prepare(square);
  struct Trail {
    std::string points;
    const char* colour;
    float radius;
    Vector3 last;
  };
  std::map<std::string, Trail> trails;
  std::string marks;
  const auto x = [](Vector3 at) { return (half - at.x) * pixels; };  // east lies on the left
  const auto y = [](Vector3 at) { return (half - at.z) * pixels; };
  const auto mark = [&](Fighter who, const char* shape, float size) {
    char text[200];
    std::snprintf(text, sizeof text, shape, x(who->position()), y(who->position()), size);
    marks += text;
  };
  constexpr auto blow = R"(<circle cx="%.0f" cy="%.0f" r="%.0f" fill="#332B45"/>)";
  constexpr auto skill =
      R"(<circle cx="%.0f" cy="%.0f" r="%.0f" fill="none" stroke="#E07F63" stroke-width="2" stroke-dasharray="4 3"/>)";
  const auto blows = combatEvents().CharacterMeleeAttackStarted.connect(
      [&](const MeleeAttack& attack) { mark(attack.source, blow, 2.5f); });
  const auto shots = combatEvents().CharacterRangedAttackStarted.connect(
      [&](const RangedAttack& attack) { mark(attack.source, blow, 2.5f); });
  const auto skills = skillEvents().SkillEffectPlayed.connect([&](const SkillEffect& effect) {
    if (effect.source) mark(effect.source, skill, effect.source->Radius() * pixels + 5);
  });
  for (int frame = 0; frame < 60 * 12; ++frame) {
    for (auto& who : activeRoom()->ActiveCharacters) {
      if (!who || who->IsDead) continue;
      if (who->IsMonster || who->IsSupport) who->CurrentHp = who->MaxLife();
      Trail& trail = trails[who->Id];
      trail = {trail.points, colourOf(*who), who->Radius(), who->position()};
      if (frame % 4 > 0) continue;
      char point[40];
      std::snprintf(point, sizeof point, "%.1f,%.1f ", x(who->position()), y(who->position()));
      trail.points += point;
    }
    square.scene.frame(1 / 60.);
  }
  constexpr float size = 2 * half * pixels;
  std::printf(R"(<svg x="%.0f" y="%.0f" width="%.0f" height="%.0f">)", float(index % columns) * size,
              float(index / columns) * size, size, size);
  std::printf(R"(<rect x="3" y="3" width="%.0f" height="%.0f" rx="12" fill="#FFF3E2"/>)", size - 6, size - 6);
  for (auto& [id, trail] : trails) {
    std::printf(R"(<polyline points="%s" fill="none" stroke="%s" stroke-width="2.5" opacity=".75"/>)",
                trail.points.c_str(), trail.colour);
    std::printf(R"(<circle cx="%.0f" cy="%.0f" r="%.0f" fill="%s"/>)", x(trail.last), y(trail.last),
                trail.radius * pixels, trail.colour);
  }
  std::printf(R"(%s<text x="14" y="26" font-family="sans-serif" font-size="17" fill="#332B45">%s</text></svg>)",
              marks.c_str(), panel.title);
}
}  // namespace

int main() {
  resources().addFolder("content");
  const std::vector<Panel> panels{
      against("soldier: shoots from afar", "soldier_s1_01"),
      against("dancer: runs and strikes", "blade_dancer_s2_01"),
      against("grenadier: clubs whoever is near", "soldier_s1_02"),
      against("howitzer: turns and shells", "howitzer_s2_01"),
      against("boiler: steams where it stands", "mech_v2_s4_01"),
      against("medic: heals the others", "medic_s2_01"),
      boss("colonel: charges his skills", "boss_mech_v1_s3_01"),
      boss("carrier: calls defenders", "boss_carrier"),
      boss("alarm clock: becomes three", "boss_alarm_clock"),
      helping("decoy: draws them away", "Critter001", AiBehaviourType::SupportDecoy),
      helping("clone: strikes from behind", "Critter001", AiBehaviourType::SupportClone),
      helping("archer: changes its place", "CritterElf", AiBehaviourType::CompanionRanged),
      helping("critter: strikes and moves on", "Critter001", AiBehaviourType::SupportMeleeAtk),
      helping("shooter: keeps its distance", "CritterElf", AiBehaviourType::SupportRangedAtk),
      helping("elf: never the same thing twice", "CritterElf", AiBehaviourType::SupportCritterElf)};
  constexpr float size = 2 * half * pixels;
  std::printf(R"(<svg xmlns="http://www.w3.org/2000/svg" width="%.0f" height="%.0f">)", columns * size,
              float((panels.size() + columns - 1) / columns) * size);
  for (size_t i = 0; i < panels.size(); ++i) draw(panels[i], int(i));
  std::printf("</svg>\n");
}
