#pragma once
#include "fight/skills/skill_processor.h"
#include "fight/skills/status_effects.h"
#include "player/events/gameplay_state.h"

namespace data {
struct SkillTreeNodeData;
}

namespace GameLogic {
class MonsterInstanceData;
}  // namespace GameLogic

namespace GameLogic::Skills {
// Updates the skills of all characters, and the status effects that skills have caused.
class SkillSystem : public Component {
 public:
  SkillProcessor& processor() { return m_processor; }
  GameLogic::StatusEffectProcessor StatusEffectProcessor;
  // Creates the monster's skills again after a change of its skill trees.
  void rebuildSkillsOf(Ref<MonsterInstanceData>);

 private:
  void enabled() override;
  void update() override;
  void onStateChangeStarted(GameplayState from, GameplayState to);
  void onCooldownsReset();
  void onSkillUpgraded(Ref<MonsterInstanceData>, const data::SkillTreeNodeData&);
  void endStatusEffectsOn(Fighter);

  SkillProcessor m_processor{*this};
};
}  // namespace GameLogic::Skills

namespace GameLogic {
// Gives the character the skills that its row in the tables names. Some characters have none.
void giveSkills(CharacterInstance&);
}  // namespace GameLogic
