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
// A boss that attacks like others of its kind, and uses a skill each time it has stood before its target for
// long enough. With the skill BossSplitter it creates a copy of itself instead, unless there are too many.
class BossCasterAiBehaviour : public AiBehaviour {
 public:
  struct Parameters {
    data::SkillType SkillType{};
    std::vector<data::PerkType> PerkTypes;
  };
  explicit BossCasterAiBehaviour(Fighter);
  void preUpdate(float dt) override;
  void update(float dt) override;

  static Parameters ParseParameters(const std::vector<FreeText>&);  // the skill, then the perks
  static std::string GetDescription(const std::vector<FreeText>&);

 private:
  void cast();

  const std::unique_ptr<AiBehaviour> m_attackBehaviour;
  MonsterTargetingAiBehaviour m_targetingBehaviour{Character};
  const Parameters m_parameters;
  ManualTimer m_skillTimer;
  RoutineHandle m_skillRoutine;
};

// A boss that attacks like others of its kind, and calls defenders: once when its health is low, or at
// regular intervals. Some bosses then run away from the monster.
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
  bool isTriggered() const;
  void escape();

  const std::unique_ptr<AiBehaviour> m_attackBehaviour;
  MonsterTargetingAiBehaviour m_targetingBehaviour{Character};
  PursuitAiBehaviour m_escapeMovement{Character};
  const App::ConfigSkills::BossSummonerSkillSharedData m_skillData;
  int m_skillExecutionCount = 0;
  ManualTimer m_timer;
};

// Returns the text that tells the player what is special about a boss; empty if nothing is.
std::string GetBossAiDescription(data::AiBehaviourType, const std::vector<FreeText>& parameters);
}  // namespace AiView
