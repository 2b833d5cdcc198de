#pragma once
#include <vector>

#include "data/enums/skills.h"
#include "engine/scene/component.h"
#include "logic/gameplay/gameplay_state.h"

namespace GameLogic {
struct Kill;
struct SkillUse;

// A stretch of play that carries the monster through many districts at once: it cannot be hurt, strikes
// faster and harder, and each kill brings it nearer to the end.
class SuperFrenzySystem : public Component {
 public:
  // Whoever begins it says where it leads, before the run goes into SUPER_FRENZY_START.
  bool Active = false;
  int StartFloor = 0, TargetFloor = 0;

  float progress() const { return m_progress; }  // 0 to 1
  float shownFloor() const { return float(StartFloor) + float(TargetFloor - StartFloor) * m_progress; }

 private:
  void enabled() override;
  void fixedStep() override;
  void onStateChanged(GameplayState from, GameplayState to);
  void onKilled(const Kill&);
  void onSkillActivated(const SkillUse&);
  void finish();

  float m_progress = 0;
  std::vector<data::SkillType> m_activeSkillTypesAtStart;
};

bool superFrenzyRuns();
}  // namespace GameLogic
