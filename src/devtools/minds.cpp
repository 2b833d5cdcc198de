#include "devtools/minds.h"

#include <algorithm>

#include "ai/behaviour_system.h"
#include "data/characters/enemies.h"
#include "data/characters/monsters.h"
#include "data/characters/pets.h"
#include "data/characters/prefabs.h"
#include "data/enums/ai_behaviour_type.h"
#include "engine/loop/script.h"
#include "engine/scene/scene.h"
#include "engine/screens/smart_text.h"
#include "fight/characters/character_resources.h"
#include "fight/commands/spawn_character.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/tables/database.h"

namespace DebugView {
using namespace GameLogic;
DEFINE_COMPONENT(Minds)

namespace {
const std::string itsEnemy = "tank_v1_s2_01", defaultMonster = "dino";

Ref<Minds> minds;

Routine<> startSampleFight(Ref<Script>, ScriptLine line) {
  for (int frames = 0; !minds && frames < 100; ++frames) co_await nextFrame();
  if (!minds) throw std::runtime_error("the gallery is not open: start with --show Gallery/Minds");
  const std::string& id = line.word(1, "a character");
  const Character* who = GameLogic::Binder::CharacterResources->getResource(id);
  if (!who) throw std::runtime_error("there is no character " + id);
  minds->startSampleFightWith(*who);
  co_return;
}
[[maybe_unused]] const bool registeredAtStart =
    addCommands({{"mind", "WHO", "shows how this character behaves in a fight; with --show Gallery/Minds",
                  startSampleFight}});

void spawn(const Character& who, Vector3 at, const CharacterRoles& roles = {}) {
  SpawningData data;
  static_cast<CharacterRoles&>(data) = roles;
  data.Character = &who;
  data.SpawnWorldPos = at;
  data.SpawnWorldRot = Quaternion::looking(-at);
  // Start bosses with half of their health: some use all their skills only then.
  if (roles.IsBoss) data.NormalizedStartingHp = 0.5f;
  CmdSpawnCharacter(data);
}

bool isHelper(const Character& who) { return who.PetData || who.Prefab == data::CharacterPrefab::Critter; }
}  // namespace

std::vector<const Character*> Minds::oneCharacterPerBehaviour() {
  std::vector<const Character*> found;
  const auto see = [&found](const auto& row) {
    const Character& who = *GameLogic::Binder::CharacterResources->getResource(row.m_id);
    const auto isSame = [&who](const Character* other) {
      return other->CoreAiBehaviour == who.CoreAiBehaviour && other->BossAiBehaviour == who.BossAiBehaviour;
    };
    if (std::ranges::none_of(found, isSame)) found.push_back(&who);
  };
  std::ranges::for_each(database<data::MonsterDatabase>(), see);
  std::ranges::for_each(database<data::EnemyDatabase>(), see);
  std::ranges::for_each(database<data::PetDatabase>(), see);
  return found;
}

std::string Minds::titleOf(const Character& who) {
  const bool isBoss = who.BossAiBehaviour != data::AiBehaviourType::None;
  return std::string(nameOf(isBoss ? who.BossAiBehaviour : who.CoreAiBehaviour)) + ": " + who.Id;
}

void Minds::created() {
  Arena::created();
  createPersistentGameObject<AiView::AiBehaviourSystem>();
  minds = *this;
}

void Minds::startSampleFightWith(const Character& who) {
  clear();
  createPlayerWithOnly(who.MonsterData ? who.Id : defaultMonster);
  if (who.Id.starts_with("boss")) {
    spawn(who, {7, 0, 4}, {.IsBoss = true});
  } else {
    if (isHelper(who)) spawn(who, {-2, 0, -3}, {.IsPlayerCharacter = true, .IsSupport = true});
    const bool isDefender = !who.MonsterData && !isHelper(who);
    const Character& defender =
        isDefender ? who : *GameLogic::Binder::CharacterResources->getResource(itsEnemy);
    for (const Vector3 at : {Vector3{8, 0, 6}, Vector3{4, 0, -10}, Vector3{-8, 0, 3}}) spawn(defender, at);
  }
  gameplayEvents().GameplayStarted(activeRun());
  m_began = clock().time;
  if (m_title) m_title->text = titleOf(who);
}

void Minds::update() {
  if (clock().time - m_began >= secondsPerCharacter) {
    const auto shown = oneCharacterPerBehaviour();
    startSampleFightWith(*shown[m_next++ % shown.size()]);
  }
  for (auto& one : activeRoom()->ActiveCharacters) {
    if (one && one->IsPlayerCharacter) one->CurrentHp = one->MaxLife();
  }
}
}  // namespace DebugView
