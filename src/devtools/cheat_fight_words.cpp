// Cheats for the fight, the player's monsters and the squad stats.
#include <algorithm>
#include <limits>
#include <stdexcept>

#include "data/config/app.h"
#include "data/economy/squad_stats.h"
#include "data/skills/skill_tables.h"
#include "devtools/commands.h"
#include "engine/scene/scene.h"
#include "engine/system/random.h"
#include "fight/characters/character_resources.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/damage.h"
#include "fight/commands/spawn_character.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/skills/skill_system.h"
#include "fight/squad/squad_perk_system.h"
#include "player/binder.h"
#include "player/events/collection_events.h"
#include "player/monsters/skill_trees.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"
#include "player/tables/database.h"

namespace DebugView {
using namespace GameLogic;

namespace {
CharacterInstance& fightingMonster() {
  const auto monster = isFighting() ? activeMonster() : nullptr;
  if (!monster || monster->IsDead) throw std::runtime_error("no monster fights now");
  return *monster;
}

void damage(const ScriptLine& line) {
  CharacterInstance& monster = fightingMonster();
  CmdDealDamageToCharacter(activeRoom()->ActiveCharacters.front(), monster,
                           {.amount = line.numberAt(1, "an amount")});
}
void heal(const ScriptLine& line) { CmdGainHp(fightingMonster(), line.numberAt(1, "an amount"), false); }
void ready(const ScriptLine&) {
  for (auto& member : player().squad.CharacterInstances) {
    for (auto& skill : member->Skills) skill->ResetCooldown();
  }
}

// ---- Cheats that switch off rules of the fight, or the lessons

struct Rule {
  const char* name;
  bool& isOff;
};
using namespace App::ConfigApp;
const Rule rules[] = {{"damage", CHEAT_IGNORE_ALL_DAMAGE},         {"wounds", CHEAT_ENABLE_INVINCIBILITY},
                      {"recovery", CHEAT_DISABLE_HP_REGEN},        {"cooldowns", CHEAT_NO_SKILL_COOLDOWNS},
                      {"defenders", CHEAT_BOSS_ALWAYS_SUMMONABLE}, {"lessons", CHEAT_SKIP_TUTORIALS}};

void toggleRule(const ScriptLine& line) {
  const auto rule = std::ranges::find(rules, line.word(1, "a rule"), &Rule::name);
  if (rule == std::end(rules))
    throw std::runtime_error("there is no rule '" + line.words[1] +
                             "': write damage, wounds, recovery, cooldowns, defenders or lessons");
  rule->isOff = line.words.size() > 2 ? line.words[2] != "off" : !rule->isOff;
}

// ---- Cheats for monsters, squad stats and pets

std::vector<Ref<MonsterInstanceData>> chosenMonsters(const ScriptLine& line, size_t index) {
  std::vector<Ref<MonsterInstanceData>> monsters;
  const bool all = line.words.size() > index && line.words[index] == "all";
  for (auto& monster : player().collection.MonsterCollection) {
    if (monster.IsSummoned() && (all || monster.Id() == activeMonster()->MonsterInstanceData->Id()))
      monsters.push_back(monster);
  }
  return monsters;
}

// Gives the monster all levels of all skills. It then has the skill points that a monster of the highest
// level would have left.
void learnAllSkills(MonsterInstanceData& monster) {
  int spent = 0;
  for (size_t skill = 0; skill < monster.SkillTreeProgress.size(); ++skill) {
    const auto& definitions = monster.MonsterSkills.m_skills[skill].m_skillTree;
    auto& nodes = monster.SkillTreeProgress[skill].Nodes;
    for (size_t i = 0; i < nodes.size(); ++i) {
      nodes[i].Unlocked = true;
      spent += nodes[i].UnlockedLevelIndex = int(definitions[i].m_levels.size());
    }
  }
  // A monster gets one skill point for each level after the first.
  const int points = database<data::MonsterLevelDatabase>().Levels() - 1;
  monster.SkillPoints = std::max(0, points - spent);
}
void forgetAllSkills(MonsterInstanceData& monster) {
  for (auto& tree : monster.SkillTreeProgress) {
    for (auto& node : tree.Nodes) {
      node.Unlocked = false;
      node.UnlockedLevelIndex = 0;
    }
  }
  monster.SkillPoints = 0;
}

void applyMonsterChanges(const Ref<MonsterInstanceData>& monster) {
  GameLogic::Binder::NewSkillSystem->rebuildSkillsOf(monster);
  collectionEvents().MonsterEvoUp(monster, {});
}

void maximiseMonsters(const ScriptLine& line) {
  for (auto& monster : chosenMonsters(line, 1)) {
    monster->SetEvoEnhancementLevel(database<data::MonsterEvoDatabase>().Count());
    monster->Level = std::max(0, player().progress.Rank - 1);
    learnAllSkills(*monster);
    applyMonsterChanges(monster);
  }
  saveSoon();
}
void resetMonsters(const ScriptLine& line) {
  for (auto& monster : chosenMonsters(line, 1)) {
    monster->SetEvoEnhancementLevel(1);
    monster->Level = 0;
    forgetAllSkills(*monster);
    applyMonsterChanges(monster);
  }
  saveSoon();
}

// The command "forget" resets all skills of the monster that fights, for free.
Routine<bool> resetMonsterSkills(ScriptLine line) {
  // "forget 0" resets only the first skill of the monster that fights, "forget all" all skills of all
  // monsters.
  const bool all = line.words.size() > 1 && line.words[1] == "all";
  const int tree = line.words.size() > 1 && !all ? wholeNumberAt(line, 1, "a skill") : allTrees;
  bool done = true;
  for (auto& monster : chosenMonsters(line, 1)) {
    // If the game has restarted during the last request, the player and his monsters are destroyed.
    if (!monster) break;
    monster->HasUsedRespec = false;
    done &= co_await CmdRespecMonsterSkillTrees(monster->Id(), tree);
  }
  co_return done;
}

// The command "weaken MaxHealth" resets this squad stat and removes its perks; "weaken" does the same for all
// squad stats.
void resetSquadStats(const ScriptLine& line) {
  constexpr std::pair<data::BaseStat, std::string_view> perks[] = {
      {data::BaseStat::AttackDamage, "perk_atk"},
      {data::BaseStat::SkillDamage, "perk_skill"},
      {data::BaseStat::MaxHealth, "perk_health"}};
  const bool all = line.words.size() < 2;
  const auto wanted =
      all ? data::BaseStat{} : enumValueAt<data::BaseStat>(line, 1, "a strength of the squad");
  Squad& squad = player().squad;
  for (auto& [stat, prefix] : perks) {
    if (!all && stat != wanted) continue;
    squad.Stats.SetStatLevel(stat, 0);
    for (const SquadPerk& perk : std::vector(squad.Perks))
      if (perk.Id.starts_with(prefix)) GameLogic::Binder::SquadPerkSystem->RemoveAndLock(perk.Id);
    collectionEvents().SquadStatUpped(stat, 0, true);
  }
  saveSoon();
}

// Adds one of the player's pets to the fight, near the monster.
void companion(const ScriptLine& line) {
  CharacterInstance& monster = fightingMonster();
  const auto* pet = GameLogic::Binder::CharacterResources->getResource(line.word(1, "a pet"));
  if (!pet || !pet->PetData) throw std::runtime_error("there is no pet '" + line.words[1] + "'");
  const Vector3 about =
      monster.position() + monster.Facing * 3 +
      Vector3{float(gameRandom().between(-3.f, 3.f)), 0, float(gameRandom().between(-3.f, 3.f))};
  SpawningData data;
  data.Character = pet;
  data.IsPlayerCharacter = data.IsSupport = data.IsPet = true;
  data.SpawnWorldPos =
      calculateNearestEmptySpot(monster.PhysicsBody->scene(), about, monster.position() - about, 6);
  data.SpawnWorldRot = monster.PhysicsBody->object().rotation();
  CmdSpawnCharacter(data);
}

// ---- The list of commands

[[maybe_unused]] const bool registeredAtStart = addRefusableCommands(
    {{"damage", "AMOUNT", "damages the monster that fights", damage},
     {"heal", "AMOUNT", "heals the monster that fights", heal},
     {"ready", "", "makes all skills of the squad ready", ready},
     {"without", "damage|wounds|recovery|cooldowns|defenders|lessons [on|off]",
      "switches a rule off or on; wounds: damage to the squad, defenders: kills before a boss", toggleRule},
     {"finish", "[all]", "gives the monster its highest level and tier, and all its skills",
      maximiseMonsters},
     {"newborn", "[all]", "sets the monster back to its first level and tier, without skills", resetMonsters},
     {"forget", "[SKILL|all]", "takes back what the monster has learnt, for free", resetMonsterSkills},
     {"weaken", "[AttackDamage|SkillDamage|MaxHealth]",
      "sets the squad's stats back to their first level, and removes their perks", resetSquadStats},
     {"companion", "PET", "adds one of the player's pets to the fight until the district is won",
      companion}});
}  // namespace
}  // namespace DebugView
