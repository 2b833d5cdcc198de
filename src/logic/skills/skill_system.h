#pragma once
#include "logic/gameplay/gameplay_state.h"
#include "logic/skills/skill_processor.h"
#include "logic/skills/status_effects.h"

namespace data {
struct SkillTreeNodeData;
}

namespace GameLogic {
class MonsterInstanceData;
struct Kill;
}  // namespace GameLogic

namespace GameLogic::Skills {
// The skills of all characters, and what skills have laid on them.
class SkillSystem : public Component {
 public:
  SkillProcessor& processor() { return m_processor; }
  GameLogic::StatusEffectProcessor StatusEffectProcessor;
  void rebuildSkillsOf(Ref<MonsterInstanceData>);  // in the fight, after its trees have changed

 private:
  void enabled() override;
  void update() override;
  void onStateChangeStarted(GameplayState from, GameplayState to);
  void onCooldownsReset();
  void onSkillUpgraded(Ref<MonsterInstanceData>, const data::SkillTreeNodeData&);
  void onKilled(const Kill&);
  void onPreDestroyed(Fighter);

  SkillProcessor m_processor{*this};
};
}  // namespace GameLogic::Skills

namespace GameLogic {
// What a character can do, by its row: the three skills of a monster, those of a defender, or none.
void giveSkills(CharacterInstance&);
}  // namespace GameLogic
