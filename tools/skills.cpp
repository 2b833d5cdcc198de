// Prints the table of skills in docs/balance.md. Each skill is used against eight defenders and against a
// boss, without upgrades and with all of them.
//
// Damage is given in multiples of the monster's skill damage. It includes what the skill adds to normal
// attacks in the next twelve seconds.
//
// tools/build release skills && build/release/skills
#include <cstdio>

#include "data/characters/monsters.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "data/skills/skill_tables.h"
#include "devtools/arena.h"
#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "engine/system/random.h"
#include "player/tables/database.h"
#include "words.h"

using DebugView::Arena;

namespace {
constexpr double trialSeconds = 13, frame = 1. / 60;
constexpr int noSkill = 3;  // index of a slot without a skill, to measure normal attacks only

// Returns the enemies' health in multiples of the monster's skill damage: so much that none dies, unless the
// skill needs dying enemies.
double enemyHealthFor(const data::SkillData& skill) {
  for (auto& passive : skill.m_passives) {
    for (auto& condition : passive.m_steps.at(0).m_trigger.m_conditions) {
      if (condition.m_type == data::SkillConditionType::EnemyKilled) return 4;
    }
  }
  return 1e6;
}

struct Outcome {
  double damage = 0, held = 0, healed = 0, seconds = 0, hit = 0;
};

class Trials {
 public:
  Trials() : m_arena(m_scene.root().addChild("Arena", false)) {
    resources().instantiate("Gallery/Arena", m_arena);
    m_arena.setActive(true);
    m_scene.frame(frame);
  }

  // Returns the mean of several trials, since critical hits and the choice of targets are random.
  Outcome play(const Arena::Trial& trial) {
    const int times = trial.boss || trial.slot == noSkill ? 5 : 30;
    Outcome all;
    Arena& arena = *m_arena.findWithin<Arena>();
    for (int time = 0; time < times; ++time) {
      gameRandom() = Random(uint64_t(time));
      arena.startChosenTrial(trial);
      for (double t = 0; t < trialSeconds; t += frame) m_scene.frame(frame);
      const auto& result = arena.result();
      all.damage += (result.bySkill + result.byBlows) / times;
      all.held += result.held / times;
      all.healed += result.healed / times;
      all.seconds += result.seconds / times;
      all.hit += double(result.hits.size()) / times;
    }
    return all;
  }

 private:
  Clock m_clock;
  Scene m_scene{m_clock};
  SceneObject& m_arena;
};

void print(const Outcome& crowd, const Outcome& boss, double cooldown) {
  const double worth = (crowd.damage + 2 * boss.damage + crowd.held / 3 + 30 * crowd.healed) / cooldown;
  std::printf(" %.0f s | %.1f | %.0f | %.1f | %.1f | %.1f | %.0f%% | %.1f |", cooldown, crowd.damage,
              crowd.hit, crowd.seconds, boss.damage, crowd.held, 100 * crowd.healed, worth);
}
}  // namespace

int main(int count, char** words) {
  Words(count, words, "skills   prints the table of docs/balance.md\n").end();
  data::localisation().Initialise("English");
  Trials trials;
  std::puts(
      "| skill | ready after | damage to eight | hit | last blow | to a boss | held | healed | worth | "
      "whole tree: ready after | damage to eight | hit | last blow | to a boss | held | healed | worth |\n"
      "|---|---|---|---|---|---|---|---|---|---|---|---|---|---|---|---|---|");
  for (auto& monster : GameLogic::database<data::MonsterDatabase>()) {
    const auto& skills = GameLogic::tableRow<data::MonsterSkillDatabase>(monster.m_id)->m_skills;
    for (int slot = 0; slot < int(skills.size()); ++slot) {
      std::printf("| %s: %s |", monster.m_id.c_str(),
                  data::L(skills[size_t(slot)].m_translateStringIdName).c_str());
      for (const bool whole : {false, true}) {
        Outcome against[2];
        for (const bool boss : {false, true}) {
          Arena::Trial trial{.who = monster.m_id,
                             .slot = slot,
                             .wholeTree = whole,
                             .boss = boss,
                             .life = boss ? 1e6 : enemyHealthFor(skills[size_t(slot)])};
          against[boss] = trials.play(trial);
          trial.slot = noSkill;
          against[boss].damage -= trials.play(trial).damage;
        }
        data::SkillData grown = skills[size_t(slot)];
        for (auto& node : skills[size_t(slot)].m_skillTree) {
          for (auto& change : node.m_levels.back().m_changes) {
            if (whole) data::applyChange(change, grown);
          }
        }
        print(against[0], against[1], grown.m_cooldown);
      }
      std::puts("");
      std::fflush(stdout);
    }
  }
}
