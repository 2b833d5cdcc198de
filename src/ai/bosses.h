#pragma once
#include <memory>

#include "ai/attacks.h"
#include "ai/targeting.h"
#include "data/config/skills.h"

namespace data {
enum class AiBehaviourType : int;
enum class PerkType : int;
enum class SkillType : int;
}  // namespace data

namespace AiView {
// The behaviour of a boss that attacks and, whenever a timer has run out, charges a skill. Some bosses also
// create a copy of themselves then.
class BossCasterAiBehaviour : public AiBehaviour {
 public:
  struct Parameters {
    data::SkillType SkillType{};
    std::vector<data::PerkType> PerkTypes;
  };
  explicit BossCasterAiBehaviour(Fighter);
  void preUpdate(float dt) override;
  void update(float dt) override;

  // Parses the boss's parameters from the tables: first a skill, then perks. Throws if a name is unknown.
  static Parameters ParseParameters(const std::vector<FreeText>&);
  static std::string GetDescription(const std::vector<FreeText>&);

 private:
  const std::unique_ptr<AiBehaviour> m_attackBehaviour;
  MonsterTargetingAiBehaviour m_targetingBehaviour{Character};
  const Parameters m_parameters;
  ManualTimer m_skillTimer;
  RoutineHandle m_skillRoutine;
};

// The behaviour of a boss that attacks and, at certain times, calls other defenders and charges a skill.
// BOSS_SUMMONER_SKILL() says when, how many, and whether the boss then runs away.
class BossSummonerAiBehaviour : public AiBehaviour {
 public:
  struct Parameters {
    data::SkillType SkillType{};
  };
  explicit BossSummonerAiBehaviour(Fighter);
  void preUpdate(float dt) override;
  void update(float dt) override;

  static Parameters ParseParameters(const std::vector<FreeText>&);
  static std::string GetDescription(const std::vector<FreeText>&);

 private:
  bool isSummonDue() const;
  void moveAwayFromTarget();

  const std::unique_ptr<AiBehaviour> m_attackBehaviour;
  MonsterTargetingAiBehaviour m_targetingBehaviour{Character};
  PursuitAiBehaviour m_escapeMovement{Character};
  const App::ConfigSkills::BossSummonerSkillSharedData m_skillData;
  int m_skillExecutionCount = 0;
  ManualTimer m_timer;
  RoutineHandle m_skillRoutine;
};

// Returns a text for players about the boss's special ability; empty if it has none. Only tests use it.
std::string GetBossAiDescription(data::AiBehaviourType, const std::vector<FreeText>& parameters);
}  // namespace AiView
