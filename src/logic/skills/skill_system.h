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
// Updates the skills of characters, and all status effects.
class SkillSystem : public Component {
 public:
  SkillProcessor& processor() { return m_processor; }
  GameLogic::StatusEffectProcessor StatusEffectProcessor;
  // Applies changes of the monster's skill trees to its skills, if it is in the squad.
  void rebuildSkillsOf(Ref<MonsterInstanceData>);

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
// Gives the character the skills that the tables name for it.
void giveSkills(CharacterInstance&);
}  // namespace GameLogic
