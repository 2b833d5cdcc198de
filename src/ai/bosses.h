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
// Fights as his kind does, and casts whenever he has stood long enough before his target. One who splits
// calls his double instead, as long as there are not too many of him.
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

// Fights as his kind does, and calls defenders: once when he is hurt enough, or again and again. Some run
// away from the monster then.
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
  PursuitAiBehaviour m_flight{Character};
  const App::ConfigSkills::BossSummonerSkillSharedData m_skillData;
  int m_skillExecutionCount = 0;
  ManualTimer m_timer;
};

// What screens say about a boss; empty for those who just fight.
std::string GetBossAiDescription(data::AiBehaviourType, const std::vector<FreeText>& parameters);
}  // namespace AiView
